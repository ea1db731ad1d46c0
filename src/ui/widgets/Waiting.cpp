/*
 * Two movements for loading: a band of light that crosses its parent, and a steady turn. The
 * shimmer builds its band in Look and hands Sweep to a RoundsInSight on the parent, which is
 * started and stopped as the view is enabled and disabled. The spinner holds one looping tween for
 * as long as it is enabled.
 */
#include "ui/widgets/Waiting.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/scene/Stage.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float shimmerWidth = 160;
constexpr float sideOffset = 10;
constexpr float sweepSeconds = 1;
constexpr auto light = Colours::white.WithAlpha(0.6f);
constexpr auto noLight = Colours::white.WithAlpha(0);
constexpr auto shade = Colours::night.WithAlpha(0.53f);
constexpr auto noShade = Colours::night.WithAlpha(0);

} // namespace

void SkeletonShimmer::Look(Build b) {
    node.rect.SetAnchors({0, 0}, {0, 1});
    node.rect.SetPivot({0, 0.5f});
    node.rect.SetSizeDelta({shimmerWidth, 0});
    node.rect.SetPosition({-shimmerWidth - sideOffset, 0});
    node.Add<LayoutElement>().SetIgnored(true);
    Colour middle = style.onNight ? noShade : light;
    Colour side = style.onNight ? shade : noLight;
    auto part = [&](Edges edges, const BoxStyle& look) { b.Inset(edges).Fill(look).solid = false; };
    // Two mirrored halves of 80 meet at the middle colour. By night the middle is clear and the
    // sides are dark.
    part({0, 0, shimmerWidth / 2, 0}, {.gradient = Gradient{side, middle, 0}});
    part({shimmerWidth / 2, 0, 0, 0}, {.gradient = Gradient{middle, side, 0}});
    if (!style.onNight) return;
    // Shade reaches a canvas width and more beyond both sides of the band, so the parent stays
    // dark wherever the light stands.
    part({-Stage::canvasWidth - sideOffset, 0, shimmerWidth, 0}, {.fill = shade});
    part({shimmerWidth, 0, -Stage::canvasWidth - sideOffset, 0}, {.fill = shade});
}

void SkeletonShimmer::OnFirstFrame() {
    sweeps = node.Parent()->Add<RoundsInSight>(); // the light itself begins where it can't be seen
    // An earlier OnEnabled found no sweeps to begin, so it is called again now.
    OnEnabled();
}

void SkeletonShimmer::OnEnabled() {
    if (sweeps) sweeps->Begin([this] { return Sweep(); });
}

void SkeletonShimmer::OnDisabled() {
    if (sweeps) sweeps->Stop();
}

Sequence SkeletonShimmer::Sweep() {
    // Each round starts from the left anew: at -170, or at -130 if 40 ahead. In a parent 300 wide
    // it ends at 310.
    node.rect.SetX(-node.rect.Width() - sideOffset + style.ahead);
    Sequence round;
    round.Append(DOMoveX(node, node.Parent()->rect.Width() + sideOffset, sweepSeconds)).Interval(style.rest);
    return round;
}

void SpinnerRotator::OnEnabled() {
    // Without speed the division below would have no result.
    if (speed == 0) return;
    // Turn and speed share a sign, so the time is positive: 180 takes 2 seconds, -90 takes 4.
    // Starting from the present rotation avoids a jump when enabled again.
    float turn = speed > 0 ? 360 : -360;
    turning = Play(DORotate(node, node.rect.Rotation() + turn, turn / speed).Ease(Easing::Linear).Loop(0));
}

} // namespace Tavro::UI
