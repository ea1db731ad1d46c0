/*
 * Keeps the tree of nodes, where a parent's list owns its children, and passes activity,
 * destruction and drawing down through it. Changes go through `Changed`, which drops cached bounds
 * up the tree and informs the stage. Moving or destroying a node starts with `Detach`, which hands
 * out the ownership and needs the old parent still set. Destruction marks the branch dead and ends
 * its lifetimes, then leaves the objects to the stage, so that calls still running in them can
 * return.
 */
#include "engine/scene/Node.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Stage.h"

#include <algorithm>
#include <deque>

namespace Engine {

Node::Node(Stage& stage, std::string name) : stage(stage), name(std::move(name)) {}

std::vector<Node*> Node::Children() const {
    std::vector<Node*> all;
    for (auto& child : children)
        all.push_back(child.get());
    return all;
}

Node& Node::AddChild(std::string childName) {
    auto made = std::make_unique<Node>(stage, std::move(childName));
    Node& child = *made;
    child.parent = this;
    child.activeInTree = activeInTree;
    // Below a dead node a child is dead from the start, so destroying, moving or activating it
    // does nothing.
    child.dead = dead;
    children.push_back(std::move(made));
    Changed(Change::Children);
    return child;
}

void Node::SetParent(Node& newParent, Keep keep) {
    if (dead || &newParent == parent) return;
    if (newParent.IsWithin(*this)) throw std::logic_error("Node \"" + name + "\" can't stand below itself");

    Vec2 size = rect.Size();
    Transform before = rect.ToCanvas();
    newParent.children.push_back(Detach());
    parent = &newParent;
    if (keep == Keep::Place) {
        // The old canvas transform as the new parent sees it. The lengths of its two axes give the
        // scale and the first axis the angle: a = 0, b = 2 means scale 2, turned by 90 degrees.
        Transform now = newParent.rect.ToCanvas().Inverse() * before;
        rect.SetSize(size);
        rect.SetScale({std::hypot(now.a, now.b), std::hypot(now.c, now.d)});
        rect.SetRotation(std::atan2(now.b, now.a) * 180 / 3.14159265f);
        rect.SetCanvasPosition({before.tx, before.ty});
    }
    newParent.Changed(Change::Children);
    RefreshActive();
}

std::unique_ptr<Node> Node::Detach() {
    auto& siblings = parent->children;
    auto here = std::find_if(siblings.begin(), siblings.end(), [this](auto& n) { return n.get() == this; });
    auto self = std::move(*here);
    siblings.erase(here);
    // The cached reach is measured from the old parent's box, so it can't go along to another one.
    reach.reset();
    parent->Changed(Change::Children);
    return self;
}

size_t Node::SiblingIndex() const {
    size_t index = 0;
    while (parent && index < parent->children.size() && parent->children[index].get() != this)
        ++index;
    return index;
}

void Node::SetSiblingIndex(size_t index) {
    if (dead || !parent) return;
    Node& within = *parent;
    // The index counts places without this node: in A, B, C, moving A to 1 gives B, A, C. One that
    // is too large means the end.
    auto self = Detach();
    auto& siblings = within.children;
    siblings.insert(siblings.begin() + std::min(index, siblings.size()), std::move(self));
}

// Searches level by level, so a direct child wins over a deeper node of the same name, even one in
// an earlier branch. The node itself is no candidate.
Node* Node::FindChild(std::string_view wanted) const {
    std::deque<const Node*> level{this};
    while (!level.empty()) {
        for (auto& child : level.front()->children) {
            if (child->name == wanted) return child.get();
            level.push_back(child.get());
        }
        level.pop_front();
    }
    return nullptr;
}

bool Node::IsWithin(const Node& other) const {
    const Node* node = this;
    while (node && node != &other)
        node = node->parent;
    return node != nullptr;
}

std::vector<Handle<Component>> Node::ComponentHandles() const {
    std::vector<Handle<Component>> handles;
    for (auto& component : components)
        handles.emplace_back(component.get());
    return handles;
}

// ---- Activity

void Node::SetActive(bool active) {
    if (dead || active == activeSelf) return;
    activeSelf = active;
    RefreshActive();
    // An inactive child is left out of its parent's reach, so the parent's cache has to go when
    // this changes.
    if (parent) parent->Changed(Change::Children);
}

void Node::RefreshActive() {
    bool next = activeSelf && (!parent || parent->activeInTree) && !dead;
    if (next == activeInTree) return;
    activeInTree = next;
    layout = {}; // nobody kept it up to date meanwhile
    // Hooks may change the tree or this very state; handles and the comparison above keep this sound.
    for (auto& component : ComponentHandles()) {
        if (component) Attempt([&] { component->RefreshActive(); });
    }
    // These are plain pointers, so each is looked up by address among the present children before
    // it is used. If a hook has flipped the state, the nested call has already dealt with the
    // children, and this one stops.
    for (auto* child : Children()) {
        if (activeInTree != next) return;
        if (std::any_of(children.begin(), children.end(), [&](auto& c) { return c.get() == child; }))
            child->RefreshActive();
    }
}

void Node::Destroy() {
    if (dead) return;
    if (!parent) throw std::logic_error("The stage's root can't be destroyed");
    auto self = Detach();
    Die();
    stage.deadNodes.push_back(std::move(self));
}

void Node::Die() {
    dead = true;
    // Children aren't marked dead yet, because `SetParent` ignores dead nodes and a hook could no
    // longer rescue one.
    RefreshActive(); // whose hooks may still take something out
    MarkDead();
    EndLives();
}

void Node::MarkDead() {
    dead = true;
    for (auto& child : children)
        child->MarkDead();
}

// Both by places, since what is told here may still add something.

void Node::EndLives() {
    for (size_t i = 0; i < children.size(); ++i)
        children[i]->EndLives();
    for (size_t i = 0; i < components.size(); ++i) {
        Component& component = *components[i];
        component.life.End();
        // Handles turn empty here, although the object itself stays in memory until the stage lets
        // go of it.
        component.Expire();
    }
    Expire();
}

void Node::TellDestroyed() {
    for (size_t i = 0; i < children.size(); ++i)
        children[i]->TellDestroyed();
    for (size_t i = 0; i < components.size(); ++i)
        Attempt([&] { components[i]->OnDestroyed(); });
}

void Node::DestroyChildren() {
    // Goes over a copy of the list, since `Destroy` takes the child out of `children`.
    for (auto* child : Children())
        child->Destroy();
}

// ---- Components

Container& Node::MakingContainer() const {
    return stage.container;
}

void Node::Attach(std::unique_ptr<Component> made) {
    // `OnCreated` may destroy the node; the handle then is empty and the component isn't
    // activated. If the hook throws, the component stays in the list, not yet active.
    Handle<Component> component = made.get();
    components.push_back(std::move(made));
    component->OnCreated();
    if (component) component->RefreshActive();
}

Node& Node::CloneLook(Node& into) const {
    Node& copy = into.AddChild(name);
    copy.rect.CopyFrom(rect);
    for (auto& component : components) {
        if (component->Enabled()) component->CopyLook(copy);
    }
    for (auto& child : children) {
        if (child->activeSelf) child->CloneLook(copy);
    }
    return copy;
}

// ---- For the stage

void Node::Changed(Change change) {
    if (change != Change::Look) ForgetReach();
    // An inactive node reports only changes of its children; its cached reach is dropped all the
    // same.
    if (activeInTree || change == Change::Children) stage.NodeChanged(*this, change);
}

void Node::RebuildLayout() {
    stage.layouter.Run(*this);
}

const Rect& Node::Reach() const {
    if (reach) return *reach;
    Rect box = rect.Box();
    Rect all;
    // Empty boxes are left out, since one at 0, 0 would stretch the union to the origin.
    auto add = [&all](const Rect& more) { all = all.Empty() ? more : more.Empty() ? all : all.Unite(more); };
    for (auto& component : components) {
        if (component->active) add(component->DrawnBox());
    }
    for (auto& child : children) {
        if (!child->activeInTree) continue;
        Rect below = child->Reach();
        add({below.x + box.x, below.y + box.y, below.width, below.height});
    }
    Rect inParent = rect.ToParent().BoundsOf(all);
    Rect parentBox = parent ? parent->rect.Box() : Rect{};
    // Stored from the corner of the parent's box, which the parent adds again: with that corner at
    // -50, bounds at -40 are kept as 10 and read back as -40.
    reach = Rect{inParent.x - parentBox.x, inParent.y - parentBox.y, inParent.width, inParent.height};
    return *reach;
}

void Node::ForgetReach() {
    // May stop at the first node without a cache: computing a reach also fills those of the active
    // children, so an active node without one has no cached ancestor.
    for (Node* node = this; node && node->reach; node = node->parent)
        node->reach.reset();
}

void Node::Draw(Painter& painter) const {
    if (!activeInTree) return;
    size_t outside = painter.Depth();
    painter.PushTransform(rect.ToParent());
    for (auto& component : components) {
        if (component->active) component->PushAround(painter);
    }
    size_t inside = painter.Depth();
    for (auto& component : components) {
        // A failed `Draw` may leave pushes behind. They are dropped down to this depth, which
        // keeps the transform and the masks for what follows.
        if (component->active && !Attempt([&] { component->Draw(painter); })) painter.PopTo(inside);
    }
    // Moved to the corner of this node's box, as the children's reaches are measured from there.
    Rect seen = painter.Visible();
    Rect box = rect.Box();
    seen.x -= box.x;
    seen.y -= box.y;
    for (auto& child : children) {
        if (child->activeInTree && !child->Reach().Intersect(seen).Empty()) child->Draw(painter);
    }
    painter.PopTo(outside);
}

} // namespace Engine
