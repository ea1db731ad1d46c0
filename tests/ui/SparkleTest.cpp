/*
 * Checks stars that twinkle by changing their alpha, and that they ask for no frames when at rest
 * or out of sight. The sparkle stands at the top of a scrolled list, so a test can move it out of
 * view by scrolling as well as by switching off its node.
 */
#include "ui/widgets/Sparkle.h"
#include "engine/draw/Picture.h"
#include "engine/layout/ScrollArea.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

struct SparkleTest : testing::Test {
    SparkleTest() {
        sparkle = list.Add<Sparkle>();
        // 2000 is more than the display's height, which gives the list room to scroll the sparkle
        // away.
        list.Sized(300, 2000).Box();
    }
    std::vector<float> Alphas() const {
        std::vector<float> alphas;
        for (auto* star : sparkle->node.GetInChildren<Picture>())
            alphas.push_back(star->Alpha());
        return alphas;
    }

    ToolkitStage stage;
    Build list = Build(stage.Root()).Scroll();
    Handle<Sparkle> sparkle;
};

TEST_F(SparkleTest, TwinklesInTurnUntilItIsPlain) {
    sparkle->SetState(Sparkle::State::Active);
    // A round lasts 0.6 + 0.7 + 0.75 = 2.05 seconds, so the second one checks the same turns at
    // 2.65 and 3.35.
    for (int round = 0; round < 2; ++round) {
        stage.Advance(0.6f);
        EXPECT_EQ(Alphas()[0], 0);
        EXPECT_GT(Alphas()[1], 0.5f);
        stage.Advance(0.7f);
        EXPECT_GT(Alphas()[0], 0.5f);
        EXPECT_EQ(Alphas()[1], 0);
        stage.Advance(0.75f);
    }
    for (auto state : {Sparkle::State::Locked, Sparkle::State::Plain}) {
        sparkle->SetState(Sparkle::State::Completed);
        // The new state must bring the stars back to full alpha from wherever 0.7 seconds have
        // left them.
        stage.Advance(0.7f);
        sparkle->SetState(state);
        stage.Advance(0.1f);
        EXPECT_THAT(Alphas(), testing::Each(1));
        EXPECT_FALSE(stage.stage.NeedsFrame());
    }
}

TEST_F(SparkleTest, RestsWhileNobodyCanSeeIt) {
    auto* scroll = list.Target().GetInParents<ScrollArea>();
    // The wait lets motion that is merely running out finish, so a frame still needed means that
    // the twinkling goes on.
    auto becomesQuiet = [&] {
        stage.Advance(2.1f);
        return !stage.stage.NeedsFrame();
    };
    sparkle->SetState(Sparkle::State::Active);
    EXPECT_FALSE(becomesQuiet());
    scroll->SetVertical(0);
    EXPECT_TRUE(becomesQuiet());
    scroll->SetVertical(1);
    EXPECT_FALSE(becomesQuiet());
    sparkle->node.SetActive(false);
    EXPECT_TRUE(becomesQuiet());
    sparkle->node.SetActive(true);
    EXPECT_FALSE(becomesQuiet());
}

} // namespace
} // namespace Tavro::UI
