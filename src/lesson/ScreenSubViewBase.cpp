/*
 * Slides panels in and out sideways and keeps their active state in step. A panel that comes in is
 * active before it moves; one that leaves is by default deactivated only when its slide is
 * complete.
 */
#include "lesson/ScreenSubViewBase.h"

#include "ui/UIExtensions.h"

namespace Tavro::UI {

static constexpr float horizontalMovement = 375;

void ScreenSubViewBase::OnCreated() {
    View::OnCreated();
    node.SetActive(false);
}

void ScreenSubViewBase::Activate() {
    node.SetActive(true);
    isActive = true;
    OnActivated();
}

void ScreenSubViewBase::Deactivate() {
    // Cleared before the hook runs, so that OnDeactivated already sees IsActive() as false.
    isActive = false;
    node.SetActive(false);
    OnDeactivated();
}

void ScreenSubViewBase::SetPositionToMiddle() {
    // The slide is dropped first, or it would go on moving the node away from 0.
    slide = Tween();
    node.rect.SetX(0);
}

Tween ScreenSubViewBase::MoveToView(bool fromLeft) {
    // Placed before it is activated, so it doesn't show at its old position. From the left it goes
    // from -375 to 0.
    node.rect.SetX(fromLeft ? -horizontalMovement : horizontalMovement);
    Activate();
    return SlideTo(0, &ScreenSubViewBase::OnMovedInView);
}

Tween ScreenSubViewBase::MoveOutOfView(bool toLeft) {
    return SlideTo(toLeft ? -horizontalMovement : horizontalMovement, &ScreenSubViewBase::OnMovedOutFromView);
}

Tween ScreenSubViewBase::SlideTo(float x, void (ScreenSubViewBase::*then)()) {
    Tween move = DOMoveX(node, x, animationParams->slidingScreenDuration)
                     .Ease(animationParams->slidingScreenOutCurve)
                     .OnComplete([this, then] { (this->*then)(); });
    // The slot holds one slide, so a new one takes the place of the last.
    slide = Play(move);
    return move;
}

} // namespace Tavro::UI
