/*
 * Runs lessons through the real scene, session and lesson code on a simulated stage, covering the
 * order of items, the progress bar, failures, slow answers and the ways out. A test scripts the
 * backend through the queues of LessonWorld, starts the scene, then taps and advances time. It
 * judges by what is visible, by the results the backend took and by analytics. Start uses up the
 * first item, so failures queued after it hit the request that carries the first result.
 */
#include "LessonWorld.h"

#include "core/log/LogCapture.h"
#include "core/preferences/UserPreferences.h"
#include "core/util/Errors.h"
#include "lesson/ExerciseScene.h"
#include "model/content/RoleplayBotItem.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "session/state/ErrorHandler.h"
#include "session/state/LoginState.h"
#include "ui/controls/SpinningRing.h"
#include "ui/widgets/TopBarProgress.h"

using namespace Tavro;
using namespace Tavro::UI;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The exercise scene has to be loaded. The lookup passes true so that it also finds what is not
// active at the moment.
static TopBarProgress& TopBar(LessonWorld& world) {
    return *world.Get<Scenes>().Find("ExerciseScene")->GetInChildren<ExerciseScene>(true).at(0)->topBar;
}

static bool Spins(LessonWorld& world) {
    return !world.Root().GetInChildren<SpinningRing>().empty();
}

// The second after each tap covers the 0.1 s until PlainExercise hands in and the change to the
// next screen. A return to the dashboard takes longer and needs its own Advance.
static void AnswerAll(LessonWorld& world, std::initializer_list<const char*> answers) {
    for (auto* answer : answers) {
        world.Tap(answer);
        world.Advance(1);
    }
}

TEST(LessonLoop, LeadsFromItemToItemAndBack) {
    LessonWorld world;
    world.items = {world.Item("a"), world.Item("b"), world.Item("c")};
    world.Start();
    // The third answer finds no item left, so the backend sends null and the end page comes up.
    AnswerAll(world, {"right", "wrong", "right"});
    EXPECT_THAT(world.sent, ElementsAre("a Correct", "b Incorrect", "c Correct"));
    EXPECT_TRUE(world.Sees("¡Lección 1 completada!")) << world.Describe();
    world.Tap("Continuar");
    world.Advance(3);
    EXPECT_TRUE(world.Sees("the dashboard")) << world.Describe();
}

TEST(LessonLoop, TheFirstItemBeginsWithItsScene) {
    LessonWorld world;
    world.items = {world.Item("a")};
    world.Get<SceneChanger>().LoadScene(Scene::ExerciseScene);
    // Loading alone must not begin the exercise, however long the splash stays. Only the switch to
    // the scene starts the animation, which is still running after 0.1 s and over by 0.4 s.
    world.Advance(2);
    EXPECT_THAT(PlainExercise::hooks, IsEmpty());
    world.Get<SceneChanger>().SwitchScene(Scene::ExerciseScene, true);
    world.Advance(0.1f);
    EXPECT_THAT(PlainExercise::hooks, ElementsAre("animating in a"));
    world.Advance(0.3f);
    EXPECT_THAT(PlainExercise::hooks, ElementsAre("animating in a", "animated in a"));
}

TEST(LessonLoop, AScreenThatWaitsTakesNoTouches) {
    LessonWorld world;
    world.items = {world.Item("a")};
    int taps = 0;
    // The button sits under the node that holds the scenes, where a loaded but not yet shown
    // exercise scene could take its touches.
    Build(*world.Get<Scenes>().Persistent().Parent()->FindChild("Scenes"))
        .Add<ButtonText>()
        .SetData({.text = "splash", .onPointerClicked = [&] { ++taps; }});
    world.Get<SceneChanger>().LoadScene(Scene::ExerciseScene);
    world.Advance(1);
    world.Tap("splash");
    EXPECT_EQ(taps, 1);
}

