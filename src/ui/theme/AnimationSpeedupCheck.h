#pragma once

#include "core/preferences/UserPreferences.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// Makes long animations short for developers who asked for it.
class AnimationSpeedupCheck {
public:
    float UseOrSpeedup(float duration) const;

private:
    Inject<UserPreferences> userPreferences;
};

} // namespace Tavro::UI
