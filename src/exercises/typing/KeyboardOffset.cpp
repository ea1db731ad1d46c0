#include "exercises/typing/KeyboardOffset.h"

#include "engine/scene/Stage.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float exerciseHeight = 667;
static constexpr float seconds = 0.25f;

float LiftForKeyboard(float keyboardHeight, float canvasHeight, float room) {
    float roomBelow = (canvasHeight - exerciseHeight) / 2;
    return std::max(0.f, keyboardHeight - room - roomBelow);
}

void KeyboardOffsetControls::ChangeDownwardsOffsetAllowed(bool allowed) {
    downwardsAllowed = allowed;
    keyboardHeightHandler->ReInvokeLastReportedHeight();
}

void UiContentKeyboardOffset::OnCreated() {
    keyboardHeightHandler->ratioChanged.Subscribe(life, [this](float ratio) { OnKeyboardRatio(ratio); });
}

void UiContentKeyboardOffset::OnKeyboardRatio(float ratio) {
    bool open = ratio > 0;
    if (open != std::exchange(wasOpen, open)) movement = Tween();
    if (!open && !offsetControls->DownwardsAllowed()) return;

    float height = node.stage.CanvasSize().y;
    float lift = open ? LiftForKeyboard(ratio * height, height, room) : 0;
    if (movement->Running())
        movement->ChangeEnd(lift);
    else if (lift != Lift())
        movement =
            Play(To(*this, &UiContentKeyboardOffset::Lift, &UiContentKeyboardOffset::SetLift, lift, seconds)
                     .Ease(Easing::OutQuint));
}

void UiContentKeyboardOffset::SetLift(float lift) {
    node.rect.SetY(lift);
    moved.Fire(lift);
}

} // namespace Tavro::UI
