/*
 * Fills the container with the app's bindings, core first because that loads the build settings
 * and sets up the log, and then registers the scenes. It doesn't start the container: the caller
 * does, and can still change settings or preferences in between.
 */
#include "app/compose/Compose.h"

#include "app/boot/SplashScreen.h"
#include "app/compose/CoreServices.h"
#include "app/help/HelpDeskStandIn.h"
#include "client/BindClient.h"
#include "dashboard/BindDashboard.h"
#include "devtools/BindDevtools.h"
#include "engine/scene/Scenes.h"
#include "exercises/BindExercises.h"
#include "lesson/BindLesson.h"
#include "media/BindMedia.h"
#include "onboarding/BindOnboarding.h"
#include "placement/BindPlacement.h"
#include "session/BindSession.h"
#include "ui/BindToolkit.h"

namespace Tavro {

void Compose(Engine::Container& container) {
    BindCoreServices(container);
    BindClient(container);
    BindSession(container);
    UI::BindToolkit(container);
    UI::BindMedia(container);
    UI::BindLesson(container);
    UI::BindExercises(container);
    UI::BindDashboard(container);
    UI::BindOnboarding(container);
    UI::BindPlacement(container);
    UI::BindDevtools(container);
    // NOTE: stands for a service that no phone has here.
    container.Bind<HelpDesk, HelpDeskStandIn>().One<HelpDeskStandIn>();

    // Registering needs the registry itself, not a binding, so it is fetched here. OpenApp loads
    // its first scene only after this function has returned.
    auto& scenes = *container.Get<Engine::Scenes>();
    UI::RegisterBootScene(scenes);
    UI::RegisterSignupScene(scenes);
    UI::RegisterExerciseScene(scenes);
    UI::RegisterDashboardScenes(scenes);
    UI::RegisterPlacementScenes(scenes);
}

} // namespace Tavro
