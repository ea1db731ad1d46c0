/*
 * Helpers for placing, animating and scrolling nodes, and for text markup. The tweens pair a
 * getter and a setter of a node's rectangle through `RectTo` or `EdgeTo`, or with closures of
 * their own. The functions that scroll to a target work out a distance in the window's space,
 * positive for further down; `ScrollBy` turns it into a share of the scrollable way, and
 * `ScrollToValueVertical` does the moving. That last one keeps its tween in a component on the
 * area's node, so that a new movement replaces the one before.
 */
#include "ui/UIExtensions.h"

#include "engine/layout/ContentFitter.h"
#include "engine/layout/ScrollArea.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace Tavro::UI {
namespace {

template<class T>
Tween RectTo(Node& node, T (Rectangle::*get)() const, void (Rectangle::*set)(T), T end, float seconds) {
    return To<T>(
        node, [&node, get] { return (node.rect.*get)(); }, [&node, set](T value) { (node.rect.*set)(value); },
        end, seconds);
}

// The counterpart of `RectTo` for the free edge functions, which take the node itself.
Tween EdgeTo(Node& node, float (*get)(const Node&), void (*set)(Node&, float), float end, float seconds) {
    return To<float>(
        node, [&node, get] { return get(node); }, [&node, set](float value) { set(node, value); }, end,
        seconds);
}

/// Holds the one movement of a scroll area that isn't the learner's.
class ScrollMovement : public Component {
public:
    void Start(Tween tween) { movement = Play(std::move(tween)); }
    void Stop() { movement = Tween(); }

private:
    TweenSlot movement;
};

// Positive when the target's lower edge, with the room below it, lies under the window's: with the
// window's edge at 0, the target's at -30 and a room of 10, the result is 40.
float ToLowerEdge(const ScrollArea& area, const Node& target, float roomBelow) {
    const Rectangle& window = area.Viewport().rect;
    return window.Box().y - (target.rect.BoundsIn(window).y - roomBelow);
}

void ScrollBy(ScrollArea& area, float distance, float seconds, Easing ease = {}) {
    // Going down lowers the scroll value, hence the minus below. A share of 0, as when the content
    // fits the window, leaves a running movement alone.
    float share = NormalizeScrollDistance(area, Axis::Vertical, distance);
    if (share != 0) ScrollToValueVertical(area, area.Vertical() - share, seconds, ease);
}

} // namespace

// ---- Edges

void SetLeft(Node& node, float left) {
    node.rect.SetOffsets({left, node.rect.OffsetMin().y}, node.rect.OffsetMax());
}
void SetBottom(Node& node, float bottom) {
    node.rect.SetOffsets({node.rect.OffsetMin().x, bottom}, node.rect.OffsetMax());
}
// Right and top are insets, but the offset of the upper right corner grows outwards, so the sign
// turns: an inset of 16 is stored as -16. `GetTop` turns it back.
void SetRight(Node& node, float right) {
    node.rect.SetOffsets(node.rect.OffsetMin(), {-right, node.rect.OffsetMax().y});
}
void SetTop(Node& node, float top) {
    node.rect.SetOffsets(node.rect.OffsetMin(), {node.rect.OffsetMax().x, -top});
}
float GetBottom(const Node& node) {
    return node.rect.OffsetMin().y;
}
float GetTop(const Node& node) {
    return -node.rect.OffsetMax().y;
}

void SetPivot(Node& node, Vec2 pivot) {
    // Must be read before the pivot changes. The position belongs to the pivot, so it has to move
    // along for the node to stay where it is seen: at 100 by 40, unscaled and unrotated, going
    // from (0, 0) to (0.5, 0.5) adds (50, 20). The shift is along the node's own axes, hence the
    // rotation.
    Vec2 moved = (node.rect.Pivot() - pivot) * node.rect.Size() * node.rect.Scale();
    node.rect.SetPivot(pivot);
    node.rect.SetPosition(node.rect.Position() - Transform::Rotate(node.rect.Rotation()).Apply(moved));
}

// ---- Tweens

