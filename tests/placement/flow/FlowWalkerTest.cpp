/*
 * Walks through the question pages of the starting-level test by tapping their buttons, and checks
 * where each answer leads and how the layer that holds the pages comes, goes and takes touches. A
 * FlowWorld is given a version and its pages; Enter() comes first, then Begin() opens the flow at
 * a page. Tests read the outcome from told, which lists what the flow reported, and from State(),
 * whose viewId is -1 once the flow is over. The step starts at 1 unless a test changes answer,
 * which it does before Enter().
 */
#include "model/content/ItemResults.h"
#include "placement/flow/FlowWorld.h"

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using enum Model::StartingLevelScreenType;

Vec2 PlaceOf(FlowWorld& world, std::string_view text) {
    for (auto& thing : world.Things())
        if (thing.text == text) return thing.box.Centre();
    throw std::runtime_error("Not to be seen:\n" + world.Describe());
}

TEST(FlowWalker, ShowsProgressOnTheQuestionnairesPages) {
    auto last = Page(18, InfoPrimary, 0);
    last->options = {};
    FlowWorld world(8, {Page(14, InfoPrimary, 15), Page(15, InfoOption, 16), Page(16, InfoOption, 17),
                        Page(17, InfoOption, 18), last});
    world.Enter();
    world.Begin(14);
    world.Advance(1);
    struct Case {
        const char* next;
        bool hasBar;
        float progress;
    };
    // The bar spans the three InfoOption pages and shows how many of them lie behind: none on 15,
    // where it is hidden, 1/3 on 16 and 2/3 on 17. Page 18 is of another type and has no bar.
    for (auto [next, hasBar, progress] :
         {Case{"to 15", false, 0}, {"to 16", true, 1 / 3.f}, {"to 17", true, 2 / 3.f}, {"to 18", false, 0}}) {
        world.Tap(next);
        world.Advance(1);
        EXPECT_EQ(world.Bar().IsProgressBarVisible(), hasBar) << next;
        EXPECT_TRUE(world.Bar().IsBackButtonVisible()) << next;
        if (hasBar) {
            EXPECT_NEAR(world.Bar().GetProgress(), progress, 0.01) << next;
        }
    }
}

TEST(FlowWalker, LeadsToWhatTheAnswerMeans) {
    struct Case {
        int version;
        const char* action;
        int followUp;
        std::vector<std::string> told;
        int step;
    };
    // No page here has the number 500, 100 or 99, so these answers end the flow just as 0 does.
    // What differs is whether the step goes from 1 to 2: in version 8 with 0 or one of the first
    // two actions, in version 1 with 100 but not with 99.
    for (auto& [version, action, followUp, told, step] : std::vector<Case>{
             {8, nullptr, 0, {"back"}, 2},
             {8, "IncreaseStep", 500, {"back"}, 2},
             {8, "fromSltToPd", 500, {"back"}, 2},
             {8, nullptr, 500, {"back"}, 1},
             {8, "toLongTest", 500, {"back"}, 1}, // only while speaking, in a lesson's scene
             {1, nullptr, 100, {"back"}, 2},
             {1, nullptr, 99, {"back"}, 1},
         }) {
        FlowWorld world(version, {Page(20, InfoPrimary, followUp, action)});
        world.Enter();
        world.Begin(20);
        world.Advance(1);
        world.Tap("to " + std::to_string(followUp));
        std::string name = std::to_string(version) + " " + (action ? action : "") + std::to_string(followUp);
        EXPECT_EQ(world.told, told) << name;
        EXPECT_EQ(world.State().State()->step, step) << name;
    }
}

TEST(FlowWalker, GoesOnToTheNextSpeakingLesson) {
    FlowWorld world(8, {Page(20, InfoPrimary, 500, "toShortTest")});
    world.answer->startingLevelState->step = int(Model::SkillArea::Speaking);
    world.Enter();
    // The lesson's scene has to be the active one before the answer is tapped; the flow then asks
    // for the next lesson instead of reporting back.
    world.Get<ActiveScene>().scene.Set(Scene::ExerciseSceneSltV4);
    world.Begin(20);
    world.Advance(1);
    world.Tap("to 500");
    EXPECT_THAT(world.told, ElementsAre("show next lesson"));
}

TEST(FlowWalker, TellsTheTestHowWritingWas) {
    for (auto [answer, level] : {std::pair{"Bien", "Basic"}, std::pair{"Difícil", "Elementary"}}) {
        // Both options lead to 500 and differ in their special action. The result added further
        // down is the same empty one in both rounds, so a different level can only come from the
        // answer.
        auto question = Page(84, InfoOption, 500, "nlpWasOkDifficult");
        question->options[0]->description = "Bien";
        question->options.Add(Make(Model::StartingLevelOption{.id = 2,
                                                              .description = "Difícil",
                                                              .followUpQuestion = 500,
                                                              .specialAction = "nlpWasTooDifficult"}));
        FlowWorld world(8, {question});
        world.answer->startingLevelState->step = int(Model::SkillArea::Writing);
        world.Enter();
        world.Begin(84);
        world.Advance(1);
        world.Tap(answer);
        EXPECT_THAT(world.told, ElementsAre("back"));

        auto& test = world.Get<StartingLevelTestStateV2>();
        test.AddResult(Make(Model::SessionItemResult()), 0);
        test.FinishLesson();
        EXPECT_EQ(test.GetLevel(Model::SkillArea::Writing), level);
    }
}

