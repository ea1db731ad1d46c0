/*
 * Draws an underlined text link and shows its state by tweening the label's tint between the
 * normal and the disabled colour.
 */
#include "lesson/CannotNowButton.h"

#include "engine/text/Label.h"

namespace Tavro::UI {

void CannotNowButton::Look(Build b) {
    // Set before the label is made, whose style reads it.
    foregroundColor = Colours::slate;
    label = b.Text(Type::smallBold.In(foregroundColor).Underlined().Centred());
    labelTint = *label;
}

void CannotNowButton::DoOnButtonDown() {
    audioEffectController->PlayClick(true);
    TweenGraphicColor(labelTint, foregroundDisabledColor);
}

void CannotNowButton::DoOnButtonUp() {
    TweenGraphicColor(labelTint, foregroundColor);
}

void CannotNowButton::DoOnInteractableChanged(bool interactable) {
    TweenGraphicColor(labelTint, interactable ? foregroundColor : foregroundDisabledColor);
}

} // namespace Tavro::UI
