#pragma once

#include "core/preferences/UserPreferences.h"
#include "devtools/touches/TouchIndicators.h"
#include "engine/scene/Factory.h"
#include "engine/scene/Stage.h"

namespace Tavro::UI {

/// Shows the marks of touches when the tester wants them.
class TouchIndicatorsCheck {
public:
    void CheckWhetherToShowTouchIndicators();
    void ToggleTouchIndicators();

private:
    Inject<UserPreferences> userPreferences;
    Inject<Stage> stage;
    Inject<Factory<TouchIndicators>> touchIndicatorsFactory;
    Handle<TouchIndicators> touchIndicatorsInstance;
};

} // namespace Tavro::UI
