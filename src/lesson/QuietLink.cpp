#include "lesson/QuietLink.h"

#include "engine/text/Label.h"

namespace Tavro::UI {

void QuietLink::Look(Build b) {
    foregroundColor = Colours::slate;
    label = b.Text(Type::smallBold.In(foregroundColor).Underlined().Centred());
    labelTint = *label;
}

void QuietLink::DoOnButtonDown() {
    audioEffectController->PlayClick(true);
    TweenGraphicColor(labelTint, foregroundDisabledColor);
}

void QuietLink::DoOnButtonUp() {
    TweenGraphicColor(labelTint, foregroundColor);
}

void QuietLink::DoOnInteractableChanged(bool interactable) {
    TweenGraphicColor(labelTint, interactable ? foregroundColor : foregroundDisabledColor);
}

} // namespace Tavro::UI
