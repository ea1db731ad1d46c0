/*
 * Switches a component's hooks on and off as its own flag and its node's state change. The node
 * comes from a thread-local slot, so a component can only be constructed while a `Making` exists
 * on the same thread.
 */
#include "engine/scene/Component.h"

#include "engine/scene/Node.h"
#include "engine/scene/Stage.h"

#include <stdexcept>
#include <utility>

namespace Engine {
namespace {

thread_local Node* makingFor = nullptr;

Node& NodeInMaking() {
    if (!makingFor) throw std::logic_error("A component was made without Node::Add");
    return *makingFor;
}

} // namespace

// Guards nest: if making a component for node A adds one to node B, the slot holds B meanwhile,
// then A again.
Component::Making::Making(Node& node) : previous(std::exchange(makingFor, &node)) {}
Component::Making::~Making() {
    makingFor = previous;
}

Component::Component() : Owner(NodeInMaking().stage.motion), node(NodeInMaking()) {}

bool Component::MayRun() const {
    return enabled && node.ActiveInTree();
}

void Component::SetEnabled(bool value) {
    enabled = value;
    RefreshActive();
}

void Component::RefreshActive() {
    bool next = MayRun();
    if (next == active) return;
    // Set before the hooks run, so that a hook which calls `SetEnabled` is compared with the new
    // state.
    active = next;
    node.Changed(Node::Change::Size);
    if (active) {
        if (!hadFirstFrame) node.stage.fresh.push_back(this);
        OnEnabled();
    } else {
        StopRoutines();
        OnDisabled();
    }
}

void Component::WantFrames(bool want) {
    if (want == wantsFrames) return;
    wantsFrames = want;
    auto& updating = node.stage.updating;
    if (want)
        updating.push_back(this);
    else
        std::erase(updating, Handle<Component>(this));
}

Rect Component::DrawnBox() const {
    return node.rect.Box().Grown({64, 64});
}

void Component::Repaint() {
    node.Changed(Node::Change::Look);
}

} // namespace Engine
