/*
 * Moves a disc with a trail behind it along a line between two points. Swipe turns and stretches
 * the node so that its own x axis runs from start to end, then builds the sequence that both Show
 * methods play. The movement slot holds that sequence and the leaving slot an early fade-out; each
 * way in clears what would fight over the same alpha.
 */
#include "ui/widgets/SwipeIndicator.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"

#include <algorithm>
#include <numbers>

namespace Tavro::UI {
namespace {

constexpr float circleSize = 48;
constexpr float coreSize = 24;
constexpr float initialScale = 0.25f;
constexpr float appearDuration = 0.5f;
constexpr float moveDuration = 1;
constexpr float waitBeforeDisappear = 0.25f;
constexpr float disappearDuration = 0.5f;
constexpr float samePlace = 0.00001f;

} // namespace

void SwipeIndicator::Look(Build b) {
    node.rect.SetSize({0, circleSize});
    canvasGroup = node.Add<Engine::Group>(0.f);
    canvasGroup->blocksTouches = false;

    trail = b.Pin({0, 0.5f}, {0, coreSize})
                .Plate({.corners = Corners::Round(),
                        .gradient = Gradient{Colours::blue.WithAlpha(0), Colours::blue.WithAlpha(0.5f), 0}});

    Build finger = b.Pin({0, 0.5f}, {circleSize, circleSize}).Box();
    finger.Target().rect.SetPivot({0.5f, 0.5f});
    circle = finger.Target().Add<Engine::Group>(0.f);
    finger.Disc(Colours::blue.WithAlpha(0.22f));
    finger.Pin({0.5f, 0.5f}, {coreSize, coreSize}).Disc(Colours::blue.WithAlpha(0.5f));
    node.SetActive(false);
}

void SwipeIndicator::SetNormalizedState(float next) {
    state = next;
    float way = totalLenght * state;
    // The trail reaches half a core beyond the finger, but never more than the way already gone:
    // at 10 it is 10 + 10 = 20 wide, at 100 it is 100 + 12 = 112.
    circle->node.rect.SetX(way);
    // Its round end lies under the finger.
    trail->rect.SetSizeDelta({way + std::min(way, coreSize / 2), coreSize});
}

void SwipeIndicator::Begin() {
    canvasGroup->SetAlpha(1);
    circle->SetAlpha(0);
    circle->node.rect.SetScale(initialScale);
    SetNormalizedState(0);
}

Sequence SwipeIndicator::Swipe(Vec2 start, Vec2 end) {
    // A fade-out still under way would end in Hide and take the new swipe with it.
    leaving = Tween();
    node.SetActive(true);
    Vec2 way = end - start;
    totalLenght = way.Length();
    node.rect.SetPosition((start + end) / 2);
    node.rect.SetWidth(totalLenght);
    // From (0, 0) to (0, 100) the node stands at (0, 50), 100 wide and turned by 90 degrees. Two
    // places that all but coincide have no direction, so it stays level.
    node.rect.SetRotation(totalLenght > samePlace ? std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>
                                                  : 0);
    Begin();

    Sequence swipe;
    // Begin has already set the first look before anything plays; here it runs again as part of
    // the sequence, so that a repeated round starts small, transparent and at the start.
    swipe.CallAt(0, [this] { Begin(); });
    swipe.Append(DOScale(circle->node, 1, appearDuration)).Join(DOFade(*circle, 1, appearDuration));
    swipe.Append(
        To(*this, &SwipeIndicator::NormalizedState, &SwipeIndicator::SetNormalizedState, 1, moveDuration)
            .Ease(Easing::OutExpo));
    swipe.Interval(waitBeforeDisappear);
    swipe.Append(DOFade(*canvasGroup, 0, disappearDuration));
    return swipe;
}

Sequence SwipeIndicator::ShowOnce(Vec2 start, Vec2 end) {
    Sequence swipe = Swipe(start, end);
    movement = Play(swipe);
    return swipe;
}

Sequence SwipeIndicator::ShowLooping(Vec2 start, Vec2 end) {
    Sequence swipe = Swipe(start, end);
    swipe.Loop(0);
    movement = Play(swipe);
    return swipe;
}

void SwipeIndicator::FadeOut() {
    // A second call must not start the fade afresh.
    if (!node.ActiveSelf() || leaving->Running()) return;
    // The swipe goes first, since its own steps set the alpha of the same group.
    movement = Tween();
    Change(leaving, DOFade(*canvasGroup, 0, disappearDuration).OnComplete([this] { Hide(); }));
}

void SwipeIndicator::Hide() {
    movement = Tween();
    leaving = Tween();
    node.SetActive(false);
}

} // namespace Tavro::UI
