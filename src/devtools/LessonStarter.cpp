#include "devtools/LessonStarter.h"

#include "client/TavroClient.h"
#include "client/items/ObservableSessionItemProvider.h"
#include "client/request/ObservableRequestFactory.h"
#include "engine/scene/Scenes.h"
#include "model/content/ExerciseExchange.h"
#include "model/record/Record.h"
#include "model/service/ClientConfig.h"
#include "model/service/Dashboard.h"
#include "model/service/SignIn.h"
#include "session/AuthenticateUser.h"
#include "session/SceneChanger.h"
#include "session/TokenRefresher.h"
#include "session/state/ConfigState.h"
#include "session/state/DashboardState.h"
#include "session/state/ExerciseState.h"

#include <stdexcept>

namespace Tavro::UI {

using Model::Ref;

LessonStarter::LessonStarter() = default;
LessonStarter::~LessonStarter() = default;

Routine LessonStarter::Begin(Choice choice) {
    MakeUpForMissingScenes(choice);
    co_await SignIn(choice);
    co_await FetchDashboard();
    if (!Choose(choice.lessonId)) throw std::runtime_error("There is no such lesson");
    co_await OpenSession();
    co_await sceneChanger->LoadScene(Scene::ExerciseScene);
    co_await First<bool>(observableSessionItemProvider->OnItemReady(), [](bool ready) { return ready; });
    sceneChanger->SwitchScene(Scene::ExerciseScene, true);
}

Routine LessonStarter::SignIn(Choice choice) {
    auto config =
        co_await requests->Create("config", client->Create().ConfigApi().GetConfigWithHttpInfoAsync());
    if (config) configState->SetResponse(*config);
    auto login = Make(Model::LoginRequest{.email = choice.email, .password = choice.password});
    auto response =
        co_await requests->Create("login", client->Create().UserApi().LoginWithHttpInfoAsync(login));
    tokenRefresher->OnNext(*response);
    authenticateUser->CheckFeatureList();
}

Routine LessonStarter::FetchDashboard() {
    auto response = co_await requests->Create(
        "dashboard",
        client->Create().DashboardApi().GetDashboardWithHttpInfoAsync(Make(Model::DashboardRequest())));
    dashboardState->SetResponse(*response);
}

bool LessonStarter::Choose(int lessonId) {
    for (auto& goal : dashboardState->Goals()) {
        for (auto& course : goal->courses) {
            for (auto& lesson : course->lessons) {
                if (lesson->lessonId != lessonId) continue;
                exerciseState->activeGoal.Set(goal);
                exerciseState->activeCourse.Set(course);
                exerciseState->activeLesson.Set(lesson);
                exerciseState->studyType = Model::StudyType::Regular;
                return true;
            }
        }
    }
    return false;
}

Routine LessonStarter::OpenSession() {
    auto ids = exerciseState->GetActiveExerciseIds();
    auto session = co_await observableSessionItemProvider->StartExercise(
        ids.goalId, ids.courseId, ids.lessonId, {}, exerciseState->studyType, true);
    if (!session || !*session) throw std::runtime_error("The lesson has nothing to study");
    exerciseState->startExerciseResponse.Set(*session);
}

/// The lesson leads back to the dashboard. Without one, the same lesson begins again there.
void LessonStarter::MakeUpForMissingScenes(const Choice& choice) {
    std::string dashboard = Name(Scene::DashboardScene);
    if (scenes->Known(dashboard)) return;
    scenes->Register(dashboard, [this, choice](Node& scene) {
        Build page = Build(scene).Plate(Plate::page);
        page.At(32, 380, 311, 52)
            .Add<ButtonText>()
            .SetData({.text = "Otra vez", .onPointerClicked = [this, choice] { Begin(choice); }});
    });
}

} // namespace Tavro::UI
