#include "ui/overlays/TooltipArrow.h"

#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"

namespace Tavro::UI {
namespace {

constexpr float arrowSize = 12; ///< of the square whose corner is the arrow
constexpr float arrowRounding = 3;
constexpr float arrowWindow = 24;
constexpr float arrowOverlap = 0.5f;
constexpr float cornerArrow = 28;

/// The one that points to this edge once its square is turned by 45 degrees.
float& CornerTowards(Vec2 edge, Corners& corners) {
    if (edge.y == 1) return corners.topRight;
    if (edge.y == 0) return corners.bottomLeft;
    return edge.x == 1 ? corners.bottomRight : corners.topLeft;
}

} // namespace

const TooltipArrow TooltipArrow::left{{0, 0.5f}};
const TooltipArrow TooltipArrow::right{{1, 0.5f}};
const TooltipArrow TooltipArrow::top{{0.5f, 1}};
const TooltipArrow TooltipArrow::bottom{{0.5f, 0}};
const TooltipArrow TooltipArrow::topLeft{{0, 1}, cornerArrow};
const TooltipArrow TooltipArrow::topRight{{1, 1}, -cornerArrow};
const TooltipArrow TooltipArrow::bottomLeft{{0, 0}, cornerArrow};
const TooltipArrow TooltipArrow::bottomRight{{1, 0}, -cornerArrow};

/// A corner of a square, cut off where the bubble begins: both fade without a seam.
Node& TooltipArrow::AddTo(Build bubble) const {
    bool vertical = !PointsSideways();
    Vec2 outwards = vertical ? Vec2{0.5f, 1 - edge.y} : Vec2{1 - edge.x, 0.5f};
    Vec2 overlap = (Vec2{0.5f, 0.5f} - edge) * (2 * arrowOverlap);
    Vec2 place = vertical ? Vec2{fromCorner, overlap.y} : Vec2{overlap.x, 0};
    Build window = bubble.Pin(edge, {arrowWindow, arrowWindow}, place).Named(name).Box();
    Node& arrow = window;
    arrow.rect.SetPivot(outwards);
    arrow.Add<Mask>();
    arrow.Add<LayoutElement>().SetIgnored(true);

    Corners nose;
    CornerTowards(edge, nose) = arrowRounding;
    Build tip = window.Pin(outwards, {arrowSize, arrowSize}).Plate({.fill = Colours::night, .corners = nose});
    tip.Target().rect.SetPivot({0.5f, 0.5f});
    tip.Target().rect.SetRotation(45);
    return arrow;
}

} // namespace Tavro::UI
