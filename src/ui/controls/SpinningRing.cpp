#include "ui/controls/SpinningRing.h"

#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"
#include "ui/widgets/RoundsInSight.h"

namespace Tavro::UI {
namespace {

constexpr float diameter = 36;
constexpr float thickness = 4;
constexpr float secondsPerTurn = 1;

} // namespace

void SpinningRing::Look(Build b) {
    node.rect.SetSize({diameter, diameter});
    auto& ring = b.Ring(turningColour, trackColour, thickness);
    ring.SetAmount(0.25f);
    // Not this node: its pivot is where the owner pinned it, which need not be the middle.
    ring.node.Add<RoundsInSight>().Begin([&turning = ring.node] {
        turning.rect.SetRotation(0);
        return DORotate(turning, -360, secondsPerTurn).Ease(Easing::Linear);
    });
}

} // namespace Tavro::UI