TEST(LessonLoop, AnItemSkippedBeforeItWasThereDoesNotBegin) {
    LessonWorld world;
    world.items = {world.Item("a"), world.Item("b")};
    world.Get<SceneChanger>().LoadScene(Scene::ExerciseScene);
    world.Advance(1);
    world.Get<SceneChanger>().SwitchScene(Scene::ExerciseScene, true);
    world.Advance(0.1f);
    // At 0.1 s item "a" is still animating in. Its "animated in" must then stay out, as the screen
    // is already on its way off when that would be due.
    world.Get<Scenes>().Find("ExerciseScene")->GetInChildren<PlainExercise>().at(0)->SkipCorrect();
    world.Advance(1);
    EXPECT_THAT(PlainExercise::hooks, ElementsAre("animating in a", "animating in b", "animated in b"));
}

TEST(LessonLoop, UsesTwoScreensInTurn) {
    LessonWorld world;
    world.items = {world.Item("a"), world.Item("b"), world.Item("c"), world.Item("d")};
    world.Start();
    AnswerAll(world, {"right", "right", "right"});
    // Four items are shown by two screens that take turns. The argument true counts the one that
    // is hidden at the moment as well.
    EXPECT_EQ(world.Get<Scenes>().Find("ExerciseScene")->GetInChildren<PlainExercise>(true).size(), 2);
    EXPECT_TRUE(world.Sees("word d"));
}

TEST(LessonLoop, AScreenHandsInOneResult) {
    LessonWorld world;
    world.items = {world.Item("a"), world.Item("b")};
    world.Start();
    auto& screen = *world.Get<Scenes>().Find("ExerciseScene")->GetInChildren<PlainExercise>().at(0);
    // The delayed Correct, the first skip and the second skip all compete to hand in. The first to
    // arrive, Incorrect, wins and the other two are dropped.
    world.Tap("right"); // hands in 0.1 s later
    screen.SkipIncorrect();
    screen.SkipIncorrect();
    world.Advance(1);
    EXPECT_THAT(world.sent, ElementsAre("a Incorrect"));
}

TEST(LessonLoop, TheBarFollowsReviewAndContent) {
    LessonWorld world;
    // Tells the lesson in advance which item follows a correct answer, along with that item's
    // progress.
    auto follow = [&](const std::string& next) {
        return R"(,"followingItems":[{"result":"Correct","sessionItem":)" + next + "}]";
    };
    // Progress is in tenths and the review ends at 4, so "a" at 2 shows 2/4 = 0.5 of the review.
    // After it the bar starts anew for the content from 4 to 10: "b" shows 0 and "c" shows (6 - 4)
    // / 6 = 1/3.
    auto b = world.Item("b", world.Progress(4, 4));
    auto c = world.Item("c", world.Progress(6, 4) + follow(world.Item("d", world.Progress(8, 4))));
    world.items = {world.Item("a", world.Progress(2, 4) + follow(b)), b, c};
    world.Start();
    auto shows = [&](float value) {
        world.Advance(1);
        EXPECT_NEAR(TopBar(world).GetProgress(), value, 0.001f);
    };
    shows(0.5f); // of the review
    AnswerAll(world, {"right"});
    world.Tap("¡Vamos!"); // the review is done
    shows(0);
    AnswerAll(world, {"right"});
    shows(1 / 3.f);
    // Progress within an item moves the bar towards the item that follows. Item "d" would stand at
    // (8 - 4) / 6 = 2/3, so half of the way from 1/3 is 0.5. This works only because "c" announces
    // "d".
    for (auto* screen : world.Get<Scenes>().Find("ExerciseScene")->GetInChildren<PlainExercise>())
        screen->Progress(0.5f);
    shows(0.5f);
}

TEST(LessonLoop, APresentItemNeedsNoAnswer) {
    LessonWorld world;
    auto b = world.Item("b");
    world.items = {world.Item("a", R"(,"followingItems":[{"result":"Correct","sessionItem":)" + b + "}]")};
    world.Start();
    // The reply to the result takes 5 seconds, but "a" has already brought "b" along. The next
    // screen must therefore begin within two frames and not wait for the network.
    world.device.http.Next("/exercise", {.status = 200, .body = R"({"sessionItem":)" + b + "}"}, 5);
    // Drops the entries made by "a", so that only those of the next item are compared.
    PlainExercise::hooks.clear();
    world.Get<Scenes>().Find("ExerciseScene")->GetInChildren<PlainExercise>().at(0)->SkipCorrect();
    world.Advance(2 * TestStage::frameSeconds);
    EXPECT_THAT(PlainExercise::hooks, ElementsAre("animating in b"));
}

