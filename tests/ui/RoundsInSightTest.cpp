#include "ui/widgets/RoundsInSight.h"
#include "engine/layout/ScrollArea.h"
#include "ui/testing/ToolkitStage.h"
#include "ui/theme/Build.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

/// Each round grows the node for 0.2 s, and rests for as long.
struct Rounds : testing::Test {
    Rounds() {
        Node& node = list.Sized(100, 100).Plate(Plate::Round(Colours::blue));
        list.Sized(300, 2000).Box();
        rounds = node.Add<RoundsInSight>();
        rounds->Begin([this, &node] {
            ++begun;
            Sequence round;
            round.Append(To<float>(
                node, [] { return 1.f; }, [&node](float scale) { node.rect.SetScale(scale); }, 2, 0.2f));
            round.Interval(0.2f);
            return round;
        });
    }
    int BegunWithin(float seconds) {
        int before = begun;
        stage.Advance(seconds);
        return begun - before;
    }

    ToolkitStage stage;
    Build list = Build(stage.Root()).Scroll();
    Handle<RoundsInSight> rounds;
    int begun = 0;
};

TEST_F(Rounds, FollowEachOtherOnlyWhileTheyAreSeen) {
    auto* scroll = list.Target().GetInParents<ScrollArea>();
    EXPECT_EQ(BegunWithin(1.9f), 5) << "also after a pause in which nothing moves";
    for (float justAbove = 0.87f; float place : {0.f, justAbove}) {
        scroll->SetVertical(place);
        EXPECT_EQ(BegunWithin(2), 0) << place;
        EXPECT_FALSE(stage.stage.NeedsFrame());
    }
    scroll->SetVertical(1);
    EXPECT_EQ(BegunWithin(1.9f), 5);
}

TEST_F(Rounds, ComeToTheirEndBeforeTheyStop) {
    stage.Advance(0.1f);
    rounds->StopAfterRound();
    stage.Advance(0.2f);
    EXPECT_EQ(rounds->node.rect.Scale().x, 2);
    EXPECT_EQ(BegunWithin(1), 0);
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

TEST_F(Rounds, DoNotGoOnWhenHiddenBeforeTheirEnd) {
    stage.Advance(0.1f);
    rounds->StopAfterRound();
    rounds->node.SetActive(false);
    rounds->node.SetActive(true);
    EXPECT_EQ(BegunWithin(1), 0);
}

} // namespace
} // namespace Tavro::UI
