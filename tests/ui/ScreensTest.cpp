#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "ui/controls/ButtonText.h"
#include "ui/screens/SceneTransition.h"
#include "ui/screens/SlidingScreenContainer.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::vector<std::string> events;

class ScreenSample : public Screen {
public:
    explicit ScreenSample(std::string name, bool splash = false) : name(std::move(name)), splash(splash) {}
    void OnAnimatingIn() override {
        Screen::OnAnimatingIn();
        Note("animating in");
    }
    void OnAnimatingOut() override { Note("animating out"); }
    void OnAnimatedIn() override {
        Note("in");
        if (auto next = std::exchange(onceIn, nullptr)) next();
    }
    void OnAnimatedOut() override {
        Note("out");
        if (auto next = std::exchange(onceOut, nullptr)) next();
    }
    bool IsLessonSplash() const override { return splash; }
    std::function<void()> onceIn;
    std::function<void()> onceOut;

private:
    void Note(const char* what) { events.push_back(name + " " + what); }
    std::string name;
    bool splash;
};

struct Sliding : testing::Test {
    Sliding() {
        events.clear();
        stage.Advance();
    }
    ToolkitStage stage;
    Build root{stage.Root()};
    SlidingScreenContainer& container = root.Add<SlidingScreenContainer>();
    ScreenSample& a = root.Add<ScreenSample>("a");
    ScreenSample& b = root.Add<ScreenSample>("b");

    std::vector<std::string> Take() { return std::exchange(events, {}); }
    bool Input() { return stage.stage.input.Enabled(); }
    float X(Screen& screen) { return screen.node.rect.CanvasCentre().x; }
};

TEST_F(Sliding, TellsBothScreensAndBlocksTouchesMeanwhile) {
    container.SetInitialScreen(a);
    EXPECT_THAT(Take(), IsEmpty());

    EXPECT_EQ(container.MoveToScreen(b), Handle<Screen>(a));
    EXPECT_THAT(Take(), ElementsAre("a animating out", "b animating in"));
    EXPECT_EQ(stage.container.Get<UserInterfaceState>()->activeScreenView, "ScreenSample");
    EXPECT_EQ(container.ActiveScreen(), Handle<Screen>(a));
    EXPECT_FALSE(Input());

    stage.Advance(0.15f);
    EXPECT_GT(X(b), 0);
    EXPECT_NEAR(X(b) - X(a), 375, 0.01f);
    stage.Advance(0.17f);
    EXPECT_THAT(Take(), ElementsAre("a out", "b in"));
    EXPECT_EQ(container.ActiveScreen(), Handle<Screen>(b));
    EXPECT_TRUE(Input());
    EXPECT_EQ(X(b), 0);
    EXPECT_GE(std::abs(X(a)), 375);
}

TEST_F(Sliding, AHookMayBeginTheNextMove) {
    for (auto hook : {&ScreenSample::onceIn, &ScreenSample::onceOut}) {
        auto& c = root.Add<ScreenSample>("c");
        container.SetInitialScreen(a);
        Take();
        container.MoveToScreen(b);
        (hook == &ScreenSample::onceIn ? b : a).*
            hook = [&] { EXPECT_EQ(container.MoveToScreen(c), Handle<Screen>(b)); };
        stage.Advance(0.45f);
        EXPECT_THAT(Take(), ElementsAre("a animating out", "b animating in", "a out", "b in",
                                        "b animating out", "c animating in"));
        EXPECT_GE(std::abs(X(a)), 375);
        EXPECT_NEAR(X(c) - X(b), 375, 0.01f) << "the second slide is under way";
        EXPECT_FALSE(Input());
        stage.Advance(0.3f);
        EXPECT_EQ(container.ActiveScreen(), Handle<Screen>(c));
        EXPECT_EQ(X(c), 0);
        EXPECT_GE(std::abs(X(b)), 375);
        EXPECT_TRUE(Input());
    }
}

TEST_F(Sliding, AMoveThatComesTooEarlyEndsTheOneBefore) {
    container.SetInitialScreen(a);
    container.FadeToScreen(b);
    stage.Advance(0.1f);
    auto& c = root.Add<ScreenSample>("c");
    EXPECT_EQ(container.MoveToScreen(c), Handle<Screen>(b));
    stage.Advance(0.1f);
    container.MoveToScreen(c);
    stage.Advance(0.35f);
    EXPECT_EQ(container.ActiveScreen(), Handle<Screen>(c));
    EXPECT_EQ(X(c), 0);
    EXPECT_EQ(b.SafeArea().Alpha(), 1);
    for (Screen* gone : {static_cast<Screen*>(&a), static_cast<Screen*>(&b)})
        EXPECT_GE(std::abs(X(*gone)), 375);
}

TEST_F(Sliding, BackWithNothingEmptiesTheContainer) {
    container.SetInitialScreen(a);
    container.MoveBackToScreen(nullptr);
    stage.Advance(0.35f);
    EXPECT_THAT(Take(), ElementsAre("a animating out", "a out"));
    EXPECT_FALSE(container.ActiveScreen());
    EXPECT_FALSE(container.MoveToScreen(b));
}

