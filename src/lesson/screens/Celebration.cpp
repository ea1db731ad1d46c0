/*
 * Builds a drawing with a tick badge and half discs, and plays them together once Begin is called.
 */
#include "lesson/screens/Celebration.h"

#include "engine/draw/Picture.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconBadges.h"
#include "ui/widgets/HalfDiscs.h"

namespace Tavro::UI {
namespace {

constexpr float smallest = 0.8f;
constexpr float growSeconds = 0.8f;
constexpr float badgeIsDrawn = 1;
constexpr float rimSize = 100;

} // namespace

void Celebration::Look(Build b) {
    picture = b.Art(drawing);
    // Turns the badge's middle into an upper left corner: {140, 110} gives a box of 100 by 100 at
    // {90, 60}.
    Build middle = b.At(badge.x - rimSize / 2, badge.y - rimSize / 2, rimSize, rimSize).Box();
    tick = middle;
    middle.Disc(Colours::white);
    iconBadgeCompleteTick = middle.Add<IconBadgeCompleteTick>();
    halfDiscs = HalfDiscs(b);
}

void Celebration::Begin(float delay) {
    iconBadgeCompleteTick->DOAnimation(delay);
    picture->node.rect.SetScale(smallest);
    Sequence grow;
    grow.Append(DOScale(picture->node, 1, growSeconds).Ease(Easing::OutCubic));
    // The discs start 0.2 seconds after the drawing has its full size.
    grow.CallAt(badgeIsDrawn, [this] { halfDiscs->Fire(); });
    growth = Play(grow.Delay(delay));
}

} // namespace Tavro::UI
