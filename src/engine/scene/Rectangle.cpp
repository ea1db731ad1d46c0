/*
 * Works out a node's size, box and transforms from anchors, pivot and offsets, and takes in
 * changes to them. The setters build an altered copy of the layout and pass it to Set, the one
 * place that stores it and tells the node. Nothing derived is kept: sizes and transforms are
 * computed up through the parents on each call, so a parent's change shows at once.
 */
#include "engine/scene/Rectangle.h"

#include "engine/scene/Node.h"
#include "engine/scene/Stage.h"

namespace Engine {

void Rectangle::Set(const Layout& next) {
    // Writing the same values again asks for neither a layout nor a new picture.
    if (next == layout) return;
    // Changed anchors count as a new size, even if the size comes out the same. Pivot, position,
    // scale and rotation only report a new place.
    bool resized = next.sizeDelta != layout.sizeDelta || next.anchorMin != layout.anchorMin ||
                   next.anchorMax != layout.anchorMax;
    layout = next;
    node.Changed(resized ? Node::Change::Size : Node::Change::Place);
}

void Rectangle::SetAnchors(Vec2 min, Vec2 max) {
    Layout next = layout;
    next.anchorMin = min;
    next.anchorMax = max;
    Set(next);
}

void Rectangle::SetPivot(Vec2 pivot) {
    Layout next = layout;
    next.pivot = pivot;
    Set(next);
}

void Rectangle::SetPosition(Vec2 position) {
    Layout next = layout;
    next.position = position;
    Set(next);
}

void Rectangle::SetSizeDelta(Vec2 delta) {
    Layout next = layout;
    next.sizeDelta = delta;
    Set(next);
}

void Rectangle::SetOffsets(Vec2 min, Vec2 max) {
    Layout next = layout;
    next.sizeDelta = max - min;
    // The position belongs to the pivot: offsets (10, 20) and (110, 60) with a pivot of 0.5 give
    // size delta (100, 40) and position (60, 40).
    next.position = min + next.sizeDelta * next.pivot;
    Set(next);
}

void Rectangle::SetSize(Vec2 size) {
    // The reverse of Size: in a parent 400 wide with anchors 0 and 1, a width of 300 needs a delta
    // of -100.
    SetSizeDelta(size - ParentSize() * (layout.anchorMax - layout.anchorMin));
}

void Rectangle::SetScale(Vec2 scale) {
    Layout next = layout;
    next.scale = scale;
    Set(next);
}

void Rectangle::SetRotation(float degrees) {
    Layout next = layout;
    next.rotation = degrees;
    Set(next);
}

void Rectangle::Fill(Edges inset) {
    SetAnchors({0, 0}, {1, 1});
    SetOffsets({inset.left, inset.bottom}, {-inset.right, -inset.top});
}

void Rectangle::SetInset(Axis axis, float fromEdge, float length) {
    Layout next = layout;
    if (axis == Axis::Horizontal) {
        next.anchorMin.x = next.anchorMax.x = 0;
        next.sizeDelta.x = length;
        next.position.x = fromEdge + length * next.pivot.x;
    } else {
        next.anchorMin.y = next.anchorMax.y = 1;
        next.sizeDelta.y = length;
        // The y axis points up, so the way down from the upper edge is negative: 20 from the edge,
        // 50 long and a pivot of 0.5 give -45.
        next.position.y = -fromEdge - length * (1 - next.pivot.y);
    }
    Set(next);
}

void Rectangle::CopyFrom(const Rectangle& other) {
    Set(other.layout);
}

Vec2 Rectangle::ParentSize() const {
    return node.Parent() ? node.Parent()->rect.Size() : Vec2{};
}

Vec2 Rectangle::Size() const {
    Vec2 stretch = layout.anchorMax - layout.anchorMin;
    return stretch == Vec2{} ? layout.sizeDelta : ParentSize() * stretch + layout.sizeDelta;
}

Rect Rectangle::Box() const {
    Vec2 size = Size();
    return {-layout.pivot.x * size.x, -layout.pivot.y * size.y, size.x, size.y};
}

Vec2 Rectangle::AnchorPoint() const {
    if (!node.Parent()) return {};
    // Stretched nodes count from the pivot's share of the way: anchors 0 and 1 with pivot 0.25
    // meet at a quarter of the parent.
    Vec2 between = layout.anchorMin + (layout.anchorMax - layout.anchorMin) * layout.pivot;
    Rect parent = node.Parent()->rect.Box();
    return parent.Min() + parent.Size() * between;
}

Transform Rectangle::ToParent() const {
    Transform move = Transform::Move(AnchorPoint() + layout.position);
    if (layout.rotation == 0 && layout.scale == Vec2{1, 1}) return move;
    // The right factor acts first: scale, then rotation, both around the pivot at the origin, then
    // the move.
    return move * Transform::Rotate(layout.rotation) * Transform::Scale(layout.scale);
}

Transform Rectangle::ToCanvas() const {
    Transform all;
    // Ends below the root, whose own space is the canvas.
    for (const Node* n = &node; n->Parent(); n = n->Parent())
        all = n->rect.ToParent() * all;
    return all;
}

Vec2 Rectangle::ToWorld(Vec2 point) const {
    return ToCanvas(point) * (10 / node.stage.CanvasSize().y);
}

Vec2 Rectangle::FromWorld(Vec2 point) const {
    return FromCanvas(point * (node.stage.CanvasSize().y / 10));
}

Vec2 Rectangle::PositionAt(Vec2 canvasPoint) const {
    Vec2 inParent = node.Parent() ? node.Parent()->rect.FromCanvas(canvasPoint) : canvasPoint;
    return inParent - AnchorPoint();
}

std::array<Vec2, 4> Rectangle::WorldCorners() const {
    Rect box = Box();
    return {ToWorld(box.Min()), ToWorld({box.x, box.Top()}), ToWorld(box.Max()),
            ToWorld({box.Right(), box.y})};
}

Rect Rectangle::BoundsIn(const Rectangle& other) const {
    return (other.ToCanvas().Inverse() * ToCanvas()).BoundsOf(Box());
}

} // namespace Engine
