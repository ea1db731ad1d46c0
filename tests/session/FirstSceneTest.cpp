/*
 * Tests which scene a learner comes to first after a launch or a login: the signup, a level test
 * or a dashboard. The tests prepare an account and answers in a SessionWorld, start
 * AuthenticateUser or SceneChanger and let the stage's time advance. Then they compare the active
 * scene, the requested paths or the callbacks noted in heard. Answers have to be laid out before
 * the time advances in which they are wanted.
 */
#include "SessionWorld.h"

#include "client/FeatureFlagsService.h"
#include "core/log/LogCapture.h"
#include "session/state/DashboardState.h"
#include "session/state/LevelTestState.h"

namespace Tavro {
namespace {

using namespace Model;
using testing::ElementsAre;
using testing::IsEmpty;

struct FirstSceneTest : testing::Test {
    // Notes the outcome in heard, as success or as an error with its status. Both callbacks belong
    // to screen, which lives as long as the fixture, so neither is dropped on the way.
    void Authenticate() {
        authenticate.TryAuthenticate({screen, [this] { heard.push_back("success"); }}, {},
                                     {screen, [this](std::exception_ptr error) {
                                          heard.push_back("error " + std::to_string(StatusOf(error)));
                                      }});
        world.stage.Advance(4);
    }
    static UserFeatures LevelTest(Text version) {
        return {.startingLevelTest = Make(UserFeaturesStartingLevelTest{.version = version, .on = true})};
    }
    static UserFeatures Personalised(Text version) {
        return {.personalizedDashboard =
                    Make(UserFeaturesPersonalizedDashboard{.version = version, .on = true})};
    }

