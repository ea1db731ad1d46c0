/*
 * Shows a tick badge that fades in slightly too large and settles to its size. Appear animates
 * this, ShowAtOnce jumps to the same end, and Vanish shrinks and fades it.
 */
#include "dashboard/personalised/SmallTick.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconBadges.h"

namespace Tavro::UI {
namespace {

constexpr float larger = 1.28f;
constexpr float secondsToFadeIn = 0.2f;
constexpr float secondsToSound = 0.08f;
constexpr float secondsToSettle = 0.4f;

} // namespace

void SmallTick::Look(Build b) {
    node.rect.SetSize({size, size});
    fade = node.Add<Engine::Group>(0.f);
    // A tick of 22 starts at about 28.
    badge = TickOnLine(b, larger * size);
}

Tween SmallTick::Appear(std::function<void()> sound) {
    Sequence all;
    all.Append(DOFade(*fade, 1, secondsToFadeIn));
    // The scale is the wanted size over the badge's own width: a badge 44 wide needs 0.5 to become
    // 22.
    all.Append(DOScale(*badge, size / badge->rect.Width(), secondsToSettle).Ease(Easing::OutExpo));
    // Counted from the start of the sequence, so the sound falls into the fade.
    return all.CallAt(secondsToSound, std::move(sound));
}

void SmallTick::ShowAtOnce() {
    fade->SetAlpha(1);
    badge->rect.SetScale(size / badge->rect.Width());
}

Tween SmallTick::Vanish(float seconds) {
    Sequence all;
    all.Append(DOScale(*badge, 0, seconds));
    all.Join(DOFade(*fade, 0, seconds));
    return all;
}

Node& TickOnLine(Build b, float size) {
    Node& badge = b.Add<IconBadgeCompleteTick>().node;
    badge.Add<Shape>(Plate::Round(Colours::white));
    badge.rect.SetScale(size / badge.rect.Width());
    return badge;
}

} // namespace Tavro::UI
