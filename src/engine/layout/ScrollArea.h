#pragma once

#include "engine/input/Pointer.h"
#include "engine/layout/ScrollPhysics.h"
#include "engine/reactive/Event.h"

#include <array>
#include <optional>

namespace Engine {

class ScrollBar;

/// A window on content that is larger: it follows the finger, glides on and comes back from beyond its edges.
/// Drags that go along an axis in which the area doesn't scroll are passed on to the next one around it.
///
/// Where the content stands is all there is to a scroll position: it may be moved by others, too. Content
/// that is smaller than the window keeps to the side of its pivot. The area cuts nothing off; that is for a
/// `Mask` on the viewport.
class ScrollArea : public Component, public DragHandler, public ScrollHandler {
public:
    /// Without a viewport, the area's own box is the window.
    void SetContent(Node& newContent, Node* newViewport = nullptr);
    Node* Content() const { return content.Get(); }
    Node& Viewport() const { return viewport ? *viewport : node; }
    void SetBar(ScrollBar& bar);

    /// Along which axes it scrolls by itself. The position can be set for both.
    bool horizontal = false;
    bool vertical = true;
    bool elastic = true;
    /// The share of its speed that the content has after a second.
    float deceleration = 0.135f;

    /// 0 is the left end, 1 the right one.
    float Horizontal() const { return Share(Axis::Horizontal); }
    void SetHorizontal(float position) { SetShare(Axis::Horizontal, position); }
    /// 0 is the bottom, 1 the top.
    float Vertical() const { return 1 - Share(Axis::Vertical); }
    void SetVertical(float position) { SetShare(Axis::Vertical, 1 - position); }
    /// How far the content's top is below the window's.
    float PulledDown() const;

    /// Units a second, towards the right and the lower end of the content.
    Vec2 Velocity() const { return {velocity[0], velocity[1]}; }
    void SetVelocity(Vec2 next);
    /// Ends gliding, not a drag.
    void Stop() { SetVelocity({}); }
    bool Dragging() const { return finger.has_value(); }

    /// Horizontal and vertical position, whenever one of them changes or content is pulled beyond an edge.
    Event<Vec2> moved;

private:
    /// The content in the window, along one axis.
    struct View {
        float offset;
        float range;
        float window;
        float content;
    };
    struct Place {
        Vec2 position;
        Vec2 beyond; ///< the edges: all that changes while content is pulled that fits into its window
        bool operator==(const Place&) const = default;
    };
    bool Scrolls(Axis axis) const { return axis == Axis::Horizontal ? horizontal : vertical; }
    View Look(Axis axis) const;
    void MoveTo(Axis axis, float offset);
    float Share(Axis axis) const;
    void SetShare(Axis axis, float share);
    void Refresh();
    bool PassesOn(Vec2 way) const;

    void OnMayDrag(Pointer& pointer) override;
    void OnBeginDrag(Pointer& pointer) override;
    void OnDrag(Pointer& pointer) override;
    void OnEndDrag(Pointer& pointer) override;
    void OnScroll(Pointer& pointer) override;
    void OnResized() override { Refresh(); }
    void OnDisabled() override;
    void LateUpdate(float seconds) override;

    Handle<Node> content;
    Handle<Node> viewport;
    std::array<Handle<ScrollBar>, 2> bars;
    Subscription contentSize;
    Subscription viewportSize;

    struct Finger {
        int pointer;
        Vec2 start;                  // in the viewport
        std::array<float, 2> offset; // that it found
    };
    std::optional<Finger> finger;
    std::array<float, 2> velocity{};
    std::array<float, 2> lastOffset{};
    Place told{{-1, -1}, {}};
};

} // namespace Engine
