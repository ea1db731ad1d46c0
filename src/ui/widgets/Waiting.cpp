#include "ui/widgets/Waiting.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float shimmerWidth = 160;
constexpr float sideOffset = 10;
constexpr float sweepSeconds = 1;
constexpr float strength = 0.6f;

} // namespace

void SkeletonShimmer::Look(Build b) {
    node.rect.SetAnchors({0, 0}, {0, 1});
    node.rect.SetPivot({0, 0.5f});
    node.rect.SetSizeDelta({shimmerWidth, 0});
    node.rect.SetPosition({-shimmerWidth - sideOffset, 0});
    node.Add<LayoutElement>().SetIgnored(true);
    Colour light = style.page.WithAlpha(strength);
    Colour noLight = style.page.WithAlpha(0);
    b.Inset({0, 0, shimmerWidth / 2, 0}).Fill({.gradient = Gradient{noLight, light, 0}}).solid = false;
    b.Inset({shimmerWidth / 2, 0, 0, 0}).Fill({.gradient = Gradient{light, noLight, 0}}).solid = false;
}

void SkeletonShimmer::OnEnabled() {
    if (Started()) Sweep();
}

void SkeletonShimmer::Sweep() {
    node.rect.SetX(-node.rect.Width() - sideOffset + style.ahead);
    Sequence round;
    round.Append(DOMoveX(node, node.Parent()->rect.Width() + sideOffset, sweepSeconds)).Interval(style.rest);
    shimmerAnimation = Play(round.Loop(0));
}

void SpinnerRotator::OnEnabled() {
    if (speed == 0) return;
    float turn = speed > 0 ? 360 : -360;
    turning = Play(DORotate(node, node.rect.Rotation() + turn, turn / speed).Ease(Easing::Linear).Loop(0));
}

} // namespace Tavro::UI
