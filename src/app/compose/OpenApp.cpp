/*
 * Composes, starts and shows the app, in that order.
 */
#include "app/compose/OpenApp.h"

#include "app/compose/Compose.h"
#include "core/settings/BuildSettings.h"
#include "engine/scene/Stage.h"
#include "session/SceneChanger.h"

namespace Tavro {

void OpenApp(Engine::Stage& stage, const std::string& backend) {
    Compose(stage.container);
    // Set before Start, so that whatever starts finds the new address; an empty one keeps the
    // build's.
    if (!backend.empty()) stage.container.Get<BuildSettings>()->restBaseUrl = backend;
    stage.container.Start();
    stage.container.Get<SceneChanger>()->LoadScene(Scene::SceneChanger);
}

} // namespace Tavro