TEST_F(Sliding, AFadedPageCanComeBack) {
    container.SetInitialScreen(a);
    container.FadeToScreen(b);
    EXPECT_TRUE(Input());
    stage.Advance(0.45f);
    EXPECT_EQ(a.SafeArea().Alpha(), 0);
    EXPECT_GT(b.SafeArea().Alpha(), 0);
    stage.container.Get<TavroEventSystem>()->DisableInput();
    stage.Advance(0.2f);
    EXPECT_TRUE(Input()) << "the end of any transition frees the input";
    container.MoveBackToScreen(a);
    stage.Advance(0.35f);
    EXPECT_EQ(a.SafeArea().Alpha(), 1);
    EXPECT_EQ(X(a), 0);
}

TEST_F(Sliding, FadesInWithoutAnActiveScreen) {
    container.FadeToScreen(b);
    stage.Advance(0.65f);
    EXPECT_EQ(container.ActiveScreen(), Handle<Screen>(b));
    EXPECT_EQ(b.SafeArea().Alpha(), 1);
}

TEST_F(Sliding, OnlyASplashFadesOutForGood) {
    container.SetInitialScreen(a);
    container.FadeOutScreen();
    stage.Advance(0.35f);
    EXPECT_TRUE(container.ActiveScreen());

    container.SetInitialScreen(root.Add<ScreenSample>("splash", true));
    container.FadeOutScreen();
    stage.Advance(0.35f);
    EXPECT_FALSE(container.ActiveScreen());
    Take();
    EXPECT_FALSE(container.MoveToScreen(b));
    stage.Advance(0.35f);
    EXPECT_THAT(Take(), ElementsAre("b animating in", "b in"));
}

TEST_F(Sliding, AContainerThatGoesWhileItSlidesFreesTheInput) {
    container.SetInitialScreen(a);
    container.MoveToScreen(b);
    stage.Advance(0.1f);
    container.node.Destroy();
    stage.Advance();
    EXPECT_TRUE(Input());
}

TEST_F(Sliding, ScreensWaitSideBySide) {
    auto& strip = root.Add<SceneContainer>();
    container.SetSceneContainer(strip);
    container.SetInitialScreen(a);
    container.MoveToScreenSceneTransition(b);
    stage.Advance(0.2f);
    EXPECT_GT(X(a), -175) << "it only gives way";
    stage.Advance(0.15f);
    container.MoveToScreen(root.Add<ScreenSample>("c"));
    stage.Advance(0.35f);
    EXPECT_EQ(a.node.Parent(), &strip.node);
    EXPECT_EQ(b.node.rect.Position().x, 400);
}

TEST_F(Sliding, LastCallToTheInputSwitchWins) {
    auto& events = *stage.container.Get<TavroEventSystem>();
    events.DisableInput();
    events.DisableInput();
    events.EnableInput();
    EXPECT_TRUE(Input());
}

TEST_F(Sliding, WhoWasAwayFindsABlockAsLongAsTheMovementUnderIt) {
    stage.container.Get<TavroEventSystem>()->BlockFor(0.3f);
    stage.device.clock.Advance(600);
    stage.Advance(0.1f);
    EXPECT_FALSE(Input());
    stage.Advance(0.3f);
    EXPECT_TRUE(Input());
}

TEST(SceneTransition, WhatIsOutStaysOut) {
    ToolkitStage stage;
    Build root(stage.Root());
    auto& active = stage.container.Get<ActiveScene>()->scene;
    auto make = [&](Scene scene) -> SceneTransition& {
        auto& made = root.Add<SceneTransition>(scene);
        made.node.rect.Fill();
        return made;
    };
    auto& boot = make(Scene::SceneChanger);
    auto& signup = make(Scene::SignupScene);
    Build(signup.node).Pin({1, 0.5f}, {100, 52}).Add<ButtonText>().SetData({.text = "Go"});
    auto alpha = [](SceneTransition& t) { return t.node.Get<Engine::Group>()->Alpha(); };
    int slides = 0;
    Lifetime life;
    boot.callback.Subscribe(life, [&] { ++slides; });
    stage.Advance();
    EXPECT_EQ(alpha(boot), 1);
    EXPECT_EQ(alpha(signup), 0);

    active.Set(Scene::SignupScene);
    stage.Advance(0.35f);
    EXPECT_EQ(boot.node.rect.Position().x, -375);
    EXPECT_NEAR(boot.node.FindChild("Veil")->Get<Shape>()->Alpha(), 0.7f, 1e-4f);
    EXPECT_EQ(signup.node.rect.Position().x, 0);
    EXPECT_EQ(alpha(signup), 1);
    EXPECT_EQ(slides, 1);
    EXPECT_NO_THROW(stage.Tap("Go"));

    active.Set(Scene::DashboardScene);
    stage.Advance(0.1f);
    EXPECT_ANY_THROW(stage.Tap("Go"));
    EXPECT_EQ(boot.node.rect.Position().x, -375) << "not put back and slid out again";
    stage.Advance(0.25f);
    EXPECT_EQ(slides, 2);
    EXPECT_EQ(signup.node.rect.Position().x, -375);
}

} // namespace
} // namespace Tavro::UI
