#pragma once

#include "engine/layout/LayoutPart.h"

#include <vector>

namespace Engine {

enum class Align {
    UpperLeft,
    UpperCentre,
    UpperRight,
    MiddleLeft,
    MiddleCentre,
    MiddleRight,
    LowerLeft,
    LowerCentre,
    LowerRight
};

/// Places the children of its node. A group of one's own says in `Needs` how much room its items take, and
/// gives them their places in `Place`; both are called for widths first, then for heights. Offsets count
/// from the left and from the upper edge.
class LayoutGroup : public LayoutPart {
public:
    const Edges& Padding() const { return padding; }
    void SetPadding(const Edges& value) { Set(padding, value); }
    Align ChildAlign() const { return align; }
    void SetChildAlign(Align value) { Set(align, value); }

protected:
    explicit LayoutGroup(const Edges& padding = {}, Align align = Align::UpperLeft)
        : padding(padding), align(align) {}

    virtual void Place(Axis axis) = 0;

    /// The children that take part, in their order.
    const std::vector<Node*>& Items() const { return items; }
    const LayoutNeeds& NeedsOf(Node& item, Axis axis) const;
    /// With its own size.
    static void PlaceItem(Node& item, Axis axis, float offset);
    static void PlaceItem(Node& item, Axis axis, float offset, float length);

    /// How much of the free room comes before the items: 0, a half or 1.
    float Lead(Axis axis) const;
    /// Padding on both sides, and the one where offsets begin.
    float PaddingAlong(Axis axis) const;
    float FirstPadding(Axis axis) const { return axis == Axis::Horizontal ? padding.left : padding.top; }

    template<class T>
    void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        NeedsChanged();
    }

private:
    friend class Layouter;
    LayoutGroup* AsGroup() override { return this; }
    void Gather();

    Edges padding;
    Align align;
    std::vector<Node*> items;
};

} // namespace Engine
