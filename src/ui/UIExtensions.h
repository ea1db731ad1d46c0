#pragma once

#include "engine/draw/Colour.h"
#include "engine/layout/Geometry.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "engine/text/TextStyle.h"
#include "ui/Engine.h"

#include <string>
#include <string_view>

namespace Engine {
class ScrollArea;
}

namespace Tavro::UI {

// ---- Edges: distances from the parent's, inwards

void SetLeft(Node& node, float left);
void SetBottom(Node& node, float bottom);
void SetRight(Node& node, float right);
void SetTop(Node& node, float top);
float GetBottom(const Node& node);
float GetTop(const Node& node);
/// Moves the pivot and leaves the node where it is.
void SetPivot(Node& node, Vec2 pivot);

// ---- Tweens. None of them starts by itself: `Play` or a slot does it.

Tween DOMove(Node& node, Vec2 position, float seconds);
Tween DOMoveX(Node& node, float x, float seconds);
Tween DOMoveY(Node& node, float y, float seconds);
/// From this far away to where it stands when the tween begins, such as its place in a column.
Tween DOArrive(Node& node, Vec2 away, float seconds);
Tween DOScale(Node& node, float scale, float seconds);
Tween DORotate(Node& node, float degrees, float seconds);
Tween DOTop(Node& node, float top, float seconds);
Tween DOBottom(Node& node, float bottom, float seconds);
Tween DOWidth(Node& node, float width, float seconds);
Tween DOHeight(Node& node, float height, float seconds);
Tween DOSizeWithCurrentAnchors(Node& node, Vec2 size, float seconds);
/// For whatever has an alpha: groups, plates, texts, icons, pictures.
template<class T>
Tween DOFade(T& target, float alpha, float seconds) {
    return To(target, &T::Alpha, &T::SetAlpha, alpha, seconds);
}

// ---- Where things are

/// From the middle of `target` to the middle of `source`, in the space of `source`.
Vec2 GetPositionDifferenceInAnchoredSpace(const Node& source, const Node& target);
/// How many of the node's corners are on the screen.
int CountCornersVisible(const Node& node);
inline bool IsVisible(const Node& node) {
    return CountCornersVisible(node) > 0;
}

// ---- Scrolling

/// Makes a row scroll sideways in its window. While it fits, it stands at this share of the window's width.
ScrollArea& ScrollSideways(Node& window, Node& row, float side = 0);
bool HasMoreContentThanViewportWidth(const ScrollArea& area, float excludedPadding = 0);
bool HasMoreContentThanViewportHeight(const ScrollArea& area, float excludedPadding = 0);
/// A distance as a share of the whole way; 0 when there is no way to go.
float NormalizeScrollDistance(const ScrollArea& area, Axis axis, float distance);
// A negative duration moves at once.
/// Until the target's lower edge is a little above the window's.
void ScrollToBottom(ScrollArea& area, const Node& target, float seconds = 0, float roomBelow = 25);
void ScrollToBottomIfOutsideBounds(ScrollArea& area, const Node& target, float seconds = 0,
                                   float roomBelow = 25);
/// Until the target's upper edge, moved up by `offsetY`, meets the window's.
void ScrollToTop(ScrollArea& area, const Node& target, float seconds = 0, float offsetY = 0,
                 Easing ease = {});
/// Until the target's middle stands this share of the window's height below its top.
void ScrollBelowTop(ScrollArea& area, const Node& target, float share, float seconds = -1);
/// 1 is the top.
void ScrollToValueVertical(ScrollArea& area, float value, float seconds = 0, Easing ease = {});

// ---- Texts

/// For tags: "RRGGBBAA".
std::string HexOf(Colour colour);
/// Markup in another colour.
std::string Coloured(std::string_view markup, Colour colour);
/// The same letters in another size. The distance of the lines goes with it.
TextStyle Resized(TextStyle style, float size);

/// The source as it is when it doesn't have `find`.
std::string ReplaceFirstOccurrence(std::string source, std::string_view find, std::string_view replace);

} // namespace Tavro::UI
