/*
 * Gives the tooltip base its concrete forms: arrows at the sides, at corners, above or below, and
 * a bubble that slides over its arrow. Most keep their data in SetData and turn it into a
 * placement in Show, which the base carries out a frame later. The top bubble works differently:
 * it places itself at once, and either the node or only its plate moves to stay on the canvas.
 */
#include "ui/overlays/Tooltips.h"

#include "engine/draw/Group.h"
#include "engine/scene/Stage.h"
#include "engine/text/Label.h"
#include "ui/screens/Screen.h"

namespace Tavro::UI {
namespace {

constexpr float besideIndicator = 37;
constexpr float heightShare = 0.02f; ///< of the canvas, between a target and the tooltip above or below it
constexpr float halfCanvas = Stage::canvasWidth / 2;
constexpr float bubbleMargin = 20;
constexpr float shiftedMargin = 10;

template<class Data>
TooltipBase::Placement PlacementOf(const Data& data) {
    // Takes the fields these data types share. Parent and animation type keep their defaults
    // unless the caller sets them afterwards.
    return {.target = data.target,
            .showPrimaryClickIndicator = data.showPrimaryClickIndicator,
            .showSecondaryClickIndicator = data.showSecondaryClickIndicator,
            .animate = data.animate,
            .pivotX = data.pivotX,
            .pivotY = data.pivotY,
            .offset = data.offset};
}

template<class Data>
TooltipBase::Placement BesideIndicator(const Data& data) {
    auto placement = PlacementOf(data);
    if (data.showPrimaryClickIndicator || data.showSecondaryClickIndicator)
        placement.offset.x += besideIndicator;
    return placement;
}

} // namespace

// ---- Left, right, corners

void TooltipLeft::SetData(Data next, bool localiseInternally) {
    data = std::move(next);
    if (data.saysWhere) {
        SetColour(Colours::blue);
        // Before SetText, whose layout then counts the new margins.
        text->SetMargins(Edges::Sides(17, 9));
    }
    SetText(data.text, data.maxWidth, localiseInternally);
}

void TooltipLeft::Show() {
    auto placement = BesideIndicator(data);
    placement.animationType = data.animationType;
    TooltipBase::Show(placement);
}

/// Flatter than the others: it stands beside a tap indicator, within a card.
void TooltipRight::Look(Build b) {
    TooltipBase::Look(b);
    text->SetMargins(Edges::Sides(19, 8));
}

void TooltipRight::SetData(Data next, bool localiseInternally) {
    data = std::move(next);
    SetText(data.text, data.maxWidth, localiseInternally);
}

void TooltipRight::Show() {
    TooltipBase::Show(BesideIndicator(data));
}

void TooltipWithCornerArrow::SetData(Data next, bool localiseInternally) {
    data = std::move(next);
    SetText(data.text, data.maxWidth, localiseInternally);
}

void TooltipWithCornerArrow::Show() {
    TooltipBase::Show(PlacementOf(data));
}

// ---- Top or bottom

void TooltipTopOrBottom::SetData(Data next, bool localiseInternally) {
    data = std::move(next);
    SetText(data.text, data.maxWidth, localiseInternally);
}

void TooltipTopOrBottom::Show() {
    auto placement = PlacementOf(data);
    placement.setTargetAsParent = data.setTargetAsParent;
    TooltipBase::Show(placement);
}

void TooltipTopOrBottom::DoShow(const Placement& placement) {
    Node& target = *placement.target;
    StandBeside(target, placement.setTargetAsParent);

    Engine::Rect box = target.rect.Box();
    // On a canvas 1000 high the gap is 20.
    float gap = node.stage.CanvasSize().y * heightShare;
    Vec2 at;
    // The x of 0 is the target's own origin, so pivotX plays no part here.
    if (placement.pivotY == TooltipPivot::Top) at = target.rect.ToCanvas({0, box.Top()}) + Vec2{0, gap};
    if (placement.pivotY == TooltipPivot::Bottom) at = target.rect.ToCanvas({0, box.y}) - Vec2{0, gap};
    PointAt(at, placement.offset);
    ShowAndAnimate(placement);
}

// ---- Bubble

BubblePlace PlaceBubble(float anchor, float halfWidth) {
    // Positions count from the middle of the canvas. With a half canvas of 200 and a half width of
    // 100 the limit is 80: an anchor at 120 puts the bubble at 80 and its arrow 40 further right.
    // A bubble too wide for the canvas gets limit 0 and stays in the middle; a negative limit
    // would make the clamp's bounds cross.
    float limit = std::max(0.f, halfCanvas - halfWidth - bubbleMargin);
    float x = std::clamp(anchor, -limit, limit);
    return {x, anchor - x};
}

float ShiftBubble(float x, float halfWidth) {
    // What is left beyond a margin of 10. A bubble with at least 20 free stays where it is. With a
    // half canvas of 200, a half width of 100 and x at 120, room is -30: the bubble moves 30 to
    // the left and ends 10 from the edge.
    float room = halfCanvas - shiftedMargin - (halfWidth + std::abs(x));
    if (room >= bubbleMargin - shiftedMargin) return 0;
    return x >= 0 ? room : -room;
}

void TooltipTopBubble::SetData(Data next, bool localiseInternally) {
    SetText(next.text, next.maxWidth, localiseInternally);
}

void TooltipTopBubble::MoveBubble(float x) {
    bubble->rect.SetX(x);
    Edges margins = text->Margins();
    float side = margins.Horizontal() / 2;
    // The node stays and only the plate moves, so the text has to follow: with sides of 14 and a
    // shift of 5 the margins become 19 and 9. Their sum is unchanged, which keeps the width and
    // lets the next call find 14 again.
    text->SetMargins({side + x, margins.top, side - x, margins.bottom});
}

void TooltipTopBubble::MoveArrow(float x) {
    arrowNode->rect.SetX(x);
}

void TooltipTopBubble::Show(Node& target, Vec2 worldAnchorPoint) {
    StandBeside(target, false);
    // Here the node itself moves, so a plate shifted by the other Show goes back first.
    MoveBubble(0);
    Vec2 anchor = node.Parent()->rect.FromWorld(worldAnchorPoint);
    BubblePlace place = PlaceBubble(anchor.x, node.rect.Width() / 2);
    MoveArrow(place.arrow);
    node.rect.SetCanvasPosition(node.Parent()->rect.ToCanvas({place.x, anchor.y}));
    ShowAndAnimate({.target = target});
}

void TooltipTopBubble::Show(Placement placement) {
    Node& target = *placement.target;
    StandBeside(target, placement.setTargetAsParent);
    MoveArrow(0);

    auto* screen = target.GetInParents<Screen>();
    // Measured from the screen's safe area if the target is on a screen, otherwise within the
    // target's parent.
    float x = screen ? screen->SafeArea().node.rect.FromCanvas(target.rect.ToCanvas({})).x
                     : target.rect.ToParent().Apply({}).x;
    MoveBubble(ShiftBubble(x, node.rect.Width() / 2));

    Engine::Rect box = target.rect.Box();
    // The node is put on the target's origin, so the way from there to the chosen edge goes into
    // the offset.
    if (placement.pivotY == TooltipPivot::Top) placement.offset.y += box.Top();
    if (placement.pivotY == TooltipPivot::Bottom) placement.offset.y += box.y;
    node.rect.SetCanvasPosition(target.rect.ToCanvas({}));
    node.rect.SetPosition(node.rect.Position() + placement.offset);
    // ShowAndAnimate also puts up click indicators; from here only the primary one can come.
    placement.showSecondaryClickIndicator = false;
    ShowAndAnimate(placement);
}

} // namespace Tavro::UI
