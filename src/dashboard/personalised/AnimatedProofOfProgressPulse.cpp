/*
 * Draws a blue disc that starts each round at scale 0 and alpha 0, then within one second grows to
 * full size while it fades in to a tenth of full strength.
 */
#include "dashboard/personalised/AnimatedProofOfProgressPulse.h"

#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/RoundsInSight.h"

namespace Tavro::UI {

static constexpr float strength = 0.1f;
static constexpr float secondsOfRound = 1;

void AnimatedProofOfProgressPulse::Look(Build b) {
    Shape& disc = b.Disc(Colours::blue.WithAlpha(0));
    node.Add<RoundsInSight>().Begin([&disc] {
        disc.SetAlpha(0);
        disc.node.rect.SetScale(0);
        Sequence round;
        round.Append(DOScale(disc.node, 1, secondsOfRound));
        round.Join(DOFade(disc, strength, secondsOfRound));
        return round;
    });
}

} // namespace Tavro::UI
