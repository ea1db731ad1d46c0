#pragma once

#include "engine/layout/Geometry.h"

#include <array>

namespace Engine {

class Node;

/// Where a node stands in its parent and how large it is. Anchors are shares of the parent's box: where both
/// are equal the size delta is the size, where they differ the node stretches with its parent. A node's own
/// space has its pivot at the origin.
class Rectangle {
public:
    explicit Rectangle(Node& node) : node(node) {}
    Rectangle(const Rectangle&) = delete;

    Vec2 AnchorMin() const { return layout.anchorMin; }
    Vec2 AnchorMax() const { return layout.anchorMax; }
    Vec2 Pivot() const { return layout.pivot; }
    /// Of the pivot, from its place between the anchors.
    Vec2 Position() const { return layout.position; }
    Vec2 SizeDelta() const { return layout.sizeDelta; }
    /// Left and bottom edge from the lower anchors; right and top edge from the upper ones (inwards is
    /// negative).
    Vec2 OffsetMin() const { return layout.position - layout.sizeDelta * layout.pivot; }
    Vec2 OffsetMax() const { return OffsetMin() + layout.sizeDelta; }
    Vec2 Scale() const { return layout.scale; }
    float Rotation() const { return layout.rotation; }

    void SetAnchors(Vec2 min, Vec2 max);
    void SetAnchors(Vec2 both) { SetAnchors(both, both); }
    void SetPivot(Vec2 pivot);
    void SetPosition(Vec2 position);
    void SetX(float x) { SetPosition({x, Position().y}); }
    void SetY(float y) { SetPosition({Position().x, y}); }
    void SetSizeDelta(Vec2 delta);
    void SetOffsets(Vec2 min, Vec2 max);
    /// Whatever the anchors are.
    void SetSize(Vec2 size);
    void SetWidth(float width) { SetSize({width, Size().y}); }
    void SetHeight(float height) { SetSize({Size().x, height}); }
    void SetScale(Vec2 scale);
    void SetScale(float scale) { SetScale({scale, scale}); }
    /// Degrees, counter-clockwise.
    void SetRotation(float degrees);
    /// Covers the parent, less the given edges.
    void Fill(Edges inset = {});
    /// Fixes one axis to the parent's left or upper edge.
    void SetInset(Axis axis, float fromEdge, float length);
    void CopyFrom(const Rectangle& other);

    Vec2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    /// The node's box in its own space.
    Rect Box() const;

    // Spaces. The canvas's space has its origin in the middle of the screen. The world's too, and there the
    // screen is 10 units high.
    Transform ToParent() const;
    Transform ToCanvas() const;
    Vec2 ToCanvas(Vec2 point) const { return ToCanvas().Apply(point); }
    Vec2 ToWorld(Vec2 point) const;
    Vec2 FromCanvas(Vec2 point) const { return ToCanvas().Inverse().Apply(point); }
    Vec2 FromWorld(Vec2 point) const;
    /// Of the middle of the node's box.
    Vec2 CanvasCentre() const { return ToCanvas(Box().Centre()); }
    /// The position that brings the pivot to a place on the canvas.
    Vec2 PositionAt(Vec2 canvasPoint) const;
    void SetCanvasPosition(Vec2 point) { SetPosition(PositionAt(point)); }
    /// Lower left, upper left, upper right, lower right.
    std::array<Vec2, 4> WorldCorners() const;
    /// The box around this node in another node's space.
    Rect BoundsIn(const Rectangle& other) const;

private:
    friend class Node;
    struct Layout {
        Vec2 anchorMin{0.5f, 0.5f};
        Vec2 anchorMax{0.5f, 0.5f};
        Vec2 pivot{0.5f, 0.5f};
        Vec2 position;
        Vec2 sizeDelta{100, 100};
        Vec2 scale{1, 1};
        float rotation = 0;
        bool operator==(const Layout&) const = default;
    };
    void Set(const Layout& next);
    Vec2 ParentSize() const;
    /// From the parent's origin to the place between the anchors that `Position` counts from.
    Vec2 AnchorPoint() const;

    Node& node;
    Layout layout;
};

} // namespace Engine
