#include "session/SceneChanger.h"

#include "core/analytics/TavroAnalytics.h"
#include "engine/scene/Scenes.h"
#include "session/AuthenticateUser.h"
#include "session/TokenRefresher.h"

namespace Tavro {

using Engine::Handle;
using Engine::Routine;
using Engine::Seconds;
using Engine::Stream;

// The new scene covers the old one by then.
static constexpr float secondsUntilUnload = 0.5f;

namespace {

/// A loaded scene that waits for its turn. It goes when the switch that it waits for does.
struct WaitingScene {
    Handle<Engine::Node> scene;
    ~WaitingScene() {
        if (scene) scene->Destroy();
    }
};

} // namespace

Routine SceneChanger::SwitchScene(Scene scene, bool preloaded, float delay) {
    if (change.Running() && next == scene) return change;
    change.Stop();
    next = scene;
    return change = ChangeScene(scene, preloaded, delay);
}

Routine SceneChanger::ChangeScene(Scene scene, bool preloaded, float delay) {
    if (scene == activeScene.Get()) co_return;
    // A second lesson's scene may have the same name by the time the first one's goes.
    auto leaving = scenes->Active().Get();
    previousScene.Set(activeScene.Get());
    if (!preloaded) co_await Load(scene);
    WaitingScene waiting{scenes->Find(Name(scene))};
    if (!waiting.scene) {
        log.Error("Invalid scene: {scene}", scene);
        co_return;
    }

    co_await Seconds(delay);
    if (!waiting.scene) {
        log.Warning("Scene {scene} was given up before it became active", scene);
        co_return;
    }
    scenes->SetActive(*std::exchange(waiting.scene, nullptr));
    where->scene.Set(scene);
    analytics->ShowScene(scene);
    log.Verbose("Scene changed {scene}", scene);
    Leave(leaving);
}

Routine SceneChanger::Leave(Handle<Engine::Node> scene) {
    co_await Seconds(secondsUntilUnload);
    if (scene) UnloadScene(*scene);
}

Stream<Handle<Engine::Node>> SceneChanger::Load(Scene scene) {
    log.Verbose("Loading scene {scene}", scene);
    auto unlessLate = [this, begun = starts](Handle<Engine::Node> loaded) {
        if (begun != starts) UnloadScene(*loaded);
        return loaded;
    };
    return scenes->Load(Name(scene)).Map(unlessLate).Recover([](std::exception_ptr error) {
        log.Error(error);
        return Stream<Handle<Engine::Node>>::Empty();
    });
}

Routine SceneChanger::LoadScene(Scene sceneToLoad) {
    co_await Load(sceneToLoad);
}

void SceneChanger::UnloadScene(Engine::Node& loaded) {
    if (loaded.name == Name(Scene::SceneChanger) || scenes->Loaded().size() == 1) return;
    log.Verbose("Unloading scene {scene}", loaded.name);
    scenes->Unload(loaded);
}

void SceneChanger::StartOver() {
    ++starts;
    change.Stop();
    for (auto* scene : scenes->Loaded())
        UnloadScene(*scene);
    ActivateBoot();
    where->scene.Renew(Scene::SceneChanger); // something may stand above the start, too
}

void SceneChanger::ActivateBoot() {
    if (auto* boot = scenes->Find(Name(Scene::SceneChanger))) scenes->SetActive(*boot);
}

std::string SceneChanger::GetActiveSceneName() const {
    return scenes->ActiveName();
}

Routine SceneChanger::AuthenticateAndLoad() {
    ActivateBoot();
    tokenRefresher->StartDaemon();
    return authenticateUser->LoadInitialScene();
}

} // namespace Tavro
