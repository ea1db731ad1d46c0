/*
 * Turns pointer events into presses and clicks, and leaves to subclasses how the rest of the
 * button reacts. `isDown` is the state they share: a press sets it, and release, exit and
 * switching off clear it through EndPress. A click therefore needs a press that nothing has ended
 * yet.
 */
#include "ui/controls/ButtonBase.h"

#include "engine/draw/Shape.h"

namespace Tavro::UI {

void ButtonBase::OnCreated() {
    View::OnCreated();
    interactableProperty.Subscribe(life, [this](bool interactable) { OnInteractableChanged(interactable); });
}

void ButtonBase::OnPointerDown(Pointer&) {
    if (!Interactable()) return;
    TweenGraphicColor(background, backgroundPressedColor);
    isDown = true;
    DoOnButtonDown();
}

void ButtonBase::OnPointerUp(Pointer& pointer) {
    // EndPress is asked first, so a release after a drag also puts the button back to rest.
    if (EndPress() && !pointer.dragging) DoOnClick();
}

void ButtonBase::OnPointerExit(Pointer&) {
    EndPress();
}

bool ButtonBase::EndPress() {
    if (!isDown) return false;
    isDown = false;
    TweenGraphicColor(background, backgroundColor);
    DoOnButtonUp();
    return true;
}

void ButtonBase::DoOnClick() {
    // The screen may go with the click.
    if (auto callback = clicked) callback();
}

void ButtonBase::DoButtonPressed() {
    Pointer pointer;
    OnPointerDown(pointer);
    OnPointerUp(pointer);
}

void ButtonBase::OnInteractableChanged(bool interactable) {
    // A button that is switched off under the finger is let go first, or it would stay pressed.
    if (!interactable) EndPress();
    // Takes the place of the tween that EndPress may just have started in the same slot.
    TweenGraphicColor(background, interactable ? backgroundColor : backgroundDisabledColor);
    DoOnInteractableChanged(interactable);
}

void ButtonBase::TweenGraphicColor(Tint& graphic, Colour colour) {
    if (graphic) Change(graphic.change, graphic.To(colour, animationParams->buttonAnimationDuration));
}

void ShowShadow(Shape& plate, bool shown, const Shadow& shadow) {
    BoxStyle style = plate.Style();
    style.shadow = shown ? std::optional(shadow) : std::nullopt;
    plate.SetStyle(style);
}

} // namespace Tavro::UI
