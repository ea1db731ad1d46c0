#pragma once

#include "engine/draw/BoxStyle.h"
#include "engine/scene/Component.h"

namespace Engine {

/// A plain or rounded box as large as its node: plates, cards, buttons, discs, lines.
///
///     node.Add<Shape>(BoxStyle{.fill = blue, .corners = Corners::Round()});
class Shape : public Component {
public:
    explicit Shape(BoxStyle style = {}) : style(style) {}
    explicit Shape(Colour fill, Corners corners = {}) : style{.fill = fill, .corners = corners} {}

    const BoxStyle& Style() const { return style; }
    void SetStyle(const BoxStyle& next);

    Colour Fill() const { return style.fill; }
    void SetFill(Colour fill);
    float Alpha() const { return style.fill.a; }
    void SetAlpha(float alpha) { SetFill(style.fill.WithAlpha(alpha)); }
    Corners Rounding() const { return style.corners; }
    void SetRounding(Corners corners);

    /// Nothing below it is touched; else it is only a look.
    bool solid = true;

private:
    void Draw(Painter& painter) const override;
    bool CatchesTouch(Vec2 point) const override;
    void CopyLook(Node& copy) const override;

    BoxStyle style;
};

/// A bar or a ring that fills as `amount` goes from 0 to 1; a bar from the left, a ring clockwise from the
/// top. Both have round ends.
class Meter : public Component {
public:
    struct Look {
        Colour fill;
        Colour track = Colours::clear;
        float ring = 0; ///< thickness of a ring's line; 0 is a bar as high as the node
    };

    explicit Meter(Look look, float amount = 0) : look(look), amount(amount) {}

    float Amount() const { return amount; }
    void SetAmount(float next);
    Colour Fill() const { return look.fill; }
    void SetFill(Colour fill);

private:
    void Draw(Painter& painter) const override;
    void CopyLook(Node& copy) const override;

    Look look;
    float amount;
};

} // namespace Engine
