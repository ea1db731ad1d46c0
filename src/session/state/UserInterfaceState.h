#pragma once

#include "core/util/Scene.h"
#include "engine/reactive/Property.h"

#include <string>

namespace Tavro {

/// What the learner sees, for error reports.
struct UserInterfaceState {
    std::string activeScreenView; ///< the class name of the screen that came into view last
};

/// The scene with the present content, for those who move with it. Whoever switches scenes sets it.
struct ActiveScene {
    Engine::Property<Scene> scene{Scene::SceneChanger};
    /// Where the learner came from.
    Engine::Property<Scene> previous{Scene::SceneChanger};
};

} // namespace Tavro
