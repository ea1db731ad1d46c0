/*
 * Taps a dashboard card in the four combinations of completed and locked, and expects a reaction
 * only from the card that is neither. One card serves all rounds, so each round resets its tap
 * count and sets its state before it looks and taps.
 */
#include "dashboard/shared/SimpleItemDashboard.h"
#include "lesson/FlowTutorialController.h"
#include "media/testing/MediaStage.h"
#include "ui/screens/TavroEventSystem.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

struct Card : SimpleItemDashboard {
    void OnClickCourse() override {
        SimpleItemDashboard::OnClickCourse();
        ++taps;
    }
    int taps = 0;
};

TEST(SimpleItemDashboard, CanBeTappedWhileItIsOpenToTheLearner) {
    MediaStage stage;
    stage.container.Bind<FlowTutorialController>().One();
    auto& card = Build(stage.Root()).Add<Card>();
    for (bool completed : {false, true}) {
        for (bool locked : {false, true}) {
            card.taps = 0;
            card.UpdateState(completed, locked, nullptr, "<b>Repaso</b>");
            stage.Advance();
            EXPECT_TRUE(stage.Sees("<b>Repaso</b>"));
            EXPECT_EQ(card.node.FindChild("Locked")->ActiveSelf(), locked);
            stage.Tap("Card");
            stage.Tap("Card"); // all input rests for a moment
            // Lets the rest after a tap run out, so that the next round starts with input that
            // reacts again.
            stage.Advance(0.6f);
            EXPECT_EQ(card.taps, completed || locked ? 0 : 1);
        }
    }
}

} // namespace
} // namespace Tavro::UI
