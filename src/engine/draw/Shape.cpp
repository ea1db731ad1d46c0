/*
 * Draws a node's box or its progress meter and asks for a repaint when the look changes. Shape's
 * setters for fill and rounding change a copy of the style and pass it through SetStyle, the one
 * place that compares and repaints. Both classes read the node's rectangle at drawing time, so
 * they keep no size of their own.
 */
#include "engine/draw/Shape.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Node.h"

#include <algorithm>

namespace Engine {

void Shape::SetStyle(const BoxStyle& next) {
    if (next == style) return;
    style = next;
    Repaint();
}

void Shape::SetFill(Colour fill) {
    BoxStyle next = style;
    next.fill = fill;
    SetStyle(next);
}

void Shape::SetRounding(Corners corners) {
    BoxStyle next = style;
    next.corners = corners;
    SetStyle(next);
}

void Shape::Draw(Painter& painter) const {
    painter.Box(node.rect.Box(), style);
}
bool Shape::CatchesTouch(Vec2 point) const {
    return solid && node.rect.Box().Contains(point);
}
// `solid` is no constructor argument, so it is set on the new component afterwards.
void Shape::CopyLook(Node& copy) const {
    copy.Add<Shape>(style).solid = solid;
}

void Meter::SetAmount(float next) {
    next = std::clamp(next, 0.f, 1.f);
    if (next == amount) return;
    amount = next;
    Repaint();
}

void Meter::SetFill(Colour fill) {
    look.fill = fill;
    Repaint();
}

// A bar of 200 by 20 at 0.05 would be 10 wide; it is drawn 20 wide.
void Meter::Draw(Painter& painter) const {
    Rect box = node.rect.Box();
    if (look.ring > 0) {
        painter.Ring(box, look.ring, look.track);
        painter.Ring(box, look.ring, look.fill, amount);
        return;
    }
    painter.Box(box, look.track, Corners::Round());
    if (amount <= 0) return;
    // The least that shows is a dot: a round end needs the bar's height.
    box.width = std::max(box.width * amount, std::min(box.width, box.height));
    painter.Box(box, look.fill, Corners::Round());
}

void Meter::CopyLook(Node& copy) const {
    copy.Add<Meter>(look, amount);
}

} // namespace Engine
