#pragma once

#include "engine/inject/Inject.h"
#include "engine/scene/Scenes.h"
#include "ui/Engine.h"

#include <array>

namespace Tavro::UI {

/// What stands above all scenes and stays when they change, from back to front.
enum class Layer { Flows, Popups, DebugPanel, TouchMarks };

class Layers {
public:
    Layers() {
        for (auto& layer : layers) {
            layer = scenes->Persistent().AddChild("Layer");
            layer->rect.Fill();
        }
    }
    Node& Get(Layer layer) const { return *layers[size_t(layer)]; }

private:
    Inject<Scenes> scenes;
    std::array<Handle<Node>, size_t(Layer::TouchMarks) + 1> layers;
};

} // namespace Tavro::UI
