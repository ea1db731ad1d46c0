#pragma once

#include "engine/input/Keyboard.h"
#include "engine/input/Pointer.h"
#include "engine/reactive/Event.h"
#include "engine/reactive/Property.h"

#include <deque>
#include <functional>
#include <string>
#include <vector>

namespace Engine {

class InputField;
class Stage;

/// A finger or the mouse, as the system tells of it.
struct Contact {
    int pointer = 0;
    Vec2 place;
    bool down = false;
};

/// Brings what a learner does to the nodes. A window or a test says what happened; the next frame tells the
/// handlers, in the same order.
class Input {
public:
    static constexpr size_t maxPointers = 10;
    /// So far a finger may move, in canvas units, before it drags.
    static constexpr float dragThreshold = 10;

    explicit Input(Stage& stage) : stage(stage) {}

    void Down(int pointer, Vec2 place);
    void Move(int pointer, Vec2 place);
    void Up(int pointer, Vec2 place);
    /// It went up somewhere else: what it pressed or dragged is left, and nothing is clicked.
    void Cancel(int pointer);
    void Scroll(Vec2 place, Vec2 by);
    void Type(std::string text);
    void Press(const KeyPress& key);

    /// One switch for all pointers; the last call counts. Presses that are under way are left and click
    /// nothing.
    void SetEnabled(bool enabled);
    bool Enabled() const { return enabled; }
    /// What lies in this node is reached also while the switch is off.
    Handle<Node> alwaysEnabled;

    /// The topmost node that a touch at this place would reach; null without one.
    Node* NodeAt(Vec2 place) const;
    /// Those that are down now.
    std::vector<Pointer> Pointers() const;

    /// Every touch, also those that reach nothing. For who shows them.
    Event<Contact> contact;

    /// The field that typed text goes to, if any. Fields set it themselves.
    Property<Handle<InputField>> focus;

    // For the stage.
    void Run();
    bool HasEvents() const { return !events.empty(); }

private:
    struct Touch {
        Pointer pointer;
        std::vector<Handle<Node>> pressed;
        std::vector<Handle<Node>> left; // those of `pressed` that the pointer isn't on
        Handle<Node> hit;
        Handle<Node> drag;
        bool mayClick = true;
    };

    bool IsEnabledIn(const Node* node) const;
    /// `NodeAt`, as far as it is enabled.
    Node* Reach(Vec2 place) const;
    void Begin(int pointer, Vec2 place);
    void Continue(int pointer, Vec2 place);
    void End(int pointer, Vec2 place);
    void TellExits(Touch& touch, const Node* now);
    void Leave(Touch& touch);
    void Drag(Touch& touch);
    void BeginDrag(Touch& touch);
    int CountTaps(Vec2 place);
    std::shared_ptr<Touch> Find(int pointer) const;
    Node* HitIn(Node& node, Vec2 inParent) const;
    template<class H>
    std::vector<Handle<Node>> TellUpwards(Node* from, void (H::*tell)(Pointer&), Pointer& pointer);

    Stage& stage;
    std::deque<std::function<void()>> events;
    std::vector<std::shared_ptr<Touch>> touches;
    Vec2 lastTap;
    double lastTapTime = -1;
    int taps = 0;
    bool enabled = true;
};

} // namespace Engine
