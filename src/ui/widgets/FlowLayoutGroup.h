#pragma once

#include "engine/layout/LayoutGroup.h"
#include "ui/Engine.h"

#include <span>
#include <vector>

namespace Tavro::UI {

enum class TooltipPivot;

struct FlowStyle {
    float spacingX = 0;
    float spacingY = 0;
    Edges padding;
    Align align = Align::UpperLeft;
    bool expandHorizontalSpacing = false; ///< spreads each row over the whole width
    bool childForceExpandWidth = false;   ///< widens items until each row is full
    bool childForceExpandHeight = false;  ///< all items of a row are as high as the highest
};

/// Children from left to right in as many rows as they need, like words in a paragraph. A single last item
/// gets the one before it for company.
class FlowLayoutGroupBody : public LayoutGroup {
public:
    explicit FlowLayoutGroupBody(const FlowStyle& style = {}) : FlowLayoutGroupBody(style, false) {}

    int RowCount() const { return int(rows.size()); }
    /// Where a tooltip above or below the items stands, from the middle of the group.
    Vec2 GetContentTop(TooltipPivot pivot) const;

protected:
    FlowLayoutGroupBody(const FlowStyle& style, bool neverInOneRow);

    LayoutNeeds Needs(Axis axis) override;
    void Place(Axis axis) override;

private:
    struct Row {
        std::vector<Node*> items;
        float height = 0;
    };

    void FindRows();
    float WidthOf(Node& item) const;
    float HeightOfRows() const;
    void PlaceRow(const Row& row) const;
    void PlaceRow(const Row& row, float top) const;

    FlowStyle style;
    bool neverInOneRow;
    std::vector<Row> rows; ///< from top to bottom
};

/// For answer chips: four or more never stand in one row.
class FlowLayoutGroup : public FlowLayoutGroupBody {
public:
    explicit FlowLayoutGroup(const FlowStyle& style = {}) : FlowLayoutGroupBody(style, true) {}
};

/// How many items stand in each row of `room`, in their order. With `neverInOneRow` the last two of more than
/// three get a row of their own when all would fit into one.
std::vector<size_t> BreakIntoRows(std::span<const float> widths, float room, float spacing,
                                  bool neverInOneRow);

} // namespace Tavro::UI
