#pragma once

#include "engine/scene/Component.h"

namespace Engine {

/// A finger on the screen, or the mouse. Places are in the canvas's space; `rect.FromCanvas` brings them to a
/// node.
struct Pointer {
    int id = 0;
    Vec2 position;
    Vec2 start;   ///< where it went down
    Vec2 delta;   ///< since it was last told about
    Vec2 scroll;  ///< of the wheel, in canvas units; up and right are positive
    int taps = 1; ///< counts quick taps in the same place
    /// It moved far enough to drag something, and something takes the drag. Stays until the pointer goes up.
    bool dragging = false;

    /// For a handler: the next ancestor that handles this kind of event gets it, too. From `OnBeginDrag`,
    /// the drag becomes that one's alone.
    void PassOn() { passedOn = true; }
    /// For a handler: its drag is over, though the pointer is still down. `OnEndDrag` isn't called.
    void StopDrag() { dragStopped = true; }

private:
    friend class Input;
    bool passedOn = false;
    bool dragStopped = false;
};

// Components derive from these beside `Component`. An event goes to the topmost thing under the pointer and
// from there to the nearest node upwards that has an active handler of its kind; all such handlers of that
// node hear it. A node with a handler can be touched in its whole box.

class PressHandler {
public:
    virtual void OnPointerDown(Pointer&) {}
    /// Follows each `OnPointerDown`, wherever the pointer is by then; early, if another node begins a drag.
    virtual void OnPointerUp(Pointer&) {}
    /// The pointer left the node while it was down. It may come back and leave again.
    virtual void OnPointerExit(Pointer&) {}

protected:
    ~PressHandler() = default;
};

/// Down and up on the same node, without a drag.
class ClickHandler {
public:
    virtual void OnPointerClick(Pointer&) = 0;

protected:
    ~ClickHandler() = default;
};

class DragHandler {
public:
    /// The pointer went down where this handler would be dragged.
    virtual void OnMayDrag(Pointer&) {}
    virtual void OnBeginDrag(Pointer&) {}
    virtual void OnDrag(Pointer&) = 0;
    virtual void OnEndDrag(Pointer&) {}

protected:
    ~DragHandler() = default;
};

class ScrollHandler {
public:
    virtual void OnScroll(Pointer&) = 0;

protected:
    ~ScrollHandler() = default;
};

/// Makes a node catch touches without a look, in an area that is at least as large as a finger needs. What
/// lies below it isn't touched.
class TouchArea : public Component {
public:
    explicit TouchArea(Vec2 minimum = {44, 44}) : minimum(minimum) {}

private:
    bool CatchesTouch(Vec2 point) const override;
    Vec2 minimum;
};

} // namespace Engine
