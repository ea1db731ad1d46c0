/*
 * Gives a node's plate a linear gradient, worked out from the node's current size whenever Apply
 * runs. Only the gradient is written and the fill is just read, so repeated calls do not tint
 * twice and disabling needs only to drop the gradient.
 */
#include "ui/widgets/EffectLinearGradient.h"

#include "engine/draw/Shape.h"
#include "engine/scene/Node.h"

#include <numbers>

namespace Tavro::UI {
namespace {

Colour Tinted(Colour colour, Colour by) {
    return {colour.r * by.r, colour.g * by.g, colour.b * by.b, colour.a * by.a};
}

} // namespace

void EffectLinearGradient::Apply() {
    auto* plate = node.Get<Shape>();
    Vec2 size = node.rect.Size();
    if (!plate || size.x <= 0 || size.y <= 0) return;

    // How fast the colour changes along the plate's sides, which may differ in length.
    float radians = angle * std::numbers::pi_v<float> / 180;
    Vec2 change = Vec2{-std::sin(radians) / size.x, -std::cos(radians) / size.y};
    float rate = change.Length();
    float whole = (std::abs(change.x) * size.x + std::abs(change.y) * size.y) / rate;
    // At -90 degrees `whole` equals the width and `half` is 0.5, so the colours run from 0 to 1.
    // At -45 on a square of side 100, `whole` is about 141 and `half` about 0.35, so they run from
    // 0.15 to 0.85.
    float half = 0.5f / rate / whole;

    BoxStyle style = plate->Style();
    style.gradient = Gradient{.from = Tinted(color1, style.fill),
                              .to = Tinted(color2, style.fill),
                              .angle = std::atan2(change.y, change.x) * 180 / std::numbers::pi_v<float>,
                              .start = 0.5f - half,
                              .end = 0.5f + half};
    plate->SetStyle(style);
}

void EffectLinearGradient::OnDisabled() {
    auto* plate = node.Get<Shape>();
    if (!plate) return;
    BoxStyle style = plate->Style();
    style.gradient.reset();
    plate->SetStyle(style);
}

} // namespace Tavro::UI
