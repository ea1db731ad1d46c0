#include "LessonPlayer.h"

#include "devtools/panel/TavroDebugPanel.h"
#include "session/AuthenticateUser.h"

namespace Tavro {
namespace {

constexpr auto stageBuild = R"({"version": "v1.0.0", "bundleIdentifier": "app.tavro.dev",
    "testAccountDomain": "test.tavro.example", "testAccountPassword": "only-for-tests"})";
constexpr auto skip = "Skip the questionnaire";

/// The panel in the whole app, as testers get to it.
struct DebugPanel : testing::Test {
    void Enable() {
        for (int i = 0; i < 7; ++i)
            phone.TapAt(buttonOne);
        phone.Tap("Debug panel");
    }
    /// The second's hold that opens and closes it.
    void Toggle() { phone.Hold("Toggle", 1.1f); }
    size_t Panels() { return phone.Root().GetInChildren<UI::TavroDebugPanel>(true).size(); }

    const Engine::Vec2 buttonOne{-120, 270};
    Sandbox sandbox;
    LessonPlayer phone{sandbox};
};

TEST_F(DebugPanel, IsThereWhenTheStartFails) {
    phone.Build(stageBuild);
    sandbox.Next("/config", {.status = 404, .times = everyAttempt});
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Reintentar")) << phone.Describe();
    Enable();
    Toggle();
    EXPECT_TRUE(phone.Sees("Tab-Settings"));
    Toggle();
    phone.Tap("Reintentar");
    EXPECT_TRUE(phone.WaitFor("Empezar"));
    EXPECT_EQ(Panels(), 1u);
}

TEST_F(DebugPanel, SkipsTheQuestionnaireAndStaysWhenScenesChange) {
    phone.Build(stageBuild);
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Empezar"));
    phone.Advance(1);
    Enable();
    Toggle();
    phone.Tap(skip);
    ASSERT_TRUE(phone.AdvanceUntil([&] { return phone.ActiveScene() != Scene::SignupScene; }, 30));
    phone.Advance(1);
    EXPECT_FALSE(phone.Sees(skip));
    EXPECT_TRUE(phone.Sees("Hold here to close"));

    phone.container.Get<AuthenticateUser>()->LogOut();
    ASSERT_TRUE(phone.AdvanceUntil([&] { return phone.Sees(skip); }));
    Toggle();
    phone.Advance(1);
    EXPECT_TRUE(phone.Sees("Empezar"));
    EXPECT_EQ(sandbox.Requests("/signup").size(), 1u);
}

TEST_F(DebugPanel, IsNothingToLearners) {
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

/// Screens that wait come back from a container that was off meanwhile.
TEST_F(DebugPanel, ScreensComeBackFromContainersThatAreOff) {
    phone.Build(debugBuild);
    auto switchOff = [this] {
        Toggle();
        phone.TestStage::Tap("Tab-Editor");
        phone.Advance(0.5f);
        for (int taps = 0; taps < 2; ++taps) { // the first one switches them on, which they are anyway
            phone.TapAt({137, 246});
            phone.Advance(0.5f);
        }
        Toggle();
    };
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Empezar"));
    phone.Advance(1);
    switchOff();
    auto lucia = sandbox.LearnerNamed("lucia");
    phone.FillLogin(lucia.email, lucia.password);
    phone.Shot("containers-off.png");
    phone.Tap("Iniciar sesión");
    ASSERT_TRUE(phone.WaitFor("Inglés para viajar"));
}

} // namespace
} // namespace Tavro
