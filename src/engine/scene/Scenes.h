#pragma once

#include "engine/motion/Owner.h"
#include "engine/reactive/Property.h"
#include "engine/scene/Node.h"

#include <map>

namespace Engine {

/// The scenes of the app by name. Several can be loaded at once, the same name perhaps twice; a scene is a
/// node that covers the canvas. Nodes of the persistent scene stay when others go, and are drawn above them.
class Scenes {
public:
    Scenes();

    /// Says how a scene's content is made, below the scene's own node.
    void Register(std::string name, std::function<void(Node& scene)> build);
    bool Known(std::string_view name) const { return builders.contains(name); }

    /// Makes the scene beside those that are there, at the next frame. Fails for an unknown name.
    Stream<Handle<Node>> Load(const std::string& name);
    void Unload(Node& scene);

    void SetActive(Node& scene) { active.Set(Handle<Node>(scene)); }
    const Property<Handle<Node>>& Active() const { return active; }
    /// The name of the active scene; empty without one.
    std::string ActiveName() const;

    /// The one loaded last under this name; null without one.
    Node* Find(std::string_view name) const;
    std::vector<Node*> Loaded() const { return scenes->Children(); }
    /// The scene that a node stands in; null outside of all.
    Node* Of(const Node& node) const;
    Node& Persistent() { return *persistent; }

private:
    Scheduler& scheduler;
    Node* scenes;
    Node* persistent;
    std::map<std::string, std::function<void(Node&)>, std::less<>> builders;
    Property<Handle<Node>> active;
};

} // namespace Engine
