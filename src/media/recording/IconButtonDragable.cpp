/*
 * Gives a button a knob that follows the finger to the left and cancels the press when it has gone
 * far enough. The pointer that pressed first is the holder, and others are ignored until the press
 * is over. The base class reports the press through DoOnButtonDown and DoOnButtonUp, which are
 * extended here to tell the callbacks. The large variant adds a pulse and a haptic signal to the
 * same steps.
 */
#include "media/recording/IconButtonDragable.h"

#include "engine/draw/Picture.h"
#include "media/recording/PulsingCircle.h"
#include "ui/Tell.h"

#include <algorithm>

namespace Tavro::UI {

void IconButtonDragable::Look(Build b) {
    // All graphics go into the knob, so they can slide while the button's own node stays in place.
    Build moving = b.Named("Knob").Box();
    knob = moving;
    IconButtonBase::Look(moving);
}

void IconButtonDragable::SetData(Data next) {
    // Must come before the move below, which empties `next`.
    IconButtonBase::SetData({next.icon, next.onPointerClicked});
    data = std::move(next);
}

// ---- Holding

void IconButtonDragable::OnPointerDown(Pointer& pointer) {
    // A second finger must not take over as holder.
    if (IsDown()) return;
    holder = pointer.id;
    IconButtonBase::OnPointerDown(pointer);
}

void IconButtonDragable::OnPointerUp(Pointer& pointer) {
    if (pointer.id == holder) IconButtonBase::OnPointerUp(pointer);
}

void IconButtonDragable::DoOnButtonDown() {
    IconButtonBase::DoOnButtonDown();
    cancelled = false;
    Tell(data.onButtonDown);
}

void IconButtonDragable::DoOnButtonUp() {
    IconButtonBase::DoOnButtonUp();
    knob->rect.SetX(0);
    // A button that goes away under the finger tells nobody.
    if (!cancelled && Active()) Tell(data.onButtonUp);
}

// ---- Sliding

void IconButtonDragable::OnDrag(Pointer& pointer) {
    if (cancelled || !IsDown() || pointer.id != holder) return;
    // Never to the right of the resting place.
    float x = std::min(0.f, knob->rect.PositionAt(pointer.position).x);
    knob->rect.SetX(x);
    // At -65, half of cancelValue, this tells 0.5; at -130 and beyond it tells 0.
    Tell(data.onAlphaChange, std::clamp(1 - x / cancelValue, 0.f, 1.f));
    if (x >= cancelValue) return;
    pointer.StopDrag();
    // Ends the press before onCancel is told, so the knob is already back at its place by then.
    LetGo();
    OnCancel();
}

void IconButtonDragable::LetGo() {
    // Has to be set before the press ends, because DoOnButtonUp looks at it to decide whether to
    // tell onButtonUp.
    cancelled = true;
    EndPress();
}

void IconButtonDragable::OnCancel() {
    Tell(data.onCancel);
}

// ---- The large one

IconButtonDragableLargeSpeak::IconButtonDragableLargeSpeak()
    : IconButtonDragable({.size = size,
                          .icon = Icons::record,
                          .iconColour = Colours::white,
                          .press = IconButtonStyle::Press::PlateOnly,
                          .shadow = Shadows::glow}) {
    backgroundColor = Colours::blue;
    backgroundPressedColor = Colours::red;
}

void IconButtonDragableLargeSpeak::Look(Build b) {
    IconButtonDragable::Look(b);
    icon->SetSize(42);
    pulse = Build(*knob).Add<PulsingCircle>(size, 104.f);
    // Added last, it would otherwise cover the button.
    pulse->node.MoveToBack();
}

void IconButtonDragableLargeSpeak::DoOnButtonDown() {
    pulse->Start();
    IconButtonDragable::DoOnButtonDown();
}

void IconButtonDragableLargeSpeak::DoOnButtonUp() {
    pulse->Stop();
    IconButtonDragable::DoOnButtonUp();
}

void IconButtonDragableLargeSpeak::OnCancel() {
    haptics->Failure();
    IconButtonDragable::OnCancel();
}

} // namespace Tavro::UI
