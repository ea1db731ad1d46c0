#include "devtools/touches/TouchIndicatorsCheck.h"

namespace Tavro::UI {

void TouchIndicatorsCheck::CheckWhetherToShowTouchIndicators() {
    bool wanted = userPreferences->shouldShowTouchIndicators.Get();
    if (wanted && !touchIndicatorsInstance)
        touchIndicatorsInstance = touchIndicatorsFactory->Create(stage->Root()); // above scenes and popups
    if (!wanted && touchIndicatorsInstance) touchIndicatorsInstance->node.Destroy();
}

void TouchIndicatorsCheck::ToggleTouchIndicators() {
    auto& preference = userPreferences->shouldShowTouchIndicators;
    preference.Set(!preference.Get());
    CheckWhetherToShowTouchIndicators();
}

} // namespace Tavro::UI
