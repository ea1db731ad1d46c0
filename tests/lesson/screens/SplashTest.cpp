/*
 * Checks what a lesson's opening screen shows and when it lets touches through. The fixture keeps
 * one session splash, which a test may empty in part before it hands it to the screen. SetData
 * fills the screen, ShowSkeleton covers it and HideSkeleton uncovers it again, while Advance lets
 * the time pass that layout and fades need. The results are mostly read from the nodes, texts and
 * pixels on the stage, so the tests hold whatever the screen keeps inside.
 */
#include "engine/draw/Compositor.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "lesson/screens/ScreenLesson.h"
#include "lesson/screens/ScreensStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

struct Splash : testing::Test {
    ScreensStage stage;

    ScreenLesson& Show(bool reviewComplete, bool animation = false) {
        return stage.Show<ScreenLesson>(ScreenLesson::Data{.lessonNumber = 4,
                                                           .sessionSplash = splash,
                                                           .reviewComplete = reviewComplete,
                                                           .reviewCompleteAnimation = animation});
    }
    /// The heading that the bar stands beside, with the bar's colour.
    std::string Marked() {
        // The search goes on after a match, so with several blocks the last one would be judged.
        Node* block = nullptr;
        for (auto* shape : stage.Root().GetInChildren<Shape>())
            if (shape->node.name == "StateBlock") block = &shape->node;
        if (!block) return "none";
        // Both boxes have to be in the root's coordinates, or the comparison with the headings
        // below would mean nothing.
        Rect bar = block->rect.BoundsIn(stage.Root().rect);
        // Any fill other than reviewRed reads as blue.
        std::string colour = block->Get<Shape>()->Fill() == Colours::reviewRed ? " red" : " blue";
        for (auto& thing : stage.Things()) {
            bool heading = thing.text == "REPASO" || thing.text == "NUEVO";
            // A heading counts when its height lies within the bar's, with one unit of tolerance
            // at the top. Where the two stand from left to right isn't compared.
            if (heading && thing.box.Top() <= bar.Top() + 1 && thing.box.y >= bar.y)
                return thing.text + colour;
        }
        return "elsewhere";
    }

    Model::Ref<Model::SessionSplash> splash = CookingSplash();
};

TEST_F(Splash, MarksThePartThatComesNow) {
    Show(false);
    EXPECT_EQ(Marked(), "REPASO red");
}

TEST_F(Splash, MarksTheNewPartAfterTheReview) {
    Show(true);
    EXPECT_EQ(Marked(), "NUEVO blue");
}

TEST_F(Splash, MarksTheNewPartWhenThereIsNoReview) {
    // Without a review the flag reviewComplete has no say: it is false here, and still the new
    // part is marked, at once and in spite of the animation.
    splash->review = {};
    Show(false, true);
    EXPECT_EQ(Marked(), "NUEVO blue");
}

TEST_F(Splash, ALessonWithoutContentHasNoMark) {
    splash->review = splash->news = {};
    Show(false);
    EXPECT_EQ(Marked(), "none");
}

TEST_F(Splash, MovesOnOnceTheLearnerHasSeenThatTheReviewIsDone) {
    Show(true, true);
    // The mark has to change between 1 and 1.4 seconds after the screen came.
    stage.Advance(1);
    EXPECT_EQ(Marked(), "REPASO red");
    stage.Advance(0.4f);
    EXPECT_EQ(Marked(), "NUEVO blue");
}

TEST_F(Splash, CanBeFilledAgain) {
    ScreenLesson& screen = Show(false);
    screen.SetData({.lessonNumber = 5, .sessionSplash = splash});
    stage.Advance();
    EXPECT_TRUE(stage.Sees("Lección 5"));
    auto things = stage.Things();
    // Exactly one heading shows that the second SetData replaced the first content and didn't
    // build another beside it.
    EXPECT_EQ(std::count_if(things.begin(), things.end(), [](auto& t) { return t.text == "REPASO"; }), 1);
}

TEST_F(Splash, TheSkeletonKeepsTouchesAwayUntilItGoes) {
    int started = 0, back = 0;
    auto& screen = stage.Make<ScreenLessonPD>();
    screen.ShowSkeleton(ScreenSkeleton::Style::Lesson);
    stage.Advance(0.1f);
    EXPECT_FALSE(screen.IsReady());
    screen.SetData(
        {.sessionSplash = splash, .onClickedNext = [&] { ++started; }, .onClickedBack = [&] { ++back; }});
    EXPECT_TRUE(screen.IsReady());
    stage.Advance();
    // The screen has its data and is ready, but the skeleton still lies above the button, so Tap
    // can't reach it and throws.
    EXPECT_ANY_THROW(stage.Tap("¡Vamos!"));

    screen.HideSkeleton();
    stage.Advance();
    stage.Tap("¡Vamos!");
    stage.Tap("Back");
    EXPECT_EQ(started, 1);
    EXPECT_EQ(back, 1);
}

TEST_F(Splash, BelowAnExercisesSkeletonThereIsNoNight) {
    auto& screen = stage.Make<ScreenLesson>();
    screen.ShowSkeleton(ScreenSkeleton::Style::Exercise);
    // At half strength, anything dark behind the skeleton would shine through and pull the samples
    // below the limit.
    screen.node.GetOrAdd<Engine::Group>().SetAlpha(0.5f); // as it gives way to the exercise
    Build(stage.Root()).Plate(Plate::page).Target().MoveToBack();
    stage.Advance(0.1f);
    auto& picture = stage.stage.Picture();
    // Every tenth pixel in both directions is enough for a large dark area. Rows are reached by
    // Stride, as a row in memory may be longer than its pixels.
    for (int y = 0; y < picture.Height(); y += 10) {
        auto* row = reinterpret_cast<const uint8_t*>(picture.Pixels()) + y * picture.Stride();
        for (int x = 0; x < picture.Width(); x += 10)
            ASSERT_GT(row[4 * x], 200) << x << ", " << y; // a channel of a light colour
    }
}

TEST_F(Splash, TheBarsAreGoneBeforeTheTextsCome) {
    auto& screen = stage.Make<ScreenLesson>();
    screen.ShowSkeleton(ScreenSkeleton::Style::Lesson);
    stage.Advance(0.1f);
    screen.SetData({.sessionSplash = splash});
    auto groups = screen.node.GetInChildren<ScreenSkeleton>().at(0)->node.GetInChildren<Engine::Group>();
    ASSERT_EQ(groups.size(), 2);
    // The order of the two groups counts: the ground is found first, then the bars that lie on it.
    auto [ground, bars] = std::pair(groups[0], groups[1]);
    screen.HideSkeleton();
    // Looks at each frame until the ground is gone. The ground may drop below 1 only once the bars
    // have reached 0.
    for (; ground->Alpha() > 0; stage.Advance())
        EXPECT_TRUE(ground->Alpha() == 1 || bars->Alpha() == 0);
}

} // namespace
} // namespace Tavro::UI
