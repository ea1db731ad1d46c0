#include "dashboard/DashboardWorld.h"
#include "ui/screens/TavroEventSystem.h"

namespace Tavro::UI {
namespace {

using testing::ElementsAre;

struct LessonStart : testing::Test {
    LessonStart() {
        world.Open();
        OpenCard("En la cafetería");
    }
    void OpenCard(const char* name) {
        world.Tap(name);
        world.Advance(1.2f);
    }
    void Tap(const char* what, float wait) {
        world.Tap(what);
        world.Advance(wait);
    }
    bool Input() { return world.stage.input.Enabled(); }
    size_t Loaded() { return world.Get<Scenes>().Loaded().size(); }

    DashboardWorld world;
    const char* start = "Empezar la lección 1";
};

TEST_F(LessonStart, TwoTapsSendOneRequest) {
    Tap(start, 0.1f);
    world.stage.input.Down(0, {0, 0});
    world.stage.input.Up(0, {0, 0});
    world.Advance(1);
    EXPECT_THAT(world.started, ElementsAre(1101));
}

TEST_F(LessonStart, TheBlockEndsThoughItsCardIsGone) {
    Tap(start, 0.2f);
    world.Card(0).node.Destroy();
    EXPECT_FALSE(Input());
    world.Advance(0.4f);
    EXPECT_TRUE(Input());
}

TEST_F(LessonStart, BackAndStraightIntoAnotherCourse) {
    Tap(start, 1);
    EXPECT_TRUE(world.Sees("¡Vamos!"));
    Tap("Back", 0.5f);
    EXPECT_EQ(world.PageX(), 0);
    EXPECT_EQ(Loaded(), 1) << "the lesson's scene went with the splash";
    OpenCard("De compras");
    Tap(start, 1);
    EXPECT_TRUE(world.Sees("¡Vamos!"));
    EXPECT_THAT(world.started, ElementsAre(1101, 1301));
}

TEST_F(LessonStart, ASplashOnItsWayOutStartsNothing) {
    Tap(start, 1);
    world.Tap("Back");
    world.TapAt({100, -320}); // "¡Vamos!" is still there
    world.Advance(1);
    EXPECT_EQ(world.Get<SceneChanger>().activeScene.Get(), Scene::DashboardScene);
    Tap(start, 1);
    EXPECT_TRUE(world.Sees("¡Vamos!")) << world.Describe();
}

TEST_F(LessonStart, AFailureLeadsBackAndTheNextStartWorks) {
    for (int status : {500, 204}) {
        world.startStatus = status;
        Tap(start, 3);
        EXPECT_TRUE(world.Sees("Algo falló")) << world.Describe();
        Tap("Aceptar", 1);
        EXPECT_EQ(world.PageX(), 0);
        EXPECT_EQ(Loaded(), 1);
    }
    world.startStatus = 200;
    Tap(start, 1);
    EXPECT_TRUE(world.Sees("¡Vamos!"));
}

TEST_F(LessonStart, AnEndedSessionLeadsToTheSignup) {
    world.Get<LoginState>().SetResponse(Make(Model::LoginResponse{.token = "t"}));
    world.startStatus = 401;
    Tap(start, 3);
    EXPECT_TRUE(world.Sees("Tu sesión se cerró")) << world.Describe();
    EXPECT_FALSE(world.Get<LoginState>().IsLoggedIn());
    EXPECT_EQ(world.Get<SceneChanger>().activeScene.Get(), Scene::SignupScene);
    EXPECT_EQ(world.analytics->Count("tavro_popup_error_forced_logout"), 1);
}

TEST_F(LessonStart, ALessonWhoseFirstItemFailsLeadsBack) {
    world.failures.assign(20, 500);
    Tap(start, 1);
    ASSERT_TRUE(world.AdvanceUntil([&] { return world.Sees("Algo salió mal"); }, 60)) << world.Describe();
    Tap("Continuar", 1);
    EXPECT_EQ(world.PageX(), 0);
    EXPECT_TRUE(Input());
    EXPECT_EQ(Loaded(), 1);
}

TEST_F(LessonStart, ThereAndBackAgainAndAgain) {
    for (int lesson = 1; lesson <= 3; ++lesson) {
        Tap(("Empezar la lección " + std::to_string(lesson)).c_str(), 1);
        Tap("¡Vamos!", 1.5f);
        world.PlayLesson();
        EXPECT_TRUE(Input());
        EXPECT_TRUE(world.Card(0).CourseExpanded());
        EXPECT_FALSE(world.Sees("Toca aquí"));
        EXPECT_TRUE(world.Sees(std::to_string(lesson) + " de 4 completadas")) << world.Describe();
    }
}

} // namespace
} // namespace Tavro::UI
