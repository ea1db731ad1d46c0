/*
 * Starts lessons from a dashboard and follows the way through request, splash and lesson scene,
 * and back. ClassicStart taps through a whole dashboard world and sets the status of the start
 * request to see how failures end. BareStart puts a minimal dashboard into its own scene and calls
 * LessonStart directly, to reach detours, callbacks and a page that vanishes before the answer.
 * Both look at the requests sent, the loaded scenes and the active scene, since a start that is
 * broken off must leave no lesson behind.
 */
#include "dashboard/DashboardWorld.h"
#include "lesson/screens/ScreenLesson.h"
#include "ui/screens/TavroEventSystem.h"

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Begins with the dashboard open and the first course's card expanded, so a test can tap the start
// button at once.
struct ClassicStart : testing::Test {
    ClassicStart() {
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
    // Counts the dashboard's scene too: 1 means that no lesson is loaded beside it.
    size_t Loaded() { return world.Get<Scenes>().Loaded().size(); }

    DashboardWorld world;
    const char* start = "Empezar la lección 1";
};

TEST_F(ClassicStart, TwoTapsSendOneRequest) {
    Tap(start, 0.1f);
    // The second press goes straight to the input, a tenth of a second after the first, rather
    // than looking for a button by its text.
    world.stage.input.Down(0, {0, 0});
    world.stage.input.Up(0, {0, 0});
    world.Advance(1);
    EXPECT_THAT(world.started, ElementsAre(1101));
}

TEST_F(ClassicStart, TheBlockEndsThoughItsCardIsGone) {
    // Stops while the tap still blocks input, so that the card is destroyed within the block. If
    // the block's end hung on the card, input would stay off for good.
    Tap(start, 0.2f);
    world.Card(0).node.Destroy();
    EXPECT_FALSE(Input());
    world.Advance(0.4f);
    EXPECT_TRUE(Input());
}

TEST_F(ClassicStart, BackAndStraightIntoAnotherCourse) {
    Tap(start, 1);
    EXPECT_TRUE(world.Sees("¡Vamos!"));
    Tap("Back", 0.5f);
    EXPECT_EQ(world.PageX(), 0);
    EXPECT_EQ(Loaded(), 1) << "the lesson's scene went with the splash";
    OpenCard("De compras");
    Tap(start, 1);
    EXPECT_TRUE(world.Sees("¡Vamos!"));
    // One request for each course: 1101 from the first card and 1301 from the second, with no
    // repeat of the first after going back.
    EXPECT_THAT(world.started, ElementsAre(1101, 1301));
}

TEST_F(ClassicStart, ASplashOnItsWayOutStartsNothing) {
    Tap(start, 1);
    // No time passes between this tap and the next, so the second one meets a splash that is
    // already closing but still in view.
    world.Tap("Back");
    world.TapAt({100, -320}); // "¡Vamos!" is still there
    world.Advance(1);
    EXPECT_EQ(world.Get<SceneChanger>().activeScene.Get(), Scene::DashboardScene);
    Tap(start, 1);
    EXPECT_TRUE(world.Sees("¡Vamos!")) << world.Describe();
}

TEST_F(ClassicStart, AFailureLeadsBackAndTheNextStartWorks) {
    // A 204 succeeds as a request but brings no content, so it has to end in the same popup as the
    // 500. The second round also shows that the first failure left the start button usable.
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

TEST_F(ClassicStart, AnEndedSessionLeadsToTheSignup) {
    // Puts a login in place first, so that its absence at the end is the result of the 401.
    world.Get<LoginState>().SetResponse(Make(Model::LoginResponse{.token = "t"}));
    world.startStatus = 401;
    Tap(start, 3);
    EXPECT_TRUE(world.Sees("Tu sesión se cerró")) << world.Describe();
    EXPECT_FALSE(world.Get<LoginState>().IsLoggedIn());
    EXPECT_EQ(world.Get<SceneChanger>().activeScene.Get(), Scene::SignupScene);
    EXPECT_EQ(world.analytics->Count("tavro_popup_error_forced_logout"), 1);
}

TEST_F(ClassicStart, ALessonWhoseFirstItemFailsLeadsBack) {
    // Queues twenty failures, so that repeated requests don't find a success after the first few.
    // The wait below is long for the same reason.
    world.failures.assign(20, 500);
    Tap(start, 1);
    ASSERT_TRUE(world.AdvanceUntil([&] { return world.Sees("Algo salió mal"); }, 60)) << world.Describe();
    world.Advance(0.5f);
    Tap("Continuar", 1);
    EXPECT_EQ(world.PageX(), 0);
    EXPECT_TRUE(Input());
    EXPECT_EQ(Loaded(), 1);
}

TEST_F(ClassicStart, ThereAndBackAgainAndAgain) {
    for (int lesson = 1; lesson <= 3; ++lesson) {
        // The number serves as both the lesson to start and the count expected afterwards: after
        // lesson 2 the card says "2 de 4 completadas". Each round therefore needs the progress of
        // the one before.
        Tap(("Empezar la lección " + std::to_string(lesson)).c_str(), 1);
        Tap("¡Vamos!", 1.5f);
        world.PlayLesson();
        EXPECT_TRUE(Input());
        EXPECT_TRUE(world.Card(0).CourseExpanded());
        EXPECT_FALSE(world.Sees("Toca aquí"));
        EXPECT_TRUE(world.Sees(std::to_string(lesson) + " de 4 completadas")) << world.Describe();
    }
}

// ---- What a dashboard may add to the way

class BareDashboard : public DashboardControllerBase {
public:
    using DashboardControllerBase::CameFromLesson;

    // Sets the lesson and fill of the given way itself, replacing what the caller put there; the
    // other members, such as detour and beforeScene, pass through. The fill callback refers to the
    // screen created here and must not run after that screen is gone.
    void Start(LessonStart::Way way) {
        auto& screen = screens->Create(*content);
        way.lesson = {.goal = Make(Model::Goal{.id = 1}),
                      .course = Make(Model::Course{.id = 11}),
                      .lesson = Make(Model::Lesson{.lessonId = 1101})};
        way.fill = [&screen](const LessonStart::Splash& says) {
            screen.SetData({.sessionSplash = says.texts, .onClickedNext = says.onClickedNext});
        };
        lessonStart.Start(*splash, screen, std::move(way));
    }

    LessonStart lessonStart{*this};
    using DashboardControllerBase::splash;

private:
    Inject<Factory<ScreenLesson>> screens;
    void LookOfPage(Build b) override {
        Node& page = b.Inset({}).Box();
        // The presenter sits on the target and gets the inner box as its page, so the two are
        // separate nodes.
        splash = b.Target().Add<LessonSplashPresenter>(page);
    }
};

struct BareStart : testing::Test {
    BareStart() {
        // The handle is set when the scene is built. Tests can use it because the constructor
        // switches to the scene and lets a second pass.
        world.Get<Scenes>().Register("PersonalizedDashboardScene", [this](Node& scene) {
            page = Build(scene).Box().Target().Add<BareDashboard>();
        });
        Changer().SwitchScene(Scene::PersonalizedDashboardScene);
        world.Advance(1);
    }
    SceneChanger& Changer() { return world.Get<SceneChanger>(); }
    bool HasLesson() { return world.Get<Scenes>().Find("ExerciseScene") != nullptr; }

    DashboardWorld world;
    Handle<BareDashboard> page;
};

TEST_F(BareStart, ADetourTakesThePlaceOfTheLessonAndMayLeadIntoIt) {
    for (int status : {204, 200}) {
        world.startStatus = status;
        int detours = 0;
        page->Start({.detour = [&](auto& answer) {
            // The answer is empty for a 204 and present for a 200, and the detour is asked in both
            // cases.
            EXPECT_EQ(bool(answer), status == 200);
            return [&] { ++detours; };
        }});
        world.Advance(1);
        EXPECT_FALSE(world.Sees("pedir")) << "there is nothing to learn";
        EXPECT_FALSE(HasLesson());
        world.Tap("¡Vamos!");
        world.Advance(1);
        EXPECT_EQ(detours, 1);
        EXPECT_FALSE(HasLesson());
    }
    // Continues the start of the last round, whose answer was a 200. Now the lesson loads behind
    // the splash, and the next tap leads into it.
    page->lessonStart.GoOn();
    world.Advance(1);
    EXPECT_TRUE(world.Sees("pedir")) << world.Describe();
    world.Tap("¡Vamos!");
    world.Advance(1);
    EXPECT_EQ(Changer().activeScene.Get(), Scene::ExerciseScene);
}

TEST_F(BareStart, TheDashboardHearsThatTheLearnerLeaves) {
    std::vector<Scene> left;
    // Records the active scene at the moment of the call, which proves that the callback runs
    // before the switch and not just at some time. The null detour leaves the normal way in place.
    page->Start({.beforeScene = [&] { left.push_back(Changer().activeScene.Get()); },
                 .detour = [](auto&) { return nullptr; }});
    world.Advance(1);
    EXPECT_THAT(left, IsEmpty()) << "they may still go back";
    world.Tap("¡Vamos!");
    world.Advance(1);
    EXPECT_THAT(left, ElementsAre(Scene::PersonalizedDashboardScene));
}

TEST_F(BareStart, ALateAnswerFindsTheDashboardGone) {
    // Puts the splash presenter outside the page's node, so it survives when the page is
    // destroyed. The request has gone out by then, and its answer must not load a lesson.
    Node& root = Build(world.Root()).Box();
    auto& elsewhere = root.Add<LessonSplashPresenter>(Build(root).Box()); // as that of a flow
    page->splash = elsewhere;
    page->Start({});
    page->node.Destroy();
    world.Advance(1);
    EXPECT_THAT(world.started, ElementsAre(1101));
    EXPECT_FALSE(HasLesson());
}

TEST_F(BareStart, KnowsWhetherTheLearnerComesFromALesson) {
    auto& scenes = world.Get<Scenes>();
    Node* here = scenes.Of(page->node);
    scenes.Load("SignupScene").Subscribe(page->life, [](auto) {});
    world.Advance(0.1f);
    struct Case {
        Scene active, previous;
        bool fromLesson;
    };
    constexpr Scene own = Scene::PersonalizedDashboardScene;
    for (auto& [active, previous, fromLesson] :
         std::vector<Case>{{own, Scene::ExerciseScene, true},
                           {own, Scene::ExerciseSceneSltV4, true},
                           {own, Scene::SignupScene, false},
                           // The page is made before its scene becomes active.
                           {Scene::ExerciseScene, own, true},
                           {Scene::StartingLevelScene, Scene::ExerciseScene, false},
                           {Scene::SignupScene, Scene::ExerciseScene, false}}) {
        // Sets the engine's active scene and the app's own record of it separately. The sign-up
        // scene stands in for whichever scene isn't the page's own, as the engine needs a loaded
        // one.
        scenes.SetActive(active == own ? *here : *scenes.Find("SignupScene"));
        world.Get<ActiveScene>().scene.Set(active);
        Changer().previousScene.Set(previous);
        EXPECT_EQ(page->CameFromLesson(), fromLesson) << Name(active) << " after " << Name(previous);
    }
}

} // namespace
} // namespace Tavro::UI
