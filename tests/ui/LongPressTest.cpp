/*
 * Tells clicks from long presses on buttons in a scrolling page, and checks that a timed input
 * block ends by itself. The page is built with the debug setting already in place, and its buttons
 * share two counters, so it doesn't matter which button lies under the finger.
 */
#include "core/settings/BuildSettings.h"
#include "engine/layout/ScrollArea.h"
#include "ui/controls/ButtonText.h"
#include "ui/controls/EventLongPress.h"
#include "ui/screens/TavroEventSystem.h"
#include "ui/testing/ToolkitStage.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

/// A button with a second action, in a page that scrolls.
struct Held : ToolkitStage {
    explicit Held(bool debug) {
        container.Get<BuildSettings>()->isDebugMode = debug;
        Build column = Build(Root()).Scroll();
        // Thirty buttons make the page long enough to scroll.
        for (int i = 0; i < 30; ++i) {
            auto& button = column.Add<ButtonText>();
            button.SetData({.text = std::to_string(i), .onPointerClicked = [this] { ++clicks; }});
            button.node.Add<EventLongPress>().SetData({[this] { ++longPresses; }});
        }
        Advance();
    }
    void Hold(float seconds) {
        stage.input.Down(0, {});
        Advance(seconds);
        stage.input.Up(0, {});
        Advance();
    }
    int clicks = 0, longPresses = 0;
};

TEST(EventLongPress, IsForHoldsInDebugBuilds) {
    Held debug(true);
    debug.Hold(0.5f);
    EXPECT_EQ(debug.clicks, 1);
    EXPECT_EQ(debug.longPresses, 0);
    // Between 0.5 s and 1.1 s a hold becomes a long press. The drag afterwards adds to neither
    // counter: one click and one long press still make 2. Without debug mode even 2 s is a click.
    debug.Hold(1.1f);
    EXPECT_EQ(debug.clicks, 1) << "the release after a long press clicks nothing";
    EXPECT_EQ(debug.longPresses, 1);
    debug.DragFrom({}, {0, 100}, 2);
    EXPECT_EQ(debug.clicks + debug.longPresses, 2) << "the page was scrolled";

    Held product(false);
    product.Hold(2);
    EXPECT_EQ(product.clicks, 1);
    EXPECT_EQ(product.longPresses, 0);
}

TEST(InputBlock, EndsByItselfUnlessSomebodyElseUsesTheSwitch) {
    ToolkitStage stage;
    auto events = stage.container.Get<TavroEventSystem>();
    events->BlockFor(0.5f);
    stage.Advance(0.4f);
    EXPECT_FALSE(stage.stage.input.Enabled());
    stage.Advance(0.2f);
    EXPECT_TRUE(stage.stage.input.Enabled());

    events->BlockFor(0.5f);
    // Someone else now wants input off, so the running block must not switch it on when its 0.5 s
    // are over.
    events->DisableInput(); // a slide began meanwhile
    stage.Advance(1);
    EXPECT_FALSE(stage.stage.input.Enabled());
}

} // namespace
} // namespace Tavro::UI
