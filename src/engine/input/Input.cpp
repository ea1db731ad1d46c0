/*
 * Queues what pointers and keys do and carries it out in Run, in the order of arrival. A press
 * looks for the node under it with HitIn, and from there handlers are sought upwards through the
 * parents. A Touch lives from Begin to End and remembers which nodes were pressed, which of them
 * the finger has left and which one is dragged. Handlers may destroy nodes, switch them off or
 * disable input, so nodes are held as handles and checked again between calls.
 */
#include "engine/input/Input.h"

#include "engine/device/Clock.h"
#include "engine/input/InputField.h"
#include "engine/scene/Stage.h"

#include <algorithm>

namespace Engine {
namespace {

/// All active components of a node that handle `H`. Any of them may be gone before its turn comes.
template<class H>
std::vector<std::pair<Handle<Component>, H*>> HandlersOf(const Node& node) {
    std::vector<std::pair<Handle<Component>, H*>> handlers;
    for (auto& component : node.Components()) {
        if (!component->Active()) continue;
        if (auto* handler = dynamic_cast<H*>(component.get())) handlers.emplace_back(*component, handler);
    }
    return handlers;
}

template<class H>
void TellNode(const Node& node, void (H::*tell)(Pointer&), Pointer& pointer) {
    // The list is a copy, so a handler may add or remove components; one that was switched off by
    // an earlier handler is skipped.
    for (auto& [component, handler] : HandlersOf<H>(node)) {
        if (component && component->Active()) Attempt([&] { (handler->*tell)(pointer); });
    }
}

/// From `from` upwards.
template<class H>
Node* NearestWith(Node* from) {
    while (from && HandlersOf<H>(*from).empty())
        from = from->Parent();
    return from;
}

} // namespace

// ---- What the window and tests say

void Input::Down(int pointer, Vec2 place) {
    events.push_back([=, this] {
        contact.Fire({pointer, place, true});
        Begin(pointer, place);
    });
}

void Input::Move(int pointer, Vec2 place) {
    events.push_back([=, this] {
        contact.Fire({pointer, place, true});
        Continue(pointer, place);
    });
}

void Input::Up(int pointer, Vec2 place) {
    events.push_back([=, this] {
        contact.Fire({pointer, place, false});
        End(pointer, place);
    });
}

void Input::Cancel(int pointer) {
    events.push_back([=, this] {
        auto touch = Find(pointer);
        if (!touch) return;
        // Comes before End so that the pressed nodes hear of the exit and no click follows. End
        // then gets the last known place, so it moves nothing, but still sends the release and the
        // end of a drag.
        Leave(*touch);
        Vec2 place = touch->pointer.position;
        contact.Fire({pointer, place, false});
        End(pointer, place);
    });
}

void Input::Scroll(Vec2 place, Vec2 by) {
    events.push_back([=, this] {
        // A scroll has a pointer of its own that never joins `touches`, so it neither presses nor
        // drags.
        Pointer pointer;
        pointer.position = pointer.start = place;
        pointer.scroll = by;
        TellUpwards(Reach(place), &ScrollHandler::OnScroll, pointer);
    });
}

void Input::Type(std::string text) {
    events.push_back([text = std::move(text), this] {
        if (auto* field = focus.Get().Get()) field->Type(text);
    });
}

void Input::Press(const KeyPress& key) {
    events.push_back([=, this] {
        if (auto* field = focus.Get().Get()) field->Press(key);
    });
}

void Input::Run() {
    // Those that come meanwhile wait for the next frame.
    for (size_t count = events.size(); count > 0; --count) {
        auto event = std::move(events.front());
        events.pop_front();
        Attempt(event);
    }
}

// ---- Where a touch goes

namespace {

template<class... H>
bool HandlesAny(const Component& component) {
    return (dynamic_cast<const H*>(&component) || ...);
}

bool HandlesPointers(const Component& component) {
    return HandlesAny<PressHandler, ClickHandler, DragHandler, ScrollHandler>(component);
}

} // namespace

Node* Input::HitIn(Node& node, Vec2 inParent) const {
    Transform toParent = node.rect.ToParent();
    // A node scaled to nothing has a determinant of 0 and no inverse, so no point can be carried
    // into it.
    if (!node.ActiveInTree() || toParent.a * toParent.d == toParent.b * toParent.c) return nullptr;
    Vec2 point = toParent.Inverse().Apply(inParent);

    auto& components = node.Components();
    for (auto& component : components) {
        // One refusal shuts out the node together with everything below it.
        if (component->Active() && !component->LetsTouchIn(point)) return nullptr;
    }
    // Children come before their parent and the last child first, so it wins where two overlap.
    // The node's own box isn't checked before this: a child may reach over its edge.
    for (size_t i = node.ChildCount(); i-- > 0;) {
        if (Node* hit = HitIn(node.Child(i), point)) return hit;
    }
    bool inBox = node.rect.Box().Contains(point);
    for (auto& component : components) {
        if (!component->Active()) continue;
        // A component can claim the point itself, even outside the box; one that handles pointers
        // claims the whole box. A node with neither lets the touch through to what lies behind.
        if (component->CatchesTouch(point) || (inBox && HandlesPointers(*component))) return &node;
    }
    return nullptr;
}

Node* Input::NodeAt(Vec2 place) const {
    return HitIn(stage.Root(), place);
}

bool Input::IsEnabledIn(const Node* node) const {
    // While input is disabled, only the subtree of `alwaysEnabled` still reacts, and a null node
    // counts as disabled.
    return enabled || (node && alwaysEnabled && node->IsWithin(*alwaysEnabled));
}

Node* Input::Reach(Vec2 place) const {
    Node* node = NodeAt(place);
    return IsEnabledIn(node) ? node : nullptr;
}

bool TouchArea::CatchesTouch(Vec2 point) const {
    Rect box = node.rect.Box();
    // Grows about the centre and never shrinks: a box of 20 by 60 with a minimum of 48 by 48
    // catches touches in 48 by 60.
    Vec2 size{std::max(box.width, minimum.x), std::max(box.height, minimum.y)};
    Vec2 corner = box.Centre() - size / 2;
    return Rect{corner.x, corner.y, size.x, size.y}.Contains(point);
}

// ---- Pointers

std::vector<Pointer> Input::Pointers() const {
    std::vector<Pointer> down;
    for (auto& touch : touches)
        down.push_back(touch->pointer);
    return down;
}

std::shared_ptr<Input::Touch> Input::Find(int pointer) const {
    for (auto& touch : touches) {
        if (touch->pointer.id == pointer) return touch;
    }
    return nullptr;
}

/// Tells the nearest node upwards that handles `H`, and further ones as long as handlers pass it on.
/// Returns the nodes that were told.
template<class H>
std::vector<Handle<Node>> Input::TellUpwards(Node* from, void (H::*tell)(Pointer&), Pointer& pointer) {
    std::vector<Handle<Node>> told;
    for (Handle<Node> node = NearestWith<H>(from); node;) {
        told.push_back(node);
        // A handler may destroy or move its node.
        Handle<Node> parent = node->Parent();
        // Reset for each node, so passing on must be asked for anew. After the loop it holds the
        // answer of the last node told, which BeginDrag reads.
        pointer.passedOn = false;
        TellNode(*node, tell, pointer);
        node = pointer.passedOn && parent ? NearestWith<H>(parent.Get()) : nullptr;
    }
    return told;
}

void Input::Begin(int id, Vec2 place) {
    Node* hit = Reach(place);
    // A press on empty ground still becomes a touch while input is enabled, with a null `hit`. A
    // second press with an id that is already down is ignored.
    if (!IsEnabledIn(hit) || touches.size() >= maxPointers || Find(id)) return;
    auto touch = std::make_shared<Touch>();
    // Listed before any handler runs, so handlers already find it among the pointers.
    touches.push_back(touch);
    Pointer& pointer = touch->pointer;
    pointer.id = id;
    pointer.position = pointer.start = place;
    pointer.taps = CountTaps(place);
    touch->hit = hit;

    // `hit` is read anew from its handle for each call, as the field or a press handler may have
    // destroyed the node.
    if (auto* field = focus.Get().Get()) field->Touched(touch->hit.Get());
    touch->pressed = TellUpwards(touch->hit.Get(), &PressHandler::OnPointerDown, pointer);
    touch->drag = NearestWith<DragHandler>(touch->hit.Get());
    TellUpwards(touch->drag.Get(), &DragHandler::OnMayDrag, pointer);
}

int Input::CountTaps(Vec2 place) {
    double now = stage.device.clock.Steady();
    // Compared with the tap just before, not the first: presses at 0, 0.3 and 0.6 seconds count 1,
    // 2, 3, and one at 1.2 starts again at 1.
    bool again = now - lastTapTime < 0.4 && (place - lastTap).Length() < dragThreshold;
    taps = again ? taps + 1 : 1;
    lastTap = place;
    lastTapTime = now;
    return taps;
}

void Input::Continue(int id, Vec2 place) {
    auto touch = Find(id);
    if (!touch || place == touch->pointer.position) return;
    touch->pointer.delta = place - touch->pointer.position;
    touch->pointer.position = place;
    TellExits(*touch, Reach(place));
    // The position is kept up to date even when the drag is held back because the touched node is
    // disabled.
    if (IsEnabledIn(touch->hit.Get())) Drag(*touch);
}

void Input::TellExits(Touch& touch, const Node* now) {
    // Works on a copy, since a handler may disable input and so come back here for the same touch.
    for (auto& node : std::vector(touch.pressed)) {
        if (!node) continue;
        // `left` holds the pressed nodes that the finger is off at present. Erasing tells whether
        // the node was among them: one that stays outside hears of no second exit, while one the
        // finger came back to is forgotten here and can be left again.
        bool wasOn = std::erase(touch.left, node) == 0;
        if (now && now->IsWithin(*node)) continue;
        touch.left.push_back(node);
        if (wasOn) TellNode(*node, &PressHandler::OnPointerExit, touch.pointer);
    }
}

void Input::Drag(Touch& touch) {
    Pointer& pointer = touch.pointer;
    // Measured from where the press began, so many small moves add up to a drag.
    if (!pointer.dragging && touch.drag && (pointer.position - pointer.start).Length() >= dragThreshold)
        BeginDrag(touch);
    if (!pointer.dragging || !touch.drag) return;
    pointer.dragStopped = false;
    TellNode(*touch.drag, &DragHandler::OnDrag, pointer);
    // `dragging` stays true, so the same touch can't begin another drag, and End has nobody to
    // tell.
    if (pointer.dragStopped) touch.drag = nullptr;
}

void Input::BeginDrag(Touch& touch) {
    Pointer& pointer = touch.pointer;
    pointer.dragging = true;
    pointer.dragStopped = false;
    auto told = TellUpwards(touch.drag.Get(), &DragHandler::OnBeginDrag, pointer);
    if (told.empty()) { // who might have dragged was switched off meanwhile
        pointer.dragging = false;
        touch.drag = nullptr;
        return;
    }
    // From here on the touch can't click, even if it returns to where it began.
    touch.mayClick = false;
    // Where the last one passed it on, too, nobody is dragged; the press is over all the same.
    touch.drag = pointer.passedOn || pointer.dragStopped ? nullptr : told.back();

    // A scroll area that moves under the finger lets go of the button that was pressed in it.
    for (auto& node : std::exchange(touch.pressed, {})) {
        if (!node) continue;
        // The others get their release now and drop out of `pressed`, so End doesn't send them a
        // second one.
        if (node == touch.drag)
            touch.pressed.push_back(node);
        else
            TellNode(*node, &PressHandler::OnPointerUp, pointer);
    }
}

void Input::End(int id, Vec2 place) {
    // The release may come at a new place, so exits and dragging are brought up to date first.
    Continue(id, place);
    auto touch = Find(id);
    if (!touch) return;
    // Taken off the list before the handlers run, so for them the pointer is already up; the
    // shared pointer keeps the touch alive until the end.
    std::erase(touches, touch);
    Pointer& pointer = touch->pointer;
    pointer.delta = {};

    Node* hit = Reach(place);
    TellExits(*touch, hit); // what was covered or shut off meanwhile isn't under the finger any more
    Handle<Node> clicked = NearestWith<ClickHandler>(hit);
    // Press and release must lead to the same click handler, not the same node: pressing a
    // button's icon and letting go on its label still clicks.
    bool clicks =
        touch->mayClick && clicked && clicked == Handle<Node>(NearestWith<ClickHandler>(touch->hit.Get()));

    for (auto& node : touch->pressed) {
        if (node) TellNode(*node, &PressHandler::OnPointerUp, pointer);
    }
    // The node may have switched itself off; what lies behind it wasn't clicked.
    if (clicks && clicked == Handle<Node>(NearestWith<ClickHandler>(clicked.Get())))
        TellUpwards(clicked.Get(), &ClickHandler::OnPointerClick, pointer);
    // Comes last, after release and click.
    if (pointer.dragging && touch->drag) TellNode(*touch->drag, &DragHandler::OnEndDrag, pointer);
}

void Input::SetEnabled(bool value) {
    if (value == enabled) return;
    enabled = value;
    if (enabled) return;
    // The touches stay in the list, so their release still arrives. They have lost their click for
    // good, even if input is enabled again before the finger lifts.
    for (auto& touch : std::vector(touches)) {
        if (!IsEnabledIn(touch->hit.Get())) Leave(*touch);
    }
}

void Input::Leave(Touch& touch) {
    touch.mayClick = false;
    // With no node under the finger, every pressed node that it hasn't left yet is told of an
    // exit.
    TellExits(touch, nullptr);
}

} // namespace Engine
