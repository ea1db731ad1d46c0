/*
 * Drives the debug panel through the whole app: seven quick taps and a button bring it up, and a
 * hold of about a second opens or closes it. A sandbox answers as the backend, and the phone plays
 * the tester. The tests cover a start that fails, changes of scene and a log-out, the place of the
 * trigger, what learners see, and lessons whose scene containers are switched off. The build
 * description and stored values are set before Open, since they shape how the app starts.
 */
#include "LessonPlayer.h"

#include "devtools/panel/TavroDebugPanel.h"
#include "session/AuthenticateUser.h"
#include "ui/controls/Switch.h"
#include "ui/screens/SceneContainer.h"

namespace Tavro {
namespace {

using testing::HasSubstr;

constexpr auto stageBuild = R"({"version": "v1.0.0", "bundleIdentifier": "app.tavro.dev",
    "testAccountDomain": "test.tavro.example", "testAccountPassword": "only-for-tests"})";
constexpr auto skip = "Skip the questionnaire";

/// The panel in the whole app, as testers get to it.
struct DebugPanel : testing::Test {
    void Enable() {
        // The stage's own tap is used because Hands::Tap lets a second pass after each touch,
        // which would spread the seven taps out.
        for (int i = 0; i < 7; ++i)
            phone.TestStage::Tap("ButtonOne");
        phone.Advance();
        Shot("trigger");
        phone.Tap("Debug panel");
    }
    /// The second's hold that opens and closes it.
    void Toggle() { phone.Hold("Toggle", 1.1f); }
    void Shot(const std::string& what) {
        // Two tests take a shot called "closed"; the canvas height keeps the files apart when
        // their screens differ in height.
        phone.Shot("panel-" + what + "-" + std::to_string(int(phone.stage.CanvasSize().y)) + ".png");
    }
    size_t Panels() { return phone.Root().GetInChildren<UI::TavroDebugPanel>(true).size(); }

    Sandbox sandbox;
    LessonPlayer phone{sandbox};
};

TEST_F(DebugPanel, IsThereWhenTheStartFails) {
    phone.device.display.screen.Set(Engine::ScreenShape::Plain({750, 1334}));
    phone.Build(stageBuild);
    // Covers the attempts of one start. The tap on "Reintentar" further down then gets the
    // sandbox's usual answer and the app goes on.
    sandbox.Next("/config", {.status = 404, .times = everyAttempt});
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Reintentar")) << phone.Describe();
    Enable();
    Toggle();
    EXPECT_TRUE(phone.Sees("Tab-Settings"));
    Toggle();
    phone.Tap("Reintentar");
    EXPECT_TRUE(phone.WaitFor("Empezar"));
    phone.Advance(1);
    Shot("closed");
    // The second start must not bring a second panel.
    EXPECT_EQ(Panels(), 1u);
}

TEST_F(DebugPanel, SkipsTheQuestionnaireAndStaysWhenScenesChange) {
    phone.Build(stageBuild);
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Empezar"));
    phone.Advance(1);
    Enable();
    Shot("closed");
    Toggle();
    phone.Advance(0.3f);
    Shot("skip");
    phone.Tap(skip);
    ASSERT_TRUE(phone.AdvanceUntil([&] { return phone.ActiveScene() != Scene::SignupScene; }, 30));
    phone.Advance(1);
    // The panel itself is still open, but the shortcut is gone once the sign-up scene is left.
    EXPECT_FALSE(phone.Sees(skip));
    EXPECT_TRUE(phone.Sees("Hold here to close"));
    phone.container.Get<UI::TavroDebugPanel>()->OnClickTab(10);
    phone.Advance(0.5f);
    Shot("level-test");

    phone.container.Get<AuthenticateUser>()->LogOut();
    // Seen without another Toggle: the panel stayed open through the log-out, and the shortcut is
    // back with the sign-up scene.
    ASSERT_TRUE(phone.AdvanceUntil([&] { return phone.Sees(skip); }));
    Toggle();
    phone.Advance(1);
    EXPECT_TRUE(phone.Sees("Empezar"));
    // The one request comes from the shortcut; returning to the first screen must not sign up
    // again.
    EXPECT_EQ(sandbox.Requests("/signup").size(), 1u);
}

TEST_F(DebugPanel, ItsTriggerStandsOnTheGetStartedScreenAlone) {
    phone.Build(stageBuild);
    // With a visited question in the store the app opens inside the questionnaire, and "Back" then
    // leads to the first screen.
    phone.device.store.Set("KeyQuestionnaireMemory", R"({"visitedQuestionIds":[1]})");
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("¿Para qué quieres aprender inglés?"));
    phone.Advance(1);
    EXPECT_FALSE(phone.Sees("ButtonOne"));
    phone.Tap("Back");
    ASSERT_TRUE(phone.WaitFor("Empezar"));
    phone.Advance(1);
    EXPECT_TRUE(phone.Sees("ButtonOne"));
    phone.Tap("Ya tengo una cuenta");
    phone.Advance(1);
    EXPECT_FALSE(phone.Sees("ButtonOne"));
}

TEST_F(DebugPanel, IsNothingToLearners) {
    // The stage build is in the list too: without the seven taps, nothing of the panel may show
    // there either.
    for (auto* build : {R"({"version": "v1.0.0", "bundleIdentifier": "app.tavro"})",
                        R"({"version": "v1.0.0", "bundleIdentifier": "app.tavro.desktop"})", stageBuild}) {
        AppOnPhone learners(sandbox);
        learners.Build(build);
        learners.LogIn("lucia");
        ASSERT_TRUE(learners.WaitFor("Inglés para viajar"));
        learners.Advance(1);
        for (auto& thing : learners.Things())
            EXPECT_FALSE(thing.node->GetInParents<UI::TavroDebugPanel>()) << thing.Name();
    }
}

TEST_F(DebugPanel, ScreensWorkThatWaitedInContainersThatWereOff) {
    phone.Build(debugBuild);
    // Chosen before the start, so that the panel opens on the tab with the switch tapped below.
    phone.device.store.Set(UI::TavroDebugPanel::KeyDebugActiveTab, 2);
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Empezar"));
    phone.Advance(1);
    Toggle();
    auto containers = phone.Root().GetInChildren<UI::SceneContainer>(true);
    // The first tap must turn the containers on and the second off again. The order matters: the
    // rest of the test plays with them off.
    for (bool shown : {true, false}) {
        phone.TapAt(phone.Root().GetInChildren<UI::SwitchBasic>()[0]->node.rect.CanvasCentre());
        for (auto* container : containers)
            EXPECT_EQ(container->node.ActiveSelf(), shown);
    }
    Toggle();
    auto sofia = sandbox.LearnerNamed("sofia");
    phone.FillLogin(sofia.email, sofia.password);
    phone.TestStage::Tap("Iniciar sesión");
    phone.Tap("En la cafetería");

    // A lesson brings containers of its own.
    phone.beforeTouch = [this] {
        for (auto* container : phone.Root().GetInChildren<UI::SceneContainer>(true))
            container->node.SetActive(false);
    };
    for (auto& result : phone.PlayLesson(1, Manner::Right))
        EXPECT_THAT(result, HasSubstr(": Correct"));
}

} // namespace
} // namespace Tavro
