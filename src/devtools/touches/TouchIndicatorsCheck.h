#pragma once

#include "core/preferences/UserPreferences.h"
#include "devtools/touches/TouchIndicators.h"
#include "engine/scene/Factory.h"
#include "ui/screens/Layers.h"

namespace Tavro::UI {

/// Shows the marks of touches when the tester wants them.
class TouchIndicatorsCheck {
public:
    void CheckWhetherToShowTouchIndicators();
    void ToggleTouchIndicators();

private:
    Inject<UserPreferences> userPreferences;
    Inject<Layers> layers;
    Inject<Factory<TouchIndicators>> touchIndicatorsFactory;
    Handle<TouchIndicators> touchIndicatorsInstance;
};

} // namespace Tavro::UI
