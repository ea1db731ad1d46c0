/*
 * Places children one after the other along `line` and side by side with the padding across it.
 * Needs adds up what the items want along the line and takes the largest across. Place then shares
 * out the real size by the same ItemNeeds, so measuring and placing agree.
 */
#include "engine/layout/LinearGroup.h"

#include "engine/scene/Node.h"

namespace Engine {

LinearGroup::LinearGroup(Axis line, const LinearStyle& style)
    : LayoutGroup(style.padding, style.align),
      line(line),
      spacing(style.spacing),
      control{style.controlWidth, style.controlHeight},
      expand{style.expandWidth, style.expandHeight} {}

LinearStyle LinearGroup::Style() const {
    return {Padding(), spacing, ChildAlign(), control[0], control[1], expand[0], expand[1]};
}

LayoutNeeds LinearGroup::ItemNeeds(Node& item, Axis axis) const {
    LayoutNeeds needs = NeedsOf(item, axis);
    // An item that keeps its own size needs exactly that. Expanding comes afterwards, so its cell
    // may still grow around it.
    if (!control[int(axis)]) {
        float own = Along(item.rect.Size(), axis);
        needs = {own, own, 0};
    }
    if (expand[int(axis)]) needs.flexible = std::max(needs.flexible, 1.f);
    return needs;
}

LayoutNeeds LinearGroup::Needs(Axis axis) {
    LayoutNeeds all{0, 0, 0};
    for (Node* item : Items()) {
        LayoutNeeds needs = ItemNeeds(*item, axis);
        if (axis == line) {
            all.min += needs.min;
            all.preferred += needs.preferred;
            all.flexible += needs.flexible;
        } else {
            all.min = std::max(all.min, needs.min);
            all.preferred = std::max(all.preferred, needs.preferred);
            all.flexible = std::max(all.flexible, needs.flexible);
        }
    }
    float around = PaddingAlong(axis);
    // Three items of 50 with spacing 10 and padding of 10 in all need 150 + 20 + 10 = 180. The
    // check for empty keeps the unsigned count from wrapping.
    if (axis == line && !Items().empty()) around += spacing * float(Items().size() - 1);
    return {std::max(0.f, all.min + around), std::max(0.f, all.preferred + around), all.flexible};
}

void LinearGroup::Place(Axis axis) {
    float size = Along(node.rect.Size(), axis);
    if (axis == line)
        PlaceInLine(size);
    else
        PlaceAcross(axis, size);
}

void LinearGroup::PlaceInLine(float size) {
    LayoutNeeds all = Needs(line);
    float offset = FirstPadding(line);
    float perShare = 0;
    // With size 300, preferred 180 and flexible 2, each share is 60. If nobody is flexible, the
    // whole line is shifted instead.
    if (float free = size - all.preferred; free > 0) {
        if (all.flexible > 0)
            perShare = free / all.flexible;
        else
            offset += free * Lead(line);
    }
    // Too little room is taken from everybody alike, down to the least they need.
    float grant =
        all.preferred > all.min ? std::clamp((size - all.min) / (all.preferred - all.min), 0.f, 1.f) : 1;
    // With size 150 between min 100 and preferred 200, `grant` is 0.5, so an item needing 20 to 60
    // gets 40.
    for (Node* item : Items()) {
        LayoutNeeds needs = ItemNeeds(*item, line);
        float length = std::lerp(needs.min, needs.preferred, grant) + needs.flexible * perShare;
        PlaceInCell(*item, line, offset, length);
        offset += length + spacing;
    }
}

void LinearGroup::PlaceAcross(Axis axis, float size) {
    float room = size - PaddingAlong(axis);
    for (Node* item : Items()) {
        LayoutNeeds needs = ItemNeeds(*item, axis);
        // The upper bound mustn't fall below min, or the clamp would be undefined. In a room of
        // 100, an item needing 20 to 60 gets 60, or 100 if flexible; in a room of 10 it gets 20
        // and sticks out.
        float most = needs.flexible > 0 ? std::max(room, needs.min) : needs.preferred;
        float length = std::clamp(room, needs.min, most);
        PlaceInCell(*item, axis, FirstPadding(axis) + (room - length) * Lead(axis), length);
    }
}

void LinearGroup::PlaceInCell(Node& item, Axis axis, float offset, float length) const {
    if (control[int(axis)]) return PlaceItem(item, axis, offset, length);
    // The size stays and only the place in the cell is chosen: an item of 40 in a cell of 100 with
    // a Lead of 0.5 starts 30 further in.
    PlaceItem(item, axis, offset + (length - Along(item.rect.Size(), axis)) * Lead(axis));
}

void HorizontalGroup::CopyLook(Node& copy) const {
    copy.Add<HorizontalGroup>(Style());
}

void VerticalGroup::CopyLook(Node& copy) const {
    copy.Add<VerticalGroup>(Style());
}

} // namespace Engine