TEST(FlowWalker, FetchesTheNextLessonWhileTheLearnerReads) {
    FlowWorld world(8, {Page(41, LevelQuestion, 42), Page(42, InfoPrimary, 0)});
    world.Enter();
    world.Begin(41);
    world.Advance(1);
    world.Tap("to 42");
    // Told while page 42 is on show and its own button is still untouched.
    EXPECT_THAT(world.told, ElementsAre("next lesson"));
}

TEST(FlowWalker, TellsOnceThatTheLevelWasFoundEarly) {
    FlowWorld world(2, {Page(20, LevelQuestion, 21), Page(21, LevelQuestion, 22), Page(22, InfoPrimary, 0),
                        Page(30, InfoPrimary, 21)});
    world.answer->startingLevelDashboard->levelFoundEarlyFlowId = 30;
    world.answer->startingLevelState->levelFound = true;
    world.Enter();
    world.Begin(20);
    // Page 20 leads to 21, but the level has been found, so page 30 comes in between. Its button
    // leads to 21, and from there the way goes on to 22 without a second visit to 30.
    for (auto* button : {"to 21", "to 21", "to 22"}) { // of the pages 20, 30 and 21
        world.Advance(1);
        world.Tap(button);
    }
    world.Advance(1);
    EXPECT_TRUE(world.Sees("Page 22"));
}

/// Two fingers, or a double tap: while the next page comes, and when nobody takes the flow away at once.
TEST(FlowWalker, TakesOneAnswerForEachPage) {
    auto withPicture = [](auto page) {
        page->image = Make(Model::Image{.url = "https://content/a.png"});
        return page;
    };
    FlowWorld world(8, {withPicture(Page(20, ImagePrimary, 21)), withPicture(Page(21, ImagePrimary, 22)),
                        Page(22, InfoPrimary, 23), Page(23, InfoPrimary, 0)});
    world.Enter();
    world.Begin(20);
    for (int next : {21, 22, 23, 0}) {
        world.Advance(1);
        std::string button = "to " + std::to_string(next);
        // Looked up once, because the second tap has to land on the same spot, whatever is there
        // by then. If it counted, the first tap on page 20 would lead to 21 and the second
        // straight on to 22.
        Vec2 place = PlaceOf(world, button);
        world.TapAt(place);
        world.Advance(0.1f);
        world.TapAt(place);
        EXPECT_EQ(world.State().State()->viewId, next == 0 ? -1 : next);
    }
    EXPECT_THAT(world.told, ElementsAre("back"));
    // The last page was tapped twice as well, yet the step rose only once, from 1 to 2.
    EXPECT_EQ(world.State().State()->step, 2);
}

/// Its answer counts before it leads on.
TEST(FlowWalker, CountsALevelQuestionOnce) {
    FlowWorld world(2, {Page(20, LevelQuestion, 100)});
    world.Enter();
    world.Begin(20);
    world.Advance(1);
    Vec2 place = PlaceOf(world, "to 100");
    world.TapAt(place);
    // No time passes between the taps, so the second comes before the flow could have moved on
    // visibly.
    world.TapAt(place);
    EXPECT_EQ(world.State().State()->answers.size(), 1u);
}

// ---- The layer

TEST(FlowLayer, CantBeTouchedWhileItSlidesNorWhatIsBelow) {
    FlowWorld world(8, {Page(20, InfoPrimary, 0)});
    world.Enter();
    Vec2 button = PlaceOf(world, "below");
    // Taps on both sides as well, since a sliding page may carry its button there. The place is
    // captured by reference: first it is that of the button below the flow, later that of the
    // page's own.
    auto touchEverywhere = [&] {
        for (float x : {-100.f, 0.f, 100.f})
            world.TapAt(button + Vec2{x, 0});
    };
    world.Begin(20);
    touchEverywhere();
    world.Advance(1);
    EXPECT_TRUE(world.Sees("Page 20"));
    button = PlaceOf(world, "to 0");
    world.Flow().AnimateOut();
    touchEverywhere();
    EXPECT_THAT(world.told, IsEmpty());
    EXPECT_EQ(world.tapsBelow, 0);

    world.Advance(1);
    EXPECT_FALSE(world.IsOpen());
    world.Tap("below");
    EXPECT_EQ(world.tapsBelow, 1);
}

