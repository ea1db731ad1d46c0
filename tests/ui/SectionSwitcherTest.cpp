#include "ui/widgets/HorizontalSectionSwitcher.h"

#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct SectionSwitcherTest : testing::Test {
    SectionSwitcherTest() {
        auto add = [](Build side, const char* text, const char* items) -> Node& {
            side.At(20, 0, 335, 40).Text(Type::body, text);
            return side.At(100, 60, 100, 40).Text(Type::body, items).node;
        };
        Node& leftItems = add(switcher.LeftSide(), "Mine", "Mine items");
        Node& rightItems = add(switcher.RightSide(), "Model", "Model items");
        home = leftItems.rect.Position().x;
        switcher.SetHideItems(leftItems, rightItems);
        items = {leftItems, rightItems};
        Show({});
    }
    void Show(HorizontalSectionSwitcher::Data data) {
        data.leftText = "Left";
        data.rightText = "Right";
        data.onSectionSwitchStart = [this](bool toLeft, float seconds) {
            EXPECT_EQ(seconds, 0.4f);
            switches.push_back(toLeft ? "left" : "right");
        };
        switcher.SetData(data);
        stage.Advance();
    }
    /// Everything where it belongs, one section in view and the other away.
    void ExpectInView(const std::string& shown, const std::string& hidden) {
        EXPECT_TRUE(stage.Sees(shown) && stage.Sees(shown + " items"));
        EXPECT_FALSE(stage.Sees(hidden));
        for (auto& item : items)
            EXPECT_EQ(item->rect.Position().x, home);
        EXPECT_EQ(items[shown == "Model"]->Get<Engine::Group>()->Alpha(), 1);
    }

    ToolkitStage stage;
    HorizontalSectionSwitcher& switcher =
        Build(stage.Root()).At(0, 100, 375, 400).Add<HorizontalSectionSwitcher>();
    std::vector<Handle<Node>> items;
    float home = 0;
    std::vector<std::string> switches;
};

TEST_F(SectionSwitcherTest, SlidesTheOtherSectionIn) {
    ExpectInView("Mine", "Model");
    stage.Tap("Left"); // there already
    EXPECT_THAT(switches, IsEmpty());

    stage.Tap("Right");
    stage.Advance(0.05f);
    EXPECT_TRUE(stage.Sees("Mine") && stage.Sees("Model")) << stage.Describe();
    EXPECT_FALSE(stage.Sees("Model items")); // not before its section has arrived
    stage.Advance(1);
    ExpectInView("Model", "Mine");
    stage.Tap("Left");
    stage.Advance(1);
    ExpectInView("Mine", "Model");
    EXPECT_THAT(switches, ElementsAre("right", "left"));
}

TEST_F(SectionSwitcherTest, EndsInOrderHoweverFastItIsTapped) {
    for (float pause : {0.02f, 0.1f, 0.3f, 0.45f, 0.6f, 0.9f}) {
        stage.Tap("Right");
        stage.Advance(pause);
        stage.Tap("Left");
        stage.Advance(1);
        ExpectInView("Mine", "Model");
    }
    for (float pause : {0.1f, 0.5f}) {
        Show({}); // used again in the middle of a switch
        stage.Tap("Right");
        stage.Advance(pause);
    }
    Show({});
    ExpectInView("Mine", "Model");
    stage.Advance(1);
    ExpectInView("Mine", "Model");
}

TEST_F(SectionSwitcherTest, MayStayWhereItIs) {
    switcher.SetInteractable(false);
    stage.Tap("Right");
    stage.Advance(1);
    ExpectInView("Mine", "Model");
    switcher.SetInteractable(true);

    Show({.startFromLeft = false, .shouldHideToggle = true});
    ExpectInView("Model", "Mine");
    EXPECT_FALSE(stage.Sees("Left") || stage.Sees("Right"));
    Show({.startFromLeft = false});
    stage.Tap("Left");
    stage.Advance(1);
    ExpectInView("Mine", "Model");
}

} // namespace
} // namespace Tavro::UI
