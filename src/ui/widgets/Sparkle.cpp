/*
 * Draws two stars around a common centre and lets them shrink and fade in turn. SetState picks the
 * colour and decides whether RoundsInSight runs; that in turn asks Twinkle for its rounds.
 */
#include "ui/widgets/Sparkle.h"

#include "engine/draw/Picture.h"
#include "engine/layout/LayoutElement.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float drawnSize = 24;
constexpr float duration = 0.5f;
constexpr float scaleSmall = 0.7f;
constexpr Colour activeColour = Colours::sun;
constexpr Colour inactiveColour = Colours::lightBlue;
constexpr Colour lockedColor = Colours::rest;

Colour ColourOf(Sparkle::State state) {
    switch (state) {
    case Sparkle::State::Locked: return lockedColor;
    case Sparkle::State::Active: return activeColour;
    default: return inactiveColour;
    }
}

} // namespace

void Sparkle::Look(Build b) {
    node.rect.SetSize({size, size});
    node.Add<LayoutElement>().SetPreferred({size, size});
    // Sizes and offsets are drawn for 24: a sparkle of 48 doubles them, so the first star becomes
    // 32 by 32 and stands 6 left of the middle.
    float scale = size / drawnSize;
    star1 = b.Pin({0.5f, 0.5f}, Vec2{16, 16} * scale, Vec2{-3, 0} * scale).Art("sparkle-1");
    star2 = b.Pin({0.5f, 0.5f}, Vec2{8, 22} * scale, Vec2{7, 0} * scale).Art("sparkle-2");
    for (auto& star : {star1, star2})
        star->SetTint(activeColour);
    twinkling = node.Add<RoundsInSight>();
}

void Sparkle::SetState(State state) {
    // Stopped first, or a running round would go on changing the stars that are reset below.
    twinkling->Stop();
    for (auto& star : {star1, star2}) {
        star->SetTint(ColourOf(state));
        star->node.rect.SetScale(1);
    }
    if (state == State::Completed || state == State::Active) twinkling->Begin([this] { return Twinkle(); });
}

Sequence Sparkle::Twinkle() {
    Sequence round;
    auto change = [&](float at, Picture& star, float alpha, float scale) {
        round.Insert(at, DOFade(star, alpha, duration));
        round.Insert(at, DOScale(star.node, scale, duration));
    };
    // Steps of half a second: the first star goes, the second goes, the first returns, the second
    // returns. After 2 seconds both are as they began, so rounds join without a jump.
    change(0, *star1, 0, scaleSmall);
    change(duration, *star2, 0, scaleSmall);
    change(2 * duration, *star1, 1, 1);
    change(3 * duration, *star2, 1, 1);
    return round;
}

} // namespace Tavro::UI
