#include "ui/controls/SpinningRing.h"

#include "engine/draw/Shape.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float size = 36;
constexpr float thickness = 4;
constexpr float secondsPerTurn = 1;

} // namespace

void SpinningRing::Look(Build b) {
    node.rect.SetSize({size, size});
    b.Ring(turningColour, trackColour, thickness).SetAmount(0.25f);
}

void SpinningRing::OnEnabled() {
    node.rect.SetRotation(0);
    turning = Play(DORotate(node, -360, secondsPerTurn).Ease(Easing::Linear).Loop(0));
}

} // namespace Tavro::UI
