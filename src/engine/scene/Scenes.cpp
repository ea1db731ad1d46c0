/*
 * Keeps loaded scenes as children of one node and builds each from its registered function when
 * the scheduler gets to it. The persistent node is added after the one for scenes, so it is drawn
 * above them.
 */
#include "engine/scene/Scenes.h"

#include "engine/scene/Stage.h"

namespace Engine {

Scenes::Scenes() : scheduler(Container::Current().Get<Stage>()->scheduler) {
    Node& root = Container::Current().Get<Stage>()->Root();
    scenes = &root.AddChild("Scenes");
    scenes->rect.Fill();
    persistent = &root.AddChild("Persistent");
    persistent->rect.Fill();
}

void Scenes::Register(std::string name, std::function<void(Node& scene)> build) {
    builders.insert_or_assign(std::move(name), std::move(build));
}

Stream<Handle<Node>> Scenes::Load(const std::string& name) {
    // The name is looked up when the delay ends, not at the call, so a scene registered in between
    // is found.
    return Stream<Done>::Of({}).Delay(scheduler, 0).Map([this, name](Done) {
        auto builder = builders.find(name);
        if (builder == builders.end()) throw std::runtime_error("There is no scene \"" + name + "\"");
        Node& scene = scenes->AddChild(name);
        scene.rect.Fill();
        try {
            builder->second(scene);
        } catch (...) {
            scene.Destroy(); // half a scene would stay on the screen
            throw;
        }
        return Handle<Node>(scene);
    });
}

void Scenes::Unload(Node& scene) {
    // Compared before Destroy, which empties the handles to the scene.
    if (active.Get().Get() == &scene) active.Set(nullptr);
    scene.Destroy();
}

std::string Scenes::ActiveName() const {
    Node* scene = active.Get().Get();
    return scene ? scene->name : std::string();
}

Node* Scenes::Find(std::string_view name) const {
    for (size_t i = scenes->ChildCount(); i-- > 0;) {
        if (scenes->Child(i).name == name) return &scenes->Child(i);
    }
    return nullptr;
}

Node* Scenes::Of(const Node& node) const {
    // Climbs until the parent is the node that holds the scenes; that node itself and persistent
    // ones end at the root with null.
    for (const Node* n = &node; n->Parent(); n = n->Parent()) {
        if (n->Parent() == scenes) return const_cast<Node*>(n);
    }
    return nullptr;
}

} // namespace Engine
