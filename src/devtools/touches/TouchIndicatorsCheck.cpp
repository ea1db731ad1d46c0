/*
 * Makes the marks on the screen agree with the stored preference: they are created when wanted and
 * absent, and destroyed when unwanted and present. Toggling stores the new value first, because
 * the check reads it back.
 */
#include "devtools/touches/TouchIndicatorsCheck.h"

namespace Tavro::UI {

void TouchIndicatorsCheck::CheckWhetherToShowTouchIndicators() {
    bool wanted = userPreferences->shouldShowTouchIndicators.Get();
    if (wanted && !touchIndicatorsInstance)
        touchIndicatorsInstance = touchIndicatorsFactory->Create(layers->Get(Layer::TouchMarks));
    if (!wanted && touchIndicatorsInstance) touchIndicatorsInstance->node.Destroy();
}

void TouchIndicatorsCheck::ToggleTouchIndicators() {
    auto& preference = userPreferences->shouldShowTouchIndicators;
    preference.Set(!preference.Get());
    CheckWhetherToShowTouchIndicators();
}

} // namespace Tavro::UI