TEST(FlowLayer, ANewFlowStaysWhenTheLastOneWasStillOnItsWayOut) {
    FlowWorld world(8, {Page(20, InfoPrimary, 0), Page(30, InfoPrimary, 0)});
    world.Enter();
    world.Begin(20);
    world.Advance(1);
    world.Flow().AnimateOut();
    world.Advance(0.1f);
    // The first flow is 0.1 seconds into its way out. Its end falls within the two seconds that
    // follow and must not take the new flow with it.
    world.Begin(30);
    world.Advance(2);
    EXPECT_TRUE(world.Sees("Page 30"));
    EXPECT_FALSE(world.Sees("Page 20"));
    world.Tap("to 0");
    EXPECT_THAT(world.told, ElementsAre("back"));
}

/// A page that would move on by itself doesn't, once the learner has gone back.
TEST(FlowWalker, IsOverWithTheBackButton) {
    auto radial = Page(20, Radial, 0);
    radial->hiddenContinuation = {{Make(Model::StartingLevelOption{.id = 1, .followUpQuestion = 21})}};
    FlowWorld world(8, {radial, Page(21, InfoPrimary, 0)});
    world.Enter();
    world.Begin(20);
    world.Advance(2.65f);
    world.Tap("Back");
    // The test itself does what follows the back button: no page is current any more, and the
    // layer leaves. Three more seconds give page 20 time for its own move to 21, which would show
    // in viewId.
    world.State().UpdateFlowId(-1);
    world.Flow().AnimateOutLeft();
    world.Advance(3);
    EXPECT_THAT(world.told, ElementsAre("back button"));
    EXPECT_EQ(world.State().State()->viewId, -1);
}

TEST(FlowWalker, GoesWithTheLearner) {
    using Change = std::function<void(FlowWorld&)>;
    struct Case {
        const char* what;
        bool stays;
        Change change;
    };
    // SignInForTest() makes the uuid from the first letter, an A in both names, so the flow stays
    // for the same learner even across an ended session. The other two changes take the learner
    // away, and the flow goes too.
    for (auto& [what, stays, change] : std::vector<Case>{
             {"a new first name", true, [](FlowWorld& world) { SignInForTest(world.container, 8, "Anita"); }},
             {"a session that ended, and a new one", true,
              [](FlowWorld& world) {
                  world.Get<LoginState>().ClearLoginState();
                  SignInForTest(world.container, 8, "Ana");
              }},
             {"somebody by a link", false, [](FlowWorld& world) { world.Get<SceneChanger>().StartOver(); }},
             {"nobody", false, [](FlowWorld& world) { world.Get<AuthenticateUser>().LogOut(); }}}) {
        FlowWorld world(8, {Page(20, InfoPrimary, 500)});
        world.Enter();
        world.Begin(20);
        world.Advance(1);
        change(world);
        world.Advance(1);
        EXPECT_EQ(world.IsOpen(), stays) << what;
        if (!stays) continue;
        world.Tap("to 500");
        EXPECT_THAT(world.told, ElementsAre("back")) << what;
    }
}

TEST(FlowWalker, IsOverAtOnceWithoutAFirstPage) {
    auto untyped = Page(21, InfoPrimary, 0);
    untyped->type = {};
    FlowWorld world(8, {untyped});
    world.Enter();
    // Page 20 doesn't exist and page 21 has no type. Either way the flow reports back at once, and
    // with nothing on show AnimateOut() closes the layer without any time passing.
    for (int page : {20, 21}) {
        world.Begin(page);
        world.Flow().AnimateOut();
        EXPECT_FALSE(world.IsOpen());
    }
    EXPECT_THAT(world.told, ElementsAre("back", "back"));
}

TEST(FlowWalker, CountsPagesThatLeadInACircle) {
    FlowWorld world(8, {Page(15, InfoOption, 16), Page(16, InfoOption, 15)});
    world.Enter();
    world.Begin(16);
    world.Advance(1);
    // Counting the pages ahead has to stop at one already met, or 16, 15, 16 would go on for ever.
    // The circle has two pages, and one of them counts as passed.
    EXPECT_NEAR(world.Bar().GetProgress(), 0.5f, 0.01);
}

TEST(FlowLayer, KeepsNothingOfAFlowThatIsOver) {
    FlowWorld world(
        8, {Page(15, InfoOption, 16), Page(16, ImagePrimary, 17), Page(17, InfoPrimary, 18, "toLongTest")});
    world.Enter();
    auto walk = [&] {
        world.Begin(15);
        for (auto* button : {"to 16", "to 17", "to 18"}) {
            world.Advance(1);
            world.Tap(button);
        }
        world.Flow().AnimateOut();
        world.Advance(1);
        return WhatIsAlive();
    };
    // The first walk may create things that are kept for later use, so the second and third are
    // compared. Anything a flow left behind would add up with each walk.
    walk();
    auto after = walk();
    EXPECT_EQ(walk(), after);
}

} // namespace
} // namespace Tavro::UI
