/*
 * Tweens a height and turns each change of it into an equal shift of both anchors. Lift, Drop and
 * Reset share one movement, and `lifted` tells which way it last went.
 */
#include "onboarding/KeyboardLift.h"

#include "engine/scene/Stage.h"

namespace Tavro::UI {

static constexpr float seconds = 0.25f;

void KeyboardLift::Lift(float newHeight) {
    if (lifted && movement->Running()) return movement->ChangeEnd(newHeight);
    lifted = true;
    movement = Play(To(*this, &KeyboardLift::Height, &KeyboardLift::SetHeight, newHeight, seconds)
                        .Ease(Easing::OutQuint));
}

void KeyboardLift::Drop(std::function<void()> down, float pause) {
    // Without a lift to undo, `down` is not called.
    if (!lifted) return;
    lifted = false;
    movement = Play(To(*this, &KeyboardLift::Height, &KeyboardLift::SetHeight, 0, seconds)
                        .Delay(pause)
                        .Ease(dropEase)
                        .OnComplete(std::move(down)));
}

void KeyboardLift::Reset() {
    movement = Tween();
    lifted = false;
    SetHeight(0);
}

void KeyboardLift::SetHeight(float newHeight) {
    // The parent may leave out the phone's edges.
    float shares = node.stage.CanvasSize().y / node.Parent()->rect.Height();
    // Converts a share of the canvas into one of the parent: with a canvas of 2000 and a parent of
    // 1600, 0.4 becomes 0.5, which is 800 either way. Only the difference is added, so the
    // anchors' own layout survives.
    Vec2 by{0, (newHeight - height) * shares};
    height = newHeight;
    node.rect.SetAnchors(node.rect.AnchorMin() + by, node.rect.AnchorMax() + by);
}

} // namespace Tavro::UI
