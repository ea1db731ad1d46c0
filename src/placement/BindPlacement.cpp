#include "placement/BindPlacement.h"

#include "core/util/Scene.h"
#include "engine/scene/Scenes.h"
#include "lesson/ExerciseScene.h"
#include "placement/dashboard/StartingLevelDashboardController.h"
#include "placement/flow/FlowStartingLevelController.h"
#include "placement/flow/InfoFlowController.h"
#include "placement/lessons/ExerciseModeFetcherSltV4.h"
#include "placement/lessons/FlowExerciseControllerSltV4.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "ui/screens/SceneTransition.h"

namespace Tavro::UI {

void BindPlacement(Container& container) {
    container.Bind<StartingLevelTestState>().One();
    container.Bind<StartingLevelTestStateV2>().One();
    container.Bind<LevelTestState>("first").By<StartingLevelTestState>(
        [](Container& c) { return c.Get<StartingLevelTestState>(); });
    container.Bind<LevelTestState>("later").By<StartingLevelTestStateV2>(
        [](Container& c) { return c.Get<StartingLevelTestStateV2>(); });
    container.Bind<FlowStartingLevelController, LevelTestFlow>().One();
    container.Bind<InfoFlowController, InfoFlow>().One();
    container.Bind<ExerciseModeFetcherSltV4>().One();
}

void RegisterPlacementScenes(Scenes& scenes) {
    for (Scene scene : {Scene::StartingLevelScene, Scene::StartingLevelSceneV2})
        scenes.Register(Name(scene), [scene](Node& parent) {
            Node& root = Build(parent).Named("StartingLevel").Box();
            root.Add<SceneTransition>(scene);
            root.Add<StartingLevelDashboardController>();
        });
    scenes.Register(Name(Scene::ExerciseSceneSltV4), [](Node& scene) {
        BuildExerciseScene<FlowExerciseControllerSltV4>(scene, Scene::ExerciseSceneSltV4);
    });
}

} // namespace Tavro::UI