TEST(LessonLoop, TheSkipButtonOutlivesTheReview) {
    LessonWorld world;
    world.Get<BuildSettings>().isDebugMode = true; // with a skip button
    world.items = {world.Item("a", world.Progress(2, 4)), world.Item("b", world.Progress(4, 4)),
                   world.Item("c", world.Progress(6, 4))};
    world.Start();
    // Skipping "a" ends the review and puts the "¡Vamos!" page in between. The button must still
    // work on "b" afterwards.
    AnswerAll(world, {"Skip", "¡Vamos!", "Skip"});
    EXPECT_TRUE(world.Sees("word c")) << world.Describe();
}

TEST(LessonLoop, AModeIsIntroducedOnce) {
    ExerciseMode mode{
        .type = Model::ExerciseModeType::Easy,
        .makeScreen = MakeScreen<PlainExercise>,
        .intro = IntroScreenDataEntry{TutorialType::IntroListening, "lesson-music", "Title", "Text"}};
    LessonWorld world(mode);
    world.Get<BuildSettings>().isDebugMode = true; // with a skip button
    // A review end of 0 means there is no review, so "a" stands at 5/10 = 0.5. The bar stays at 0
    // while the introduction is up.
    world.items = {world.Item("a", world.Progress(5, 0)), world.Item("b")};
    world.Start();
    EXPECT_TRUE(world.Sees("Title"));
    EXPECT_EQ(TopBar(world).GetProgress(), 0);
    // While the introduction is shown this tap must do nothing; otherwise "a" would be skipped
    // before it was seen.
    world.Tap("Skip"); // off
    world.Advance(1);
    EXPECT_THAT(PlainExercise::hooks, IsEmpty());
    world.Tap("Continuar");
    world.Advance(1);
    EXPECT_TRUE(world.Sees("word a"));
    EXPECT_EQ(TopBar(world).GetProgress(), 0.5f);
    world.Tap("Skip");
    world.Advance(1);
    // Item "b" has the same mode and comes without an introduction.
    EXPECT_TRUE(world.Sees("word b")) << world.Describe();
    EXPECT_THAT(world.sent, ElementsAre("a Correct"));
}

// ---- A talk with the bot

class BotExercise : public ScreenExercise<Model::SessionItemRoleplayBot> {
    void Look(Build b) override { b.Text(Type::h1, "a talk"); }
    // The screen has no controls of its own; the tests end the talk with "Back" or SkipCorrect.
    void OnQuestion() override {}
};

// The lesson is already started when the constructor returns. What a test queues afterwards
// applies to the request that hands in the talk.
struct BotTalk : LessonWorld {
    BotTalk()
        : LessonWorld({.type = Model::ExerciseModeType::RoleplayBot, .makeScreen = MakeScreen<BotExercise>}) {
        items = {
            R"({"roleplayBot":{"id":"a","headerImage":{},"title":{"text":""},"userInstruction":{"text":""},)"
            R"("exampleConversation":[],"level":"basic","interlocutorIdentity":"","interlocutorVoiceName":"",)"
            R"("interlocutorImage":{},"words":[],"phrases":[],"errorCases":[],)"
            R"("giveUpLine":{"text":"","audio":{}}}})"};
        Start();
    }
};

TEST(LessonLoop, ATalkWithTheBotIsLeftOnPurpose) {
    BotTalk world;
    world.Tap("Back");
    world.Advance(1);
    // The first "Back" only asks. Cancelling must keep the talk, and closing has to be chosen
    // explicitly.
    world.Tap("Cancelar");
    world.Advance(1);
    EXPECT_TRUE(world.Sees("a talk"));
    world.Tap("Back");
    world.Advance(1);
    world.Tap("Cerrar la conversación");
    world.Advance(4);
    EXPECT_TRUE(world.Sees("the dashboard")) << world.Describe();
}

TEST(LessonLoop, AFailureInATalkAsksNothing) {
    BotTalk world;
    // All three attempts to hand in the talk fail, which takes the 6 seconds below. "Continuar" in
    // the error popup must then lead straight out, without the question that "Back" would ask.
    world.failures = {500, 500, 500};
    world.Get<Scenes>().Find("ExerciseScene")->GetInChildren<BotExercise>().at(0)->SkipCorrect();
    world.Advance(6);
    world.Tap("Continuar");
    world.Advance(4);
    EXPECT_TRUE(world.Sees("the dashboard")) << world.Describe();
}

