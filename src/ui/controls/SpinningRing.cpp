#include "ui/controls/SpinningRing.h"

#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float diameter = 36;
constexpr float thickness = 4;
constexpr float secondsPerTurn = 1;

} // namespace

void SpinningRing::Look(Build b) {
    node.rect.SetSize({diameter, diameter});
    ring = b.Ring(turningColour, trackColour, thickness);
    ring->SetAmount(0.25f);
}

void SpinningRing::OnEnabled() {
    // Not this node: its pivot is where the owner pinned it, which need not be the middle.
    ring->node.rect.SetRotation(0);
    turning = Play(DORotate(ring->node, -360, secondsPerTurn).Ease(Easing::Linear).Loop(0));
}

} // namespace Tavro::UI
