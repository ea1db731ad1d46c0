#include "session/SceneChanger.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/log/Logger.h"
#include "engine/scene/Scenes.h"
#include "session/AuthenticateUser.h"
#include "session/TokenRefresher.h"

namespace Tavro {

using Engine::Routine;
using Engine::Seconds;

static const Logger log = LogFactory::Create<SceneChanger>();
// The new scene covers the old one by then.
static constexpr float secondsUntilUnload = 0.5f;

SceneChanger::SceneChanger() = default;
SceneChanger::~SceneChanger() = default;

Routine SceneChanger::ChangeScene(Scene scene, bool preloaded, float delay) {
    if (scene == activeScene.Get()) co_return;
    // A second lesson's scene may have the same name by the time the first one's goes.
    auto leaving = scenes->Active().Get();
    previousScene.Set(activeScene.Get());
    if (!preloaded) co_await LoadScene(scene);
    if (!scenes->Find(Name(scene))) {
        log.Error("Invalid scene: {scene}", scene);
        co_return;
    }

    co_await Seconds(delay);
    auto* loaded = scenes->Find(Name(scene));
    if (!loaded) {
        log.Error("Scene {scene} was unloaded before it became active", scene);
        co_return;
    }
    scenes->SetActive(*loaded);
    interfaceState->activeScene = Name(scene);
    where->scene.Set(scene);
    analytics->ShowScene(scene);

    co_await Seconds(secondsUntilUnload);
    if (leaving) UnloadScene(*leaving);
    log.Verbose("Scene changed {scene}", scene);
}

Routine SceneChanger::LoadScene(Scene sceneToLoad) {
    log.Verbose("Loading scene {scene}", sceneToLoad);
    try {
        co_await scenes->Load(Name(sceneToLoad));
    } catch (const std::exception& error) {
        log.Error(error);
    }
}

void SceneChanger::UnloadScene(Engine::Node& loaded) {
    if (loaded.name == Name(Scene::SceneChanger) || scenes->Loaded().size() == 1) return;
    log.Verbose("Unloading scene {scene}", loaded.name);
    scenes->Unload(loaded);
}

std::string SceneChanger::GetActiveSceneName() const {
    return scenes->ActiveName();
}

Routine SceneChanger::AuthenticateAndLoad() {
    if (auto* boot = scenes->Find(Name(Scene::SceneChanger))) scenes->SetActive(*boot);
    co_await authenticateUser->LoadInitialScene();
    tokenRefresher->StartDaemon();
}

} // namespace Tavro
