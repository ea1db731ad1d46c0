#pragma once

#include "core/log/Logger.h"
#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "session/state/UserInterfaceState.h"

namespace Engine {
class Node;
class Scenes;
} // namespace Engine

namespace Tavro {

class AuthenticateUser;
class TavroAnalytics;
class TokenRefresher;

/// Leads from one content scene to the next. Both are there for a moment; the boot scene stays below them
/// all.
///
/// Who wants the next scene ready before the learner sees it calls `LoadScene` first and switches with
/// `preloaded`.
class SceneChanger : public Engine::Owner {
    Engine::Inject<Tavro::ActiveScene> where;

public:
    const Engine::Property<Scene>& activeScene = where->scene;
    Engine::Property<Scene>& previousScene = where->previous;

    /// Ends once the new scene is active. When it is stopped before, that scene never comes. The last switch
    /// counts: it stops the one before, unless that leads to the same scene.
    Engine::Routine SwitchScene(Scene scene, bool preloaded = false, float delay = 0);
    Engine::Routine LoadScene(Scene sceneToLoad);
    /// Never the last one, nor the boot scene.
    void UnloadScene(Engine::Node& loaded);
    /// Back to the boot scene at once. All others go, also those that are on their way.
    void StartOver();
    /// As the engine sees it: also the boot scene's.
    std::string GetActiveSceneName() const;

    /// The way from the splash screen to the first content. Ends when that is decided; the scene comes later.
    Engine::Routine AuthenticateAndLoad();

private:
    static constexpr Logger log = LogFactory::Create<SceneChanger>();

    Engine::Routine ChangeScene(Scene scene, bool preloaded, float delay);
    Engine::Stream<Engine::Handle<Engine::Node>> Load(Scene scene);
    Engine::Routine Leave(Engine::Handle<Engine::Node> scene);
    void ActivateBoot();

    Engine::Inject<Engine::Scenes> scenes;
    Engine::Inject<TavroAnalytics> analytics;
    Engine::InjectLazy<AuthenticateUser> authenticateUser;
    Engine::InjectLazy<TokenRefresher> tokenRefresher;

    Engine::Routine change; ///< the last one
    Scene next{};           ///< where it leads
    int starts = 0;         ///< of the app, so that a scene that comes late goes again
};

} // namespace Tavro
