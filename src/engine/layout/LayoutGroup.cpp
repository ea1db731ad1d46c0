/*
 * Shared groundwork for groups: Gather lists the children that take part, and the helpers measure
 * them and set their places.
 */
#include "engine/layout/LayoutGroup.h"

#include "engine/scene/Node.h"
#include "engine/scene/Stage.h"

namespace Engine {

void LayoutGroup::Gather() {
    items.clear();
    for (size_t i = 0; i < node.ChildCount(); ++i) {
        if (Layouter::TakesPart(node.Child(i))) items.push_back(&node.Child(i));
    }
}

const LayoutNeeds& LayoutGroup::NeedsOf(Node& item, Axis axis) const {
    return node.stage.layouter.Measure(item, axis);
}

void LayoutGroup::PlaceItem(Node& item, Axis axis, float offset) {
    PlaceItem(item, axis, offset, Along(item.rect.Size(), axis));
}

void LayoutGroup::PlaceItem(Node& item, Axis axis, float offset, float length) {
    item.rect.SetInset(axis, offset, length);
}

float LayoutGroup::Lead(Axis axis) const {
    // Align counts row by row in threes, so the remainder is the column and the quotient the row:
    // MiddleRight is 5, which gives 1 across and 0.5 down.
    return (axis == Axis::Horizontal ? int(align) % 3 : int(align) / 3) * 0.5f;
}

float LayoutGroup::PaddingAlong(Axis axis) const {
    return axis == Axis::Horizontal ? padding.Horizontal() : padding.Vertical();
}

} // namespace Engine
