/*
 * Moves content behind a window by drag, wheel, glide or a set position. The content's own place
 * is the only record of the offset: Look derives it anew each time and MoveTo changes it by the
 * difference. Whatever moves the content ends in Refresh, which updates the bars, asks for frames
 * while there is motion and fires `moved`. LateUpdate measures the speed during a drag and lets
 * the content glide once the finger is gone.
 */
#include "engine/layout/ScrollArea.h"

#include "engine/layout/ScrollBar.h"
#include "engine/layout/SizeListener.h"
#include "engine/scene/Node.h"

namespace Engine {

static constexpr float rounding = 0.01f; // is no movement

void ScrollArea::SetContent(Node& newContent, Node* newViewport) {
    // Ended first, or the former content would go on causing refreshes.
    contentSize.End();
    viewportSize.End();
    content = newContent;
    viewport = newViewport;
    auto refresh = [this] { Refresh(); };
    contentSize = newContent.GetOrAdd<SizeListener>().resized.Subscribe(life, refresh);
    if (newViewport) viewportSize = newViewport->GetOrAdd<SizeListener>().resized.Subscribe(life, refresh);
    Refresh();
}

void ScrollArea::SetBar(ScrollBar& bar) {
    bars[size_t(bar.axis)] = bar;
    Refresh();
}

// ---- Where the content stands

ScrollArea::View ScrollArea::Look(Axis axis) const {
    if (!content) return {};
    Rect window = Viewport().rect.Box();
    Rect box = content->rect.BoundsIn(Viewport().rect);
    View view;
    view.window = Along(window.Size(), axis);
    view.content = Along(box.Size(), axis);
    view.range = std::max(0.f, view.content - view.window);
    // Content that fits has offset 0 where its pivot puts it: 40 wide in a window of 100 with
    // pivot 0.5 rests 30 from the left. The vertical offset is measured between the tops.
    float free = std::max(0.f, view.window - view.content);
    Vec2 pivot = content->rect.Pivot();
    view.offset = axis == Axis::Horizontal ? window.x + free * pivot.x - box.x
                                           : box.Top() - window.Top() + free * (1 - pivot.y);
    return view;
}

void ScrollArea::MoveTo(Axis axis, float offset) {
    if (!content) return;
    // A relative move, so anchors and pivot needn't be known here. A greater offset moves content
    // left or up.
    float by = offset - Look(axis).offset;
    if (by == 0) return;
    Vec2 position = content->rect.Position();
    content->rect.SetPosition(axis == Axis::Horizontal ? position - Vec2{by, 0} : position + Vec2{0, by});
}

float ScrollArea::Share(Axis axis) const {
    View view = Look(axis);
    // Content that fits has no range to divide by and counts as being at its start. While pulled
    // beyond an edge, the share leaves 0..1.
    if (view.range <= 0 || std::abs(view.offset) < rounding) return 0;
    return view.offset / view.range;
}

void ScrollArea::SetShare(Axis axis, float share) {
    MoveTo(axis, share * Look(axis).range);
    Refresh();
}

float ScrollArea::PulledDown() const {
    float pulled = -Look(Axis::Vertical).offset;
    return pulled < rounding ? 0 : pulled;
}

void ScrollArea::SetVelocity(Vec2 next) {
    velocity = {next.x, next.y};
    Refresh();
}

/// Something may have moved: tells it, and asks for frames as long as there is more to come.
void ScrollArea::Refresh() {
    bool moving = Dragging();
    std::array<float, 2> beyond{};
    for (Axis axis : axes) {
        View view = Look(axis);
        beyond[size_t(axis)] = BeyondEdge(view.offset, view.range);
        // Content beyond an edge needs frames even at rest, so that it can be brought back.
        if (Scrolls(axis) && (velocity[size_t(axis)] != 0 || beyond[size_t(axis)] != 0)) moving = true;
        // With offset 50, window 100 and content 200, the bar shows 0.25 to 0.75.
        if (auto& bar = bars[size_t(axis)]; bar && view.content > 0)
            bar->Show(view.offset / view.content, (view.offset + view.window) / view.content);
    }
    WantFrames(moving);
    Place now{{Horizontal(), Vertical()}, {beyond[0], beyond[1]}};
    if (now == told) return;
    // Stored before firing, so a listener that causes another Refresh doesn't hear of the same
    // place again.
    told = now;
    moved.Fire(now.position);
}

void ScrollArea::LateUpdate(float seconds) {
    for (Axis axis : axes) {
        if (!Scrolls(axis)) continue;
        auto i = size_t(axis);
        View view = Look(axis);
        if (finger) {
            // OnDrag does the moving; here the speed is only measured, for the glide after letting
            // go.
            velocity[i] = DraggedVelocity(velocity[i], view.offset - lastOffset[i], seconds);
        } else {
            ScrollState next = Glide({view.offset, velocity[i]}, view.range, seconds, elastic, deceleration);
            MoveTo(axis, next.offset);
            velocity[i] = next.velocity;
        }
        // Looked up again, as MoveTo has just changed it.
        lastOffset[i] = Look(axis).offset;
    }
    Refresh();
}

void ScrollArea::OnDisabled() {
    finger.reset();
    velocity = {};
    WantFrames(false);
}

// ---- Fingers and wheels

bool ScrollArea::PassesOn(Vec2 way) const {
    float x = std::abs(way.x), y = std::abs(way.y);
    // With only vertical scrolling, a way of (5, 2) is passed on and (2, 5) kept. An exact
    // diagonal is kept, too.
    return (!horizontal && x > y) || (!vertical && x < y);
}

void ScrollArea::OnMayDrag(Pointer&) {
    Stop();
}

void ScrollArea::OnBeginDrag(Pointer& pointer) {
    if (PassesOn(pointer.position - pointer.start)) return pointer.PassOn();
    // A second finger doesn't take over the drag.
    if (finger || !content) return;
    // Starts from where the pointer is now, not from `pointer.start`, so the content doesn't jump
    // by the way already gone.
    finger = Finger{pointer.id, Viewport().rect.FromCanvas(pointer.position), {}};
    for (Axis axis : axes)
        finger->offset[size_t(axis)] = lastOffset[size_t(axis)] = Look(axis).offset;
    Refresh();
}

void ScrollArea::OnDrag(Pointer& pointer) {
    if (!finger || finger->pointer != pointer.id) return;
    Vec2 way = Viewport().rect.FromCanvas(pointer.position) - finger->start;
    for (Axis axis : axes) {
        if (!Scrolls(axis)) continue;
        View view = Look(axis);
        // Counted from the start of the drag, not from the last move: the damping beyond an edge
        // would otherwise be applied again and again.
        float wanted = finger->offset[size_t(axis)] + (axis == Axis::Horizontal ? -way.x : way.y);
        MoveTo(axis,
               elastic ? HeldOffset(wanted, view.range, view.window) : std::clamp(wanted, 0.f, view.range));
    }
    Refresh();
}

void ScrollArea::OnEndDrag(Pointer& pointer) {
    if (!finger || finger->pointer != pointer.id) return;
    // The velocity stays, and LateUpdate glides on with it.
    finger.reset();
    Refresh();
}

void ScrollArea::OnScroll(Pointer& pointer) {
    if (PassesOn(pointer.scroll)) return pointer.PassOn();
    Stop();
    for (Axis axis : axes) {
        if (!Scrolls(axis)) continue;
        View view = Look(axis);
        float by = axis == Axis::Horizontal ? pointer.scroll.x : -pointer.scroll.y;
        // The wheel never pulls beyond an edge, even if elastic: offset 10 less 30 gives 0.
        MoveTo(axis, std::clamp(view.offset + by, 0.f, view.range));
    }
    Refresh();
}

} // namespace Engine