// ---- Failures

struct Failure {
    const char* what;
    // The first entry is used up by Start and has to be a good one; the case is about what comes
    // after it.
    std::deque<std::string> items;
    std::deque<int> failures; ///< of the second item's request
};

TEST(LessonLoop, FailuresLeadToTheDashboardByOnePopup) {
    const char* title = "Algo salió mal";
    // Only the first case fails at the request. In the others the backend answers with 200 but the
    // item cannot be shown: LessonWorld has no screen for "speaking", "hologram" is no known mode,
    // and FaultInPlainItem refuses an "easy" item without an answer.
    Failure cases[] = {
        {"three failed requests", {LessonWorld::Item("a")}, {500, 500, 500}},
        {"an item of a mode without a screen", {LessonWorld::Item("a"), R"({"speaking":{"id":"s"}})"}, {}},
        {"an item of an unknown mode", {LessonWorld::Item("a"), R"({"hologram":{"id":"h"}})"}, {}},
        {"an item without an answer", {LessonWorld::Item("a"), R"({"easy":{"id":"e"}})"}, {}},
    };
    for (auto& c : cases) {
        SCOPED_TRACE(c.what);
        LessonWorld world;
        world.items = c.items;
        world.Start();
        // Queued after Start, or they would hit the request for the first item.
        world.failures = c.failures;
        world.Tap("right");
        world.Advance(6);
        ASSERT_TRUE(world.Sees(title)) << world.Describe();
        EXPECT_FALSE(world.Sees("the dashboard"));
        world.Tap("Continuar");
        world.Advance(4);
        EXPECT_TRUE(world.Sees("the dashboard")) << world.Describe();
        EXPECT_FALSE(world.Sees(title));
        // However many attempts failed, the learner gets one popup.
        EXPECT_EQ(world.analytics->Count("tavro_popup"), 1);
    }
}

TEST(LessonLoop, WithoutAFirstItemNothingIsPutOffAnyMore) {
    LessonWorld world;
    auto& preferences = world.Get<UserPreferences>();
    preferences.SkipSpeakingAndListeningForMinutes(60);
    preferences.SkipSpeakingForMinutes(60);
    int splashClosed = 0;
    // Takes the place of the splash, which has to close once the popup is dismissed.
    world.Get<ErrorHandler>().errorAction.Set(world.Root(), [&] { ++splashClosed; });
    world.Get<SceneChanger>().LoadScene(Scene::ExerciseScene);
    world.Advance(2);
    auto now = world.device.clock.Utc();
    // Both breaks were set for 60 minutes and only 2 seconds have passed, so it is the failure to
    // get a first item that lifted them.
    EXPECT_FALSE(preferences.ShouldSkipSpeaking(now) || preferences.ShouldSkipSpeakingAndListening(now));
    world.Tap("Continuar");
    world.Advance(1);
    EXPECT_EQ(splashClosed, 1);
}

TEST(LessonLoop, ASlowBackendLeavesAWayBack) {
    for (bool last : {false, true}) {
        SCOPED_TRACE(last ? "after the last answer" : "within the lesson");
        LessonWorld world;
        world.Get<LoginState>().SetResponse(Make(Model::LoginResponse{.user = Make(Model::User{})}));
        world.items = {world.Item("a")};
        world.Start();
        // Scripts a slow reply for the next result and then answers. An empty object carries no
        // item and so ends the lesson.
        auto answer = [&](double seconds) {
            std::string item = last ? "{}" : R"({"sessionItem":)" + world.Item("b") + "}";
            world.device.http.Next("/exercise", {.status = 200, .body = item}, seconds);
            world.Tap("right");
        };
        answer(3);
        world.Advance(0.9f);
        // The ring is not there yet when "Back" is tapped, and the lesson is not left: in the case
        // within the lesson "word b" still arrives. The ring comes up during the next half second.
        world.Tap("Back");
        EXPECT_FALSE(Spins(world));
        world.Advance(0.5f);
        EXPECT_TRUE(Spins(world)) << world.Describe();
        if (!last) {
            world.Advance(3);
            EXPECT_TRUE(world.Sees("word b") && !Spins(world)) << world.Describe();
            // This reply will not come in the time of the test, so the only way on is "Back" once
            // the ring turns.
            answer(100);
            world.Advance(1.5f);
        }
        world.Tap("Back");
        world.Advance(9);
        EXPECT_TRUE(world.Sees("the dashboard")) << world.Describe();
        // Answer() records results only for requests without a scripted reply. After the last
        // answer the 3-second reply arrives and nothing is repeated. Within the lesson the result
        // with the 100-second reply is sent once more on leaving, and that one is recorded.
        EXPECT_EQ(world.sent.size(), last ? 0 : 1) << "what got no answer is sent again";
        auto requests = world.device.http.Requests();
        EXPECT_THAT(requests.back().address, HasSubstr("/dashboard")) << "it counts the answer";
    }
}

