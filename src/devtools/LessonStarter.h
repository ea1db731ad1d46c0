#pragma once

#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "lesson/FlowExerciseController.h"

namespace Tavro {
class ConfigState;
class ObservableRequestFactory;
class TavroClient;
class TokenRefresher;
} // namespace Tavro

namespace Tavro::UI {

/// Begins a lesson as a dashboard would, for as long as there is none: signs a learner in, opens the session
/// and shows the splash while the first item gets ready.
class LessonStarter : public Owner {
public:
    struct Choice {
        std::string email;
        std::string password;
        int lessonId = 0;
    };

    LessonStarter();
    ~LessonStarter() override;

    Routine Begin(Choice choice);

private:
    static constexpr Logger log = LogFactory::Create<LessonStarter>();

    Routine SignIn(Choice choice);
    Routine FetchDashboard();
    bool Choose(int lessonId);
    Routine OpenSession();
    void MakeUpForMissingScenes(const Choice& choice);

    Inject<TavroClient> client;
    Inject<ObservableRequestFactory> requests;
    Inject<TokenRefresher> tokenRefresher;
    Inject<AuthenticateUser> authenticateUser;
    Inject<ConfigState> configState;
    Inject<DashboardState> dashboardState;
    Inject<ExerciseState> exerciseState;
    Inject<ObservableSessionItemProvider> observableSessionItemProvider;
    Inject<SceneChanger> sceneChanger;
    Inject<Scenes> scenes;
};

} // namespace Tavro::UI