Tween DOMove(Node& node, Vec2 position, float seconds) {
    return RectTo<Vec2>(node, &Rectangle::Position, &Rectangle::SetPosition, position, seconds);
}
Tween DOMoveX(Node& node, float x, float seconds) {
    // By whole pixels: then a page that slides keeps its picture, which is only moved.
    auto set = [&node, x](float v) {
        float density = node.stage.Density();
        // Rounds the distance to the end, not the position, so the tween ends exactly on `x` even
        // between pixels. At density 2 with `x` 10.25, a value of 13.4 is 3.15 away, which becomes
        // 3 and gives 13.25.
        node.rect.SetX(x + std::round((v - x) * density) / density);
    };
    return To<float>(
        node, [&node] { return node.rect.Position().x; }, set, x, seconds);
}
Tween DOMoveY(Node& node, float y, float seconds) {
    return To<float>(
        node, [&node] { return node.rect.Position().y; }, [&node](float v) { node.rect.SetY(v); }, y,
        seconds);
}
Tween DOArrive(Node& node, Vec2 away, float seconds) {
    // Both closures outlive this call and must see the same place, so they share it. The tween
    // runs over the remaining offset, from `away` to zero, on top of the place noted when its
    // start is read.
    auto place = std::make_shared<Vec2>();
    auto begin = [&node, place, away] {
        *place = node.rect.Position();
        return away;
    };
    return To<Vec2>(
        node, begin, [&node, place](Vec2 rest) { node.rect.SetPosition(*place + rest); }, {0, 0}, seconds);
}
Tween DOScale(Node& node, float scale, float seconds) {
    return RectTo<Vec2>(node, &Rectangle::Scale, &Rectangle::SetScale, {scale, scale}, seconds);
}
Tween DORotate(Node& node, float degrees, float seconds) {
    return RectTo<float>(node, &Rectangle::Rotation, &Rectangle::SetRotation, degrees, seconds);
}
Tween DOTop(Node& node, float top, float seconds) {
    return EdgeTo(node, GetTop, SetTop, top, seconds);
}
Tween DOBottom(Node& node, float bottom, float seconds) {
    return EdgeTo(node, GetBottom, SetBottom, bottom, seconds);
}
Tween DOWidth(Node& node, float width, float seconds) {
    return RectTo<float>(node, &Rectangle::Width, &Rectangle::SetWidth, width, seconds);
}
Tween DOHeight(Node& node, float height, float seconds) {
    return RectTo<float>(node, &Rectangle::Height, &Rectangle::SetHeight, height, seconds);
}
Tween DOSizeWithCurrentAnchors(Node& node, Vec2 size, float seconds) {
    return RectTo<Vec2>(node, &Rectangle::Size, &Rectangle::SetSize, size, seconds);
}

// ---- Where things are

Vec2 GetPositionDifferenceInAnchoredSpace(const Node& source, const Node& target) {
    // Points from the target's centre to the source's, in the source's space: a target 30 to the
    // right gives -30.
    return source.rect.Box().Centre() - target.rect.BoundsIn(source.rect).Centre();
}

// From 0 to 4, with corners on the screen's edge counted. A node that covers the screen and
// reaches beyond it on all sides gives 0.
int CountCornersVisible(const Node& node) {
    Engine::Rect screen = node.stage.Root().rect.Box();
    Engine::Rect box = node.rect.Box();
    int visible = 0;
    for (Vec2 corner : {box.Min(), Vec2{box.x, box.Top()}, box.Max(), Vec2{box.Right(), box.y}}) {
        Vec2 at = node.rect.ToCanvas(corner);
        visible += at.x >= screen.x && at.x <= screen.Right() && at.y >= screen.y && at.y <= screen.Top();
    }
    return visible;
}

// ---- Scrolling

ScrollArea& ScrollSideways(Node& window, Node& row, float side) {
    auto& area = window.Add<ScrollArea>();
    area.horizontal = true;
    area.vertical = false;
    // Pivot and anchor share `side`, so position zero puts the row against that side of the
    // window: 0 is left, 0.5 the middle, 1 right.
    row.rect.SetPivot({side, 0.5f});
    row.rect.SetAnchors({side, 0.5f});
    row.rect.SetPosition({});
    row.Add<ContentFitter>(FitTo::Preferred, FitTo::Nothing);
    area.SetContent(row);
    return area;
}

// With a window of 300, content of 320 and an excluded padding of 24, 296 remain and the answer is
// no.
bool HasMoreContentThanViewportWidth(const ScrollArea& area, float excludedPadding) {
    return area.Viewport().rect.Width() < area.Content()->rect.Width() - excludedPadding;
}