TEST(LessonLoop, GoesOnByItselfAfterALongGapInTheNetwork) {
    LessonWorld world;
    world.items = {world.Item("a")};
    world.Start();
    // Cuts the network and keeps the working handler, so that it can be put back later.
    auto online =
        std::exchange(world.device.http.otherwise, [](auto&) { return HttpResponse{.error = "no network"}; });
    world.Tap("right");
    world.Advance(4);
    ASSERT_TRUE(world.Sees("Reintentar")) << world.Describe();
    world.Tap("Reintentar");
    world.Advance(60);
    // Item "b" has to be queued before the network returns, or the repeated request would get null
    // and end the lesson.
    world.items = {world.Item("b")};
    world.device.http.otherwise = online;
    // No tap here: the request must recover without one, and the retry notice must go away. The
    // backend takes the result once, despite the attempts made without a network.
    world.Advance(3);
    EXPECT_TRUE(world.Sees("word b") && !world.Sees("Reintentar")) << world.Describe();
    EXPECT_THAT(world.sent, ElementsAre("a Correct"));
}

TEST(LessonLoop, ALessonThatHasGoneLeadsNowhere) {
    LessonWorld world;
    world.items = {world.Item("a")};
    world.Start();
    world.Tap("Back");
    world.Advance(4);
    ASSERT_TRUE(world.Sees("the dashboard"));
    LogCapture log;
    // The callback was stored by the screen when it got its question and outlives it. Calling it
    // now must only write to the log and not load the dashboard again.
    PlainExercise::leave();
    EXPECT_THAT(log.Messages(), ElementsAre(HasSubstr("a lesson that has gone")));
}

TEST(LessonLoop, TheRingOfASlowReturnTurnsUntilTheDashboardComes) {
    for (bool slow : {false, true}) {
        LessonWorld world;
        world.items = {world.Item("a")};
        world.Start();
        world.device.http.Next("/dashboard", {.status = 200, .body = R"({"goals":[{"courses":[{}]}]})"},
                               slow ? 1.5 : 0.3);
        world.Tap("Back");
        int changes = 0;
        // Counts how often the ring appears or disappears until the dashboard shows. At 1.5 s it
        // appears once and is still turning when the dashboard comes; at 0.3 s it must not flash
        // up at all.
        for (bool before = false; !world.Sees("the dashboard"); world.Advance()) {
            if (std::exchange(before, Spins(world)) != before) ++changes;
        }
        EXPECT_EQ(changes, slow ? 1 : 0);
    }
}

TEST(LessonLoop, AFailedReturnIsTriedAgain) {
    // A 500 brings a popup with "Aceptar", a status of 0 the one with "Reintentar", as when the
    // network is gone. Both buttons lead to another attempt.
    for (int status : {500, 0}) {
        SCOPED_TRACE(status);
        LessonWorld world;
        world.items = {world.Item("a")};
        world.Start();
        world.dashboardStatus = status;
        AnswerAll(world, {"right", "Continuar"});
        world.Advance(8);
        EXPECT_FALSE(world.Sees("the dashboard"));
        // The backend recovers before the tap, so the new attempt succeeds.
        world.dashboardStatus = 200;
        world.Tap(status ? "Aceptar" : "Reintentar");
        world.Advance(4);
        EXPECT_TRUE(world.Sees("the dashboard")) << world.Describe();
    }
}

