/*
 * Pulses a translucent red disc with two tweens, a first growth that starts at once and a loop
 * that waits, fades and grows anew; Start goes through Stop, so each run begins at rest size and
 * full alpha.
 */
#include "media/recording/PulsingCircle.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float expandDuration = 0.3f;
constexpr float fadeOutDuration = 0.3f;
constexpr float waitBetween = 0.5f;
constexpr float strength = 0.18f;

} // namespace

void PulsingCircle::Look(Build b) {
    group = node.Add<Engine::Group>();
    group->blocksTouches = false;
    b.Disc(Colours::red.WithAlpha(strength));
    Stop();
}

void PulsingCircle::Start() {
    Stop();
    node.SetActive(true);
    growth = Play(DOSizeWithCurrentAnchors(node, {wide, wide}, expandDuration));
    Sequence beat;
    // The first growth ends after 0.3 s, inside this 0.5 s wait, so the tweens don't both resize
    // the node.
    beat.Interval(waitBetween);
    beat.Append(DOFade(*group, 0, fadeOutDuration));
    beat.Call([this] {
        node.rect.SetSize({rest, rest});
        group->SetAlpha(1);
    });
    beat.Append(DOSizeWithCurrentAnchors(node, {wide, wide}, expandDuration));
    pulse = Play(beat.Loop(0));
}

void PulsingCircle::Stop() {
    growth = Tween();
    pulse = Tween();
    node.rect.SetSize({rest, rest});
    group->SetAlpha(1);
    node.SetActive(false);
}

} // namespace Tavro::UI
