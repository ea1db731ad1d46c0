/*
 * Logs in each learner of the sandbox and records the scene where the session ends up, or the
 * reason why it came to none. The login leads on to TryAuthenticate through its success callback,
 * and the session's requests go through a real network client to the sandbox's address. The
 * outcomes are gathered in one map and compared at the end.
 */
#include "SessionWorld.h"

#include "engine/device/DesktopDevice.h"
#include "sandbox/Sandbox.h"

namespace Tavro {
namespace {

// The true session and the sandbox, over real sockets.
TEST(JourneyTest, EveryLearnerFindsTheRightFirstScene) {
    Sandbox sandbox;
    std::map<std::string, std::string> firstScenes;
    for (auto& learner : sandbox.Learners()) {
        // A new session for each learner, so that no login or scene is carried over to the next.
        SessionWorld world;
        world.settings.isDebugMode = true; // only then an unfinished questionnaire counts
        Engine::SystemClock clock;
        Engine::CurlClient network(world.stage.scheduler, clock);
        // Has to be set, like the address below, before the login sends its first request.
        world.stage.device.http.network = &network;
        world.Get<HostResolver>().SetRestBaseUrl(sandbox.Address());

        struct Screen : Engine::Trackable {
        } screen;
        // Stays empty as long as nothing goes wrong. Otherwise it tells which step ended the
        // journey, and it is recorded in place of the scene: tomas is listed as "too old".
        std::string end;
        auto& authenticate = world.Get<AuthenticateUser>();
        authenticate.showVersionPopOver.Set(screen, [&](auto&&, bool) { end = "too old"; });
        auto request = Make(Model::LoginRequest{.email = learner.email, .password = learner.password});
        // Runs only if the login succeeds; an error from here on is noted as "failed", one of the
        // login itself as "refused".
        auto goOn = [&] { authenticate.TryAuthenticate({}, {}, {screen, [&](auto) { end = "failed"; }}); };
        authenticate.TryToLogin("login", request, {screen, goOn}, {screen, [&](auto) { end = "refused"; }});
        // The callbacks hold references to locals of this round, so their work has to be done
        // within it.
        world.stage.Advance(6);
        firstScenes[learner.key] = end.empty() ? Name(world.Get<SceneChanger>().activeScene.Get()) : end;
    }
    // Maps are equal only if their keys are too, so a learner who is added to the sandbox needs a
    // line here as well.
    EXPECT_EQ(firstScenes, (std::map<std::string, std::string>{
                               {"ana", "PersonalizedDashboardScene"},
                               {"bruno", "StartingLevelSceneV2"},
                               {"camila", "DashboardScene"},
                               {"carmen", "StartingLevelScene"},
                               {"diego", "DashboardScene"},
                               {"elena", "SignupScene"},
                               {"hugo", "StartingLevelSceneV2"},
                               {"ines", "SignupScene"},
                               {"julia", "StartingLevelSceneV2"},
                               {"lucia", "DashboardScene"},
                               {"lucia-day-17", "PersonalizedDashboardScene"},
                               {"mateo", "PersonalizedDashboardScene"},
                               {"nora", "StartingLevelSceneV2"},
                               {"pablo", "StartingLevelSceneV2"},
                               {"rosa", "DashboardScene"},
                               {"sofia", "DashboardScene"},
                               {"tester", "DashboardScene"},
                               {"tomas", "too old"},
                               {"v3-day", "PersonalizedDashboardScene"},
                               {"v3-lesson", "PersonalizedDashboardScene"},
                               {"v3-level", "PersonalizedDashboardScene"},
                               {"v3-programme", "PersonalizedDashboardScene"},
                               {"v3-week", "PersonalizedDashboardScene"},
                               {"v5-week-one", "PersonalizedDashboardScene"},
                               {"v7-day", "PersonalizedDashboardScene"},
                               {"v7-lesson", "PersonalizedDashboardScene"},
                               {"v7-quota", "PersonalizedDashboardScene"},
                               {"v7-revision", "PersonalizedDashboardScene"},
                               {"v7-week", "PersonalizedDashboardScene"},
                               {"valeria", "DashboardScene"},
                           }));
}

} // namespace
} // namespace Tavro
