/*
 * Lays children out in rows, in two passes. The horizontal pass breaks the items into rows by
 * their preferred widths and sets x and width; the vertical pass finds the rows again, measures
 * them and sets y and height. BreakIntoRows works on plain numbers, and FindRows turns its counts
 * into the shared `rows`. Item pointers in `rows` are used only right after FindRows; what is read
 * later is the number of rows and their heights.
 */
#include "ui/widgets/FlowLayoutGroup.h"

#include "engine/scene/Node.h"
#include "ui/overlays/TooltipBase.h"

#include <algorithm>

namespace Tavro::UI {

// An item wider than the room still gets a row, so no row is empty. Four widths of 100 with
// spacing 10 in a room of 320 first give 3 and 1, since three take exactly 320; the last row then
// gets company and the result is 2 and 2.
std::vector<size_t> BreakIntoRows(std::span<const float> widths, float room, float spacing,
                                  bool neverInOneRow) {
    std::vector<size_t> rows;
    float used = 0;
    for (float width : widths) {
        if (rows.empty() || used + spacing + width > room) {
            rows.push_back(0);
            used = width;
        } else {
            used += spacing + width;
        }
        ++rows.back();
    }

    size_t count = widths.size();
    if (count < 3) return rows;
    bool lastTwoFit = widths[count - 2] + spacing + widths[count - 1] <= room;
    // The row above must hold at least three, so that it keeps two after giving one away; 2 and 1
    // stays as it is.
    bool alone = rows.size() > 1 && rows.back() == 1 && rows[rows.size() - 2] >= 3;
    if (alone && lastTwoFit) {
        --rows[rows.size() - 2];
        rows.back() = 2;
    } else if (neverInOneRow && rows.size() == 1 && count > 3) {
        // Five items that fit into one row become 3 and 2, while three stay together.
        rows = {count - 2, 2};
    }
    return rows;
}

FlowLayoutGroupBody::FlowLayoutGroupBody(const FlowStyle& style, bool neverInOneRow)
    : LayoutGroup(style.padding, style.align), style(style), neverInOneRow(neverInOneRow) {}

Vec2 FlowLayoutGroupBody::GetContentTop(TooltipPivot pivot) const {
    float height = rows.empty() ? 0 : HeightOfRows() + Padding().Vertical();
    switch (pivot) {
    case TooltipPivot::Center: return {0, height / 2};
    case TooltipPivot::Top: return {0, -height};
    default: return {0, height};
    }
}

// ---- Rows

float FlowLayoutGroupBody::WidthOf(Node& item) const {
    // Cut to the room, so that one very wide item fills its row instead of making the free space
    // negative.
    return std::min(NeedsOf(item, Axis::Horizontal).preferred, node.rect.Width() - Padding().Horizontal());
}

void FlowLayoutGroupBody::FindRows() {
    // Rows that stand on the lower edge are filled from there, so the highest one is the short one.
    bool fromBelow = Lead(Axis::Vertical) == 1;
    std::vector<Node*> items = Items();
    if (fromBelow) std::ranges::reverse(items);
    std::vector<float> widths;
    for (Node* item : items)
        widths.push_back(WidthOf(*item));

    rows.clear();
    auto next = items.begin();
    float room = node.rect.Width() - Padding().Horizontal();
    for (size_t count : BreakIntoRows(widths, room, style.spacingX, neverInOneRow)) {
        rows.push_back({{next, next + ptrdiff_t(count)}});
        next += ptrdiff_t(count);
    }
    if (!fromBelow) return;
    // The breaking ran from the last item to the first, so rows and items are both turned back
    // into reading order. Five items with room for three end as 2 above 3.
    std::ranges::reverse(rows);
    for (Row& row : rows)
        std::ranges::reverse(row.items);
}

float FlowLayoutGroupBody::HeightOfRows() const {
    float height = rows.empty() ? 0 : style.spacingY * float(rows.size() - 1);
    for (const Row& row : rows)
        height += row.height;
    return height;
}

// ---- Layout

LayoutNeeds FlowLayoutGroupBody::Needs(Axis axis) {
    if (axis == Axis::Horizontal) {
        float widest = 0;
        for (Node* item : Items())
            widest = std::max(widest, NeedsOf(*item, axis).min);
        return {.min = widest + Padding().Horizontal(), .flexible = 1};
    }
    // The rows depend on the node's width, so that must be settled before heights are asked for.
    // Each new row starts with height 0, which the maximum below relies on.
    FindRows();
    for (Row& row : rows) {
        for (Node* item : row.items)
            row.height = std::max(row.height, NeedsOf(*item, axis).preferred);
    }
    float height = HeightOfRows() + Padding().Vertical();
    return {.min = height, .preferred = height};
}

void FlowLayoutGroupBody::Place(Axis axis) {
    if (axis == Axis::Horizontal) {
        FindRows();
        for (const Row& row : rows)
            PlaceRow(row);
        return;
    }
    // Called for its side effect: the rows left by the horizontal pass have no heights yet.
    Needs(axis);
    float free = node.rect.Height() - Padding().Vertical() - HeightOfRows();
    float top = Padding().top + free * Lead(axis);
    for (const Row& row : rows) {
        PlaceRow(row, top);
        top += row.height + style.spacingY;
    }
}

void FlowLayoutGroupBody::PlaceRow(const Row& row) const {
    float count = float(row.items.size());
    float room = node.rect.Width() - Padding().Horizontal();
    // In a room of 300, two items of 100 with spacing 10 leave 90 free. Either each item grows by
    // 45, or the gap becomes 100, or with a lead of one half the row starts 45 further right.
    float free = room - style.spacingX * (count - 1);
    for (Node* item : row.items)
        free -= WidthOf(*item);

    float x = Padding().left;
    float gap = style.spacingX;
    float wider = 0;
    if (style.childForceExpandWidth)
        wider = free / count;
    else if (style.expandHorizontalSpacing && count > 1)
        gap += free / (count - 1);
    else
        x += free * Lead(Axis::Horizontal);
    for (Node* item : row.items) {
        float width = WidthOf(*item) + wider;
        PlaceItem(*item, Axis::Horizontal, x, width);
        x += width + gap;
    }
}

void FlowLayoutGroupBody::PlaceRow(const Row& row, float top) const {
    for (Node* item : row.items) {
        float height = style.childForceExpandHeight ? row.height : NeedsOf(*item, Axis::Vertical).preferred;
        PlaceItem(*item, Axis::Vertical, top + (row.height - height) * Lead(Axis::Vertical), height);
    }
}

} // namespace Tavro::UI
