#pragma once

#include "session/state/UserInterfaceState.h"
#include "ui/screens/Layers.h"

namespace Tavro::UI {

/// Where popups, sheets and the spinner stand: above every scene, and there when scenes change. They go when
/// the app starts over.
class PopupCanvas {
public:
    PopupCanvas() {
        activeScene->scene.Changes(life, [this](Scene scene) {
            if (scene == Scene::SceneChanger) Clear();
        });
    }
    Node& Parent() const { return layers->Get(Layer::Popups); }
    /// At once, unheard.
    void Clear() { Parent().DestroyChildren(); }

private:
    Inject<ActiveScene> activeScene;
    Inject<Layers> layers;
    Lifetime life;
};

} // namespace Tavro::UI