bool HasMoreContentThanViewportHeight(const ScrollArea& area, float excludedPadding) {
    return area.Viewport().rect.Height() < area.Content()->rect.Height() - excludedPadding;
}

float NormalizeScrollDistance(const ScrollArea& area, Axis axis, float distance) {
    const Rectangle& window = area.Viewport().rect;
    // Only what exceeds the window can be scrolled: content of 1400 in a window of 400 leaves
    // 1000, so a distance of 100 is 0.1. Content that fits gives 0 and avoids a division by zero.
    float way = Along(area.Content()->rect.BoundsIn(window).Size() - window.Size(), axis);
    return way > 0 ? distance / way : 0;
}

void ScrollToBottom(ScrollArea& area, const Node& target, float seconds, float roomBelow) {
    ScrollBy(area, ToLowerEdge(area, target, roomBelow), seconds);
}

void ScrollToBottomIfOutsideBounds(ScrollArea& area, const Node& target, float seconds, float roomBelow) {
    // Only a target that is too low counts. One above the window gives a negative distance and
    // isn't scrolled to.
    if (ToLowerEdge(area, target, roomBelow) > 0) ScrollToBottom(area, target, seconds, roomBelow);
}

// A positive `offsetY` leaves room above the target: with the window's top at 400, the target's at
// 250 and an offset of 20, it moves 130 and stops at 380.
void ScrollToTop(ScrollArea& area, const Node& target, float seconds, float offsetY, Easing ease) {
    const Rectangle& window = area.Viewport().rect;
    ScrollBy(area, window.Box().Top() - (target.rect.BoundsIn(window).Top() + offsetY), seconds, ease);
}

// Puts the target's middle at a share of the window's height, counted from the top: 0.25 in a
// window of 400 is 100 below its upper edge.
void ScrollBelowTop(ScrollArea& area, const Node& target, float share, float seconds) {
    Engine::Rect window = area.Viewport().rect.Box();
    float middle = target.rect.BoundsIn(area.Viewport().rect).Centre().y;
    ScrollBy(area, window.Top() - share * window.height - middle, seconds);
}

void ScrollToValueVertical(ScrollArea& area, float value, float seconds, Easing ease) {
    value = std::clamp(value, 0.f, 1.f);
    auto& movement = area.node.GetOrAdd<ScrollMovement>();
    // Ends both the earlier tween and the area's own motion, also when the value is set at once,
    // so that neither pulls away from the new value.
    movement.Stop();
    area.Stop();
    // Only a negative duration skips the tween; zero still makes one.
    if (seconds < 0) return area.SetVertical(value);
    movement.Start(
        To(area, &ScrollArea::Vertical, &ScrollArea::SetVertical, value, seconds).Ease(ease).OnUpdate([&] {
            area.Stop(); // what swings beyond the end gathers no speed on its way back
            if (area.Dragging()) movement.Stop(); // the learner wants to go elsewhere
        }));
}

// ---- Texts

std::string HexOf(Colour colour) {
    // Clamping keeps each channel to two digits, so the eight digits and the terminator fit. Red
    // 1, green 0.5, blue 0 and alpha 1 give "FF8000FF".
    auto byte = [](float channel) { return unsigned(std::lround(std::clamp(channel, 0.f, 1.f) * 255)); };
    char text[9];
    std::snprintf(text, sizeof text, "%02X%02X%02X%02X", byte(colour.r), byte(colour.g), byte(colour.b),
                  byte(colour.a));
    return text;
}

std::string Coloured(std::string_view markup, Colour colour) {
    return "<color=#" + HexOf(colour) + ">" + std::string(markup) + "</color>";
}

TextStyle Resized(TextStyle style, float size) {
    // Comes before the size changes, as it needs the old one, which mustn't be zero: a size of 16
    // with a line height of 24 becomes 24 with 36.
    style.lineHeight *= size / style.size;
    style.size = size;
    return style;
}

std::string ReplaceFirstOccurrence(std::string source, std::string_view find, std::string_view replace) {
    // Without a match the source comes back unchanged. An empty `find` matches at the start, so
    // `replace` is put in front.
    if (auto at = source.find(find); at != std::string::npos) source.replace(at, find.size(), replace);
    return source;
}

} // namespace Tavro::UI
