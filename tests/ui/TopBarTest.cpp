/*
 * Checks the bar at the top of a lesson, with its back button, progress and skip button, and the
 * arithmetic behind the progress shown. Bar tests set data, start a slide or toggle and advance
 * the clock, reading both the bar's own answers and what the stage sees. The back button's x tells
 * where it is: 0 at home, 375 or -375 out of sight at either side.
 */
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/testing/ToolkitStage.h"
#include "ui/widgets/TopBarProgress.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

struct TopBarTest : testing::Test {
    ToolkitStage stage;
    TopBarProgress& bar = Build(stage.Root()).Add<TopBarProgress>();
    float BackX() { return bar.node.FindChild("PrimaryParent")->rect.Position().x; }
};

TEST_F(TopBarTest, ComesAndGoes) {
    int backs = 0;
    bar.SetData({.onBack = [&] { ++backs; }, .showSkip = true});
    EXPECT_EQ(BackX(), 375);
    stage.Advance();
    bar.SlideInPrimaryButtons(false);
    bar.ShowProgress(true);
    stage.Advance(0.35f);
    EXPECT_TRUE(bar.IsBackButtonVisible() && bar.IsProgressBarVisible());
    EXPECT_TRUE(stage.Sees("Skip"));
    stage.Tap("Back");
    EXPECT_EQ(backs, 1);

    bar.HideAll();
    stage.Advance(0.35f);
    EXPECT_FALSE(bar.IsTopbarShowing());
    EXPECT_FALSE(stage.Sees("Skip"));
    // ShowAll has to bring back what HideAll took away, the skip button included, without new
    // data.
    bar.ShowAll();
    stage.Advance(0.35f);
    EXPECT_TRUE(bar.IsBackButtonVisible() && bar.IsProgressBarVisible());
    EXPECT_TRUE(stage.Sees("Skip"));
}

TEST_F(TopBarTest, BackLeavesWithItsScreenAndComesHome) {
    Node& screen = stage.Root().AddChild("Screen");
    bar.SetData({});
    bar.SlideInPrimaryButtons(true, true);
    stage.Advance();
    screen.rect.SetX(-100);
    stage.Advance();
    // The button follows the screen from where the screen is now: going from -100 to -150 moves
    // the button from 0 to -50.
    bar.SlideOutPrimaryButtons(true, screen);
    screen.rect.SetX(-150);
    stage.Advance();
    EXPECT_EQ(BackX(), -50);
    bar.SlideOutPrimaryButtons(true, screen);
    // With the screen gone there is nothing left to follow, yet the button must finish its way
    // out, and a second call to slide out may not disturb it.
    screen.Destroy();
    stage.Advance(0.4f);
    EXPECT_EQ(BackX(), -375);
    bar.SlideInPrimaryButtons(true);
    stage.Advance(0.4f);
    EXPECT_EQ(BackX(), 0);
    EXPECT_TRUE(bar.IsBackButtonVisible());
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

TEST_F(TopBarTest, SkipsOnceForAScreenThatIsThere) {
    bar.SetData({.showSkip = true});
    auto& screen = stage.Root().AddChild("Screen").Add<Shape>();
    int skips = 0;
    bar.SetSkipCallback({screen, [&] { ++skips; }});
    stage.Advance();
    stage.Tap("Skip");
    // The first tap uses the button up; it works again only after EnableSkipButton.
    stage.Tap("Skip");
    EXPECT_EQ(skips, 1);
    bar.EnableSkipButton();
    // The callback is tied to the screen given with it, so once that is destroyed the tap runs
    // nothing, though the button was enabled again.
    screen.node.Destroy();
    stage.Tap("Skip");
    EXPECT_EQ(skips, 1);
}

TEST_F(TopBarTest, SkipTakesItsRoomFromTheBar) {
    bar.SetData({});
    stage.Advance();
    Node& progress = *bar.node.FindChild("Progress");
    EXPECT_EQ(progress.rect.Width(), 310);
    bar.ToggleSkipVisibility(true);
    stage.Advance(0.15f);
    // Asking again for what is already on its way must not make the bar give up room twice.
    bar.ToggleSkipVisibility(true);
    stage.Advance(0.9f);
    EXPECT_FLOAT_EQ(progress.rect.Width(), 261.82f);
    EXPECT_TRUE(stage.Sees("Skip"));
    bar.ToggleSkipVisibility(false);
    stage.Advance(0.5f);
    // The comparison is exact: the bar returns to its full width with no remainder of the
    // animation.
    EXPECT_EQ(progress.rect.Width(), 310);
    EXPECT_FALSE(stage.Sees("Skip"));
}

TEST_F(TopBarTest, SkipThatIsStillComingLeavesUnseen) {
    bar.SetData({});
    stage.Advance();
    bar.ToggleSkipVisibility(true);
    stage.Advance(0.4f);
    bar.ToggleSkipVisibility(false);
    // Looking after each step would catch a button that flashes up briefly before it leaves.
    for (int frame = 0; frame < 60; ++frame) {
        stage.Advance();
        EXPECT_FALSE(stage.Sees("Skip")) << frame;
    }
}

TEST(Progress, OfTheLessonsPresentPart) {
    struct Case {
        float current, reviewEnd;
        bool review;
        float value;
    };
    // The part after the review gives (0.5 - 0.2) / (1 - 0.2) = 0.375. Within the review 0.5 / 0.2
    // is held to 1. A part without length gives 0 instead of dividing by zero.
    for (auto& c : {Case{0.5f, 0.2f, false, 0.375f}, Case{0.5f, 0.2f, true, 1}, Case{0.1f, 0.2f, true, 0.5f},
                    Case{0.5f, 0, true, 0}, Case{0.5f, 1, false, 0}})
        EXPECT_FLOAT_EQ(ProgressOfPart(c.current, c.reviewEnd, c.review), c.value);
}

TEST(Progress, RoundsAsEachBarDoes) {
    ToolkitStage stage;
    auto& ring = Build(stage.Root()).Add<ProgressPrimaryCircular>();
    auto& bar = Build(stage.Root()).Add<ProgressBarWithPercentages>();
    auto shown = [](ProgressBase& of) { return of.node.GetInChildren<Label>().back()->Text(); };
    EXPECT_EQ(shown(ring), "0%");
    ring.SetProgress(0.125f);
    bar.SetProgress(0.125f);
    // 0.125 is exact in binary, so 12.5 is a true half: the ring goes to the even 12, the bar up
    // to 13.
    EXPECT_EQ(shown(ring), "12%");
    EXPECT_EQ(shown(bar), "13%");
    ring.SetProgress(0.135f);
    EXPECT_EQ(shown(ring), "14%");
}

} // namespace
} // namespace Tavro::UI
