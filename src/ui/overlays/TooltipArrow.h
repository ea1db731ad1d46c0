#pragma once

#include "ui/theme/Build.h"

namespace Tavro::UI {

/// Where a tooltip's arrow stands: a point of the bubble in shares, and for arrows near a corner how far they
/// are from it.
struct TooltipArrow {
    Vec2 edge;
    float fromCorner = 0;

    static const TooltipArrow left, right, top, bottom;
    static const TooltipArrow topLeft, topRight, bottomLeft, bottomRight;

    bool PointsSideways() const { return edge.y == 0.5f; }
    /// Of its node, by which tests know a tooltip.
    static constexpr auto name = "TooltipArrow";
    /// Behind the bubble's text, in a node as large as the bubble.
    Node& AddTo(Build bubble) const;
};

} // namespace Tavro::UI