TEST(LessonLoop, WhoHasLeftHearsOfNoMoreFailures) {
    LessonWorld world;
    world.items = {
        world.Item("a", R"(,"followingItems":[{"result":"Correct","sessionItem":)" + world.Item("b") + "}]")};
    world.Start();
    // Item "b" came along with "a", so the lesson goes on while this result is pending. It fails
    // after 4 seconds, when the learner has already left, and both repetitions fail as well.
    world.device.http.Next("/exercise", {.status = 500, .body = "{}"}, 4); // the result of "a"
    world.failures = {500, 500};
    world.dashboardStatus = 500;
    AnswerAll(world, {"right", "Back"});
    world.Advance(8);
    // Both the result and the dashboard fail, but only the failure that concerns the learner now
    // may show a popup.
    EXPECT_EQ(world.analytics->Count("tavro_popup"), 1) << "the dashboard's";
}

TEST(LessonLoop, ARejectedSessionLeadsToTheSignup) {
    LessonWorld world;
    world.items = {world.Item("a")};
    world.Start();
    // A 401 means the session no longer holds, so the popup leads to the signup and not to another
    // attempt.
    world.dashboardStatus = 401;
    AnswerAll(world, {"right", "Continuar"});
    world.Advance(8);
    EXPECT_TRUE(world.Sees("Tu sesión se cerró")) << world.Describe();
    world.Tap("Continuar");
    world.Advance(1);
    EXPECT_TRUE(world.Sees("the signup")) << world.Describe();
}

// ---- Lessons of the starting-level test

TEST(LessonLoop, ALessonOfTheLevelTestLeadsBackToIt) {
    LessonWorld world;
    world.Get<Scenes>().Register("StartingLevelSceneV2",
                                 [](Node& scene) { Build(scene).Text(Type::h1, "the test"); });
    // LessonWorld sets a regular lesson, so this has to change before Start.
    world.Get<ExerciseState>().studyType = Model::StudyType::StartingLevelTest;
    world.items = {world.Item("a"), world.Item("b")};
    world.Start();
    // The level test has a skip button without debug mode, and skipping counts as an incorrect
    // answer.
    world.Tap("Skip");
    world.Advance(1);
    AnswerAll(world, {"right"});
    world.Advance(2);
    EXPECT_THAT(world.sent, ElementsAre("a Incorrect", "b Correct"));
    // After the last result the test's own pages take over: the flow fades out and then shows,
    // with no "Continuar" in between.
    EXPECT_THAT(world.Get<RecordedFlow>().calls, ElementsAre("fade out", "show"));
    EXPECT_TRUE(world.Sees("the test")) << world.Describe();
}

// ---- Many lessons

static size_t CountNodes(const Node& node) {
    // Starts at 1 for the node itself, so the sum covers the whole tree.
    size_t count = 1;
    for (Node* child : node.Children())
        count += CountNodes(*child);
    return count;
}

TEST(LessonLoop, LeavesNothingBehind) {
    LessonWorld world;
    auto play = [&] {
        // Set anew for each round; otherwise the star page could come between "Continuar" and the
        // dashboard in a later one.
        Preference<int>(world.Get<Store>(), "KeyShowRatingScreen").Set(0); // not due
        world.Get<SceneChanger>().LoadScene(Scene::ExerciseScene);
        world.items = {world.Item("a"), world.Item("b"), world.Item("c")};
        world.Advance(0.5f);
        world.Get<SceneChanger>().SwitchScene(Scene::ExerciseScene, true);
        world.Advance(1.5f);
        AnswerAll(world, {"right", "wrong", "right", "Continuar"});
        world.Advance(4);
        // Measured after the return to the dashboard, when nodes, routines and tweens of the
        // lesson should be gone.
        auto& motion = world.Get<Motion>();
        return std::tuple(CountNodes(world.Root()), motion.RoutineCount(), motion.TweenCount());
    };
    play();
    // The first round may create things that are kept for good, so the second is the measure. Five
    // more must match it exactly; a single leftover node or routine would show.
    auto second = play();
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(play(), second);
}
