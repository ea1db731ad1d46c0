#include "dashboard/BindDashboard.h"

#include "core/util/Scene.h"
#include "dashboard/classic/DashboardController.h"
#include "dashboard/classic/GoalSelectorDashboard.h"
#include "dashboard/classic/GoalSelectorItem.h"
#include "dashboard/classic/GoalSelectorTabButton.h"
#include "dashboard/classic/GoalViewDashboard.h"
#include "dashboard/personalised/PersonalizedDashboardController.h"
#include "engine/scene/Scenes.h"
#include "ui/screens/SceneTransition.h"

namespace Tavro::UI {

void BindDashboard(Container& container) {
    BindTemplate<CourseViewDashboard>(container);
    BindTemplate<GoalViewDashboard>(container);
    BindTemplate<GoalSelectorDashboard>(container);
    BindTemplate<GoalSelectorItem>(container);
    BindTemplate<GoalSelectorTabButton>(container);
}

void RegisterDashboardScenes(Scenes& scenes) {
    scenes.Register(Name(Scene::DashboardScene), [](Node& scene) {
        Node& root = Build(scene).Named("Dashboard").Box();
        root.Add<SceneTransition>(Scene::DashboardScene);
        root.Add<DashboardController>();
    });
    scenes.Register(Name(Scene::PersonalizedDashboardScene), [](Node& scene) {
        Node& root = Build(scene).Named("PersonalizedDashboard").Box();
        root.Add<SceneTransition>(Scene::PersonalizedDashboardScene);
        root.Add<PersonalizedDashboardController>();
    });
}

} // namespace Tavro::UI