    // Has to be declared before authenticate and scene, which are taken from it while the fixture
    // is built.
    SessionWorld world;
    AuthenticateUser& authenticate = world.Get<AuthenticateUser>();
    const Engine::Property<Scene>& scene = world.Get<SceneChanger>().activeScene;
    struct Screen : Engine::Trackable {
    } screen;
    std::vector<std::string> heard;
};

TEST_F(FirstSceneTest, GoesByWhatTheAccountCanDo) {
    // A level test that is on but completed no longer comes first: this account gets its
    // personalised dashboard.
    auto completedTest = Personalised("2");
    completedTest.startingLevelTest = Make(UserFeaturesStartingLevelTest{.on = true, .completed = true});
    struct Case {
        UserFeatures features;
        std::string request;
        Scene scene;
    };
    // The version picks the scene or the path. A level test without a version, or with "abc",
    // opens StartingLevelScene, while "2" and "5" open StartingLevelSceneV2. Personalised
    // dashboards share one scene, but versions 2, 3 and 6 each ask a different path.
    std::vector<Case> cases{
        {{}, "/dashboard", Scene::DashboardScene},
        {LevelTest({}), "/slt-dashboard", Scene::StartingLevelScene},
        {LevelTest("abc"), "/slt-dashboard", Scene::StartingLevelScene},
        {LevelTest("2"), "/slt-dashboard", Scene::StartingLevelSceneV2},
        {LevelTest("5"), "/slt-dashboard", Scene::StartingLevelSceneV2},
        {Personalised("2"), "/personalized-dashboard", Scene::PersonalizedDashboardScene},
        {Personalised("3"), "/personalized-dashboard-v3", Scene::PersonalizedDashboardScene},
        {Personalised("6"), "/weekone-personalized-dashboard", Scene::PersonalizedDashboardScene},
        {completedTest, "/personalized-dashboard", Scene::PersonalizedDashboardScene},
    };
    for (auto& expected : cases) {
        // Each case has a world of its own, so that no scene or request of the case before can
        // count; Paths has to hold exactly one request.
        SessionWorld fresh;
        fresh.SignIn(expected.features);
        fresh.Answer(expected.request, 200);
        fresh.Get<AuthenticateUser>().TryAuthenticate({}, {}, {});
        fresh.stage.Advance(4);
        EXPECT_THAT(fresh.Paths(), ElementsAre(expected.request));
        EXPECT_EQ(fresh.Get<SceneChanger>().activeScene.Get(), expected.scene) << expected.request;
    }
}

TEST_F(FirstSceneTest, TheLevelTestsGenerationSetsItsGatesAndState) {
    // The response of the level test goes into one of these two states by its generation: version
    // 5 fills later, version 3 fills first.
    auto& later = static_cast<HeldLevelTestState&>(world.Get<LevelTestState>("later"));
    auto& first = static_cast<HeldLevelTestState&>(world.Get<LevelTestState>("first"));
    auto gates = [&] {
        return std::vector{authenticate.IsSLTv1(), authenticate.IsSLTv4Plus(), authenticate.IsSLTv5Plus(),
                           authenticate.IsSLTv7Plus(), authenticate.IsSLTv8Plus()};
    };
    // Before a login no gate is open, not even the one for v1.
    EXPECT_THAT(gates(), ElementsAre(false, false, false, false, false));

    world.SignIn(LevelTest("5"));
    world.Answer("/slt-dashboard", 200);
    Authenticate();
    EXPECT_THAT(gates(), ElementsAre(false, true, true, false, false));
    EXPECT_TRUE(later.response);

    world.SignIn(LevelTest("3"));
    world.Answer("/slt-dashboard", 200);
    Authenticate();
    // Version 3 lies between the gates, being neither v1 nor 4 or more. The two that version 5 had
    // opened are shut again.
    EXPECT_THAT(gates(), ElementsAre(false, false, false, false, false));
    EXPECT_TRUE(first.response);
    EXPECT_FALSE(later.response); // reset
}

// While a scene listens for loadQuestionnaire, the questionnaire is shown there and the active
// scene stays. Once the listener is gone, the same call reports success and leads to SignupScene
// instead.
TEST_F(FirstSceneTest, AnUnfinishedQuestionnaireGoesOnWhereItCan) {
    world.SignIn();
    world.Preferences().questionnaireCompleted.Set(false);
    world.Get<LoginState>().ClearLoginState(); // what the account can do isn't known yet
    {
        // Its end at the closing brace takes both handlers with it, which the second half of the
        // test relies on.
        struct SignupScene : Engine::Trackable {
        } signup;
        authenticate.loadQuestionnaire.Set(signup, [&] { heard.push_back("questionnaire"); });
        authenticate.actionHideSpinner.Set(signup, [&] { heard.push_back("hide"); });
        Authenticate();
        EXPECT_THAT(heard, ElementsAre("questionnaire", "hide"));
        EXPECT_EQ(scene.Get(), Scene::SceneChanger);
    }
    heard.clear();
    Authenticate(); // the scene that would have shown it is gone
    EXPECT_THAT(heard, ElementsAre("success"));
    EXPECT_EQ(scene.Get(), Scene::SignupScene);
}

TEST_F(FirstSceneTest, EveryFailureIsHeard) {
    Authenticate();
    EXPECT_THAT(heard, ElementsAre("error 0")); // nobody is signed in

    for (auto& [features, path] : std::vector<std::pair<UserFeatures, std::string>>{
             {{}, "/dashboard"}, {LevelTest("1"), "/slt-dashboard"}, {Personalised("3"), "/personalized"}}) {
        heard.clear();
        world.SignIn(features);
        // Three failures are ready for each account, yet the exact list below allows just one
        // error to be heard.
        for (int attempt = 0; attempt < 3; attempt++)
            world.Answer(path, 500);
        Authenticate();
        EXPECT_THAT(heard, ElementsAre("error 500")) << path;
    }
    // None of the four failures above has moved the app from the scene it began in.
    EXPECT_EQ(scene.Get(), Scene::SceneChanger);
}

TEST_F(FirstSceneTest, AnAnswerWithoutADashboardIsAFailure) {
    for (const char* body : {"null", "{}"}) {
        world.stage.device.http.otherwise = [=](auto&) {
            return Engine::HttpResponse{.status = 200, .body = body};
        };
        for (auto& features :
             {UserFeatures(), LevelTest("1"), Personalised("2"), Personalised("3"), Personalised("6")}) {
            heard.clear();
            world.SignIn(features);
            Authenticate();
            // The network said 200, but a body of null or {} holds no dashboard, so the failure is
            // heard as 204.
            EXPECT_THAT(heard, ElementsAre("error 204")) << world.Paths().back() << body;
        }
    }
    EXPECT_EQ(scene.Get(), Scene::SceneChanger);
}

// It may happen while the dashboard is fetched, and while its scene waits.
TEST_F(FirstSceneTest, ALogOutEndsTheWayToTheDashboard) {
    auto& scenes = world.Get<Engine::Scenes>();
    for (float seconds : {0.5f, 2.f}) {
        world.SignIn();
        // The answer takes 1 s, so the log-out after 0.5 s falls into the fetch and the one after
        // 2 s into the wait for the scene.
        world.Answer("/dashboard", 200, world.dashboard, 1);
        authenticate.TryAuthenticate({}, {}, {});
        world.stage.Advance(seconds);
        authenticate.LogOut();
        // Long enough for the answer and the scene to come after all, if the log-out hadn't
        // stopped them.
        world.stage.Advance(6);
        EXPECT_EQ(scene.Get(), Scene::SignupScene);
        // Neither a loaded scene nor a stored response may be left over from the learner who went.
        EXPECT_FALSE(scenes.Find("DashboardScene"));
        EXPECT_FALSE(world.Get<DashboardState>().Response().Get());
    }
}

TEST_F(FirstSceneTest, ALoginEndsInADeadScreenWithoutACall) {
    auto login = Make(LoginRequest{.email = "a@b.c", .password = "password"});
    world.Answer("/login", 200, ToWire(*world.Login(3600)));
    {
        // It ends while the login is still under way, so tell is dropped with it. The login itself
        // is completed all the same.
        struct Gone : Engine::Trackable {
        } gone;
        auto tell = [this] { heard.push_back("success"); };
        authenticate.TryToLogin("login", login, {gone, tell}, {});
    }
    world.stage.Advance(1);
    EXPECT_TRUE(world.Get<LoginState>().IsLoggedIn());
    EXPECT_EQ(world.Preferences().lastKnownEmail.Get(), "mariana@example.org");
    EXPECT_THAT(heard, IsEmpty());
}

TEST_F(FirstSceneTest, ALearnerWhoseAppIsTooOldSeesTheNotice) {
    auto login = Make(LoginRequest{.email = "a@b.c", .password = "password"});
    authenticate.showVersionPopOver.Set(screen, [&](const std::string& name, bool dimmer) {
        heard.push_back(name + (dimmer ? " dimmed" : ""));
    });
    world.Answer("/login", 200, ToWire(*world.Login(3600, {.minAppVersion = "1.10.0"})));
    authenticate.TryToLogin("login", login, {screen, [&] { heard.push_back("success"); }}, {});
    world.stage.Advance(1);
    // The exact list also shows that success wasn't called: the notice takes the place of going
    // on.
    EXPECT_THAT(heard, ElementsAre("login dimmed"));
    EXPECT_TRUE(world.Preferences().questionnaireCompleted.Get());
}

// Outside debug mode an account with features counts as done even if its questionnaire is
// unfinished, as in the first case. In debug mode the account's word decides, so begun and silent
// both turn a stored true into false.
TEST_F(FirstSceneTest, WhetherTheQuestionnaireIsDoneIsTakenFromTheAccount) {
    auto done = Make(UserFeatures{.questionnaire = Make(UserFeaturesQuestionnaire{.completed = true})});
    auto begun = Make(UserFeatures{.questionnaire = Make(UserFeaturesQuestionnaire{})});
    auto silent = Make(UserFeatures{});
    struct Case {
        bool debug;
        Ref<UserFeatures> features;
        bool stored;
        bool expected;
    };
    for (auto& c : std::vector<Case>{{false, begun, false, true},
                                     {false, silent, true, true},
                                     {false, nullptr, false, false},
                                     {true, done, false, true},
                                     {true, begun, true, false},
                                     {true, silent, true, false}}) {
        world.settings.isDebugMode = c.debug;
        world.Preferences().questionnaireCompleted.Set(c.stored);
        EXPECT_EQ(authenticate.IsQuestionnaireCompleted(c.features), c.expected);
        // The result is also written back: in the fourth case a stored false becomes true.
        EXPECT_EQ(world.Preferences().questionnaireCompleted.Get(), c.expected);
    }
}

// ---- Launch

TEST_F(FirstSceneTest, ALaunchWithoutATokenLeadsToTheSignup) {
    world.Get<SceneChanger>().AuthenticateAndLoad();
    world.stage.Advance(0.2f);
    EXPECT_EQ(scene.Get(), Scene::SignupScene);
}

TEST_F(FirstSceneTest, ALaunchWithATokenWaitsForTheLogin) {
    world.Preferences().jwtToken.Set(world.Token(10));
    world.Preferences().questionnaireCompleted.Set(true);
    world.Get<SceneChanger>().AuthenticateAndLoad();
    // A stored token alone sends nothing. The launch goes on only with the SignIn below.
    world.stage.Advance(5);
    EXPECT_THAT(world.Paths(), IsEmpty());
    world.Answer("/dashboard", 200);
    world.SignIn();
    world.stage.Advance(4);
    EXPECT_EQ(scene.Get(), Scene::DashboardScene);
}

TEST_F(FirstSceneTest, ALaunchWhoseLoginNeverComesEndsInTheSignup) {
    world.Preferences().jwtToken.Set(world.Token(10));
    world.Get<SceneChanger>().AuthenticateAndLoad();
    // After 29 s the launch still waits and after 31 s it has given up, so the limit lies between
    // the two. If it is changed, these numbers have to follow.
    world.stage.Advance(29);
    EXPECT_EQ(scene.Get(), Scene::SceneChanger);
    world.stage.Advance(2);
    EXPECT_EQ(scene.Get(), Scene::SignupScene);
}

} // namespace
} // namespace Tavro
