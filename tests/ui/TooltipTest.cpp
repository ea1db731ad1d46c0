/*
 * Checks where tooltips stand beside their target, how they come and go, and how they keep within
 * the display. Tests make a tip by type and sometimes id, give it text and target, show it and
 * advance the clock before reading its place. The target is shared by the fixture and lies in the
 * middle, so expected places are sums of its half size of 50 and the tip's distance from it.
 */
#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "ui/overlays/Tooltips.h"
#include "ui/testing/ToolkitStage.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

struct TooltipTest : testing::Test {
    ToolkitStage stage;
    Node& target = stage.Root().AddChild("Target"); // 100 × 100 in the middle

    template<class T>
    T& Make(const char* id = "") {
        return stage.container.Get<Factory<T>>(id)->Create(stage.Root());
    }
    static float Alpha(const TooltipBase& tip) { return tip.node.Get<Engine::Group>()->Alpha(); }
};

TEST_F(TooltipTest, TopOneRisesToItsPlace) {
    auto& tip = Make<TooltipTopOrBottom>("Top");
    tip.SetData({.text = "Aquí", .target = target, .animate = true});
    tip.Show();
    EXPECT_EQ(Alpha(tip), 0);
    stage.Advance(0.2f);
    // The tip starts 20 below its place, and after 0.2 seconds it has not yet begun to rise.
    EXPECT_NEAR(tip.node.rect.Position().y, 50 + 16.24f - 20, 0.01f);
    stage.Advance(0.42f);
    EXPECT_EQ(Alpha(tip), 1);
    EXPECT_NEAR(tip.node.rect.Position().y, 50 + 16.24f, 0.2f);

    // It bounces around the place where it came to rest.
    float lowest = 1000, highest = 0;
    for (int i = 0; i < 240; ++i) {
        stage.Advance();
        lowest = std::min(lowest, tip.node.rect.Position().y);
        highest = std::max(highest, tip.node.rect.Position().y);
    }
    // The bounce goes 3 to either side, from 63.24 to 69.24; 240 steps are watched so that both
    // ends are met.
    EXPECT_NEAR(lowest, 50 + 16.24f - 3, 0.1f);
    EXPECT_NEAR(highest, 50 + 16.24f + 3, 0.1f);

    tip.Hide();
    stage.Advance(0.5f);
    EXPECT_EQ(Alpha(tip), 0);
    EXPECT_FALSE(stage.stage.NeedsFrame());
}

TEST_F(TooltipTest, ShownTwiceItStandsInTheSamePlace) {
    auto& tip = Make<TooltipLeft>();
    tip.SetData({.text = "Toca aquí",
                 .target = target,
                 .offset = {-60, 0},
                 .showPrimaryClickIndicator = true,
                 .animate = false});
    for (int times = 0; times < 2; ++times) {
        tip.Show();
        stage.Advance(0.5f);
        // The offset counts from the target, not from where the tip stood before; adding it twice
        // would move the second showing.
        EXPECT_EQ(tip.node.rect.Position(), Vec2(-60 + 37, 0));
    }
    EXPECT_EQ(stage.Root().GetInChildren<ClickIndicatorBase>().size(), 1u);
    tip.Hide(false, true);
    stage.Advance();
    // Only the target is left: the tip and its click indicator are both gone.
    EXPECT_EQ(stage.Root().ChildCount(), 1u);
}

TEST_F(TooltipTest, NothingAppearsThatIsGoneOrHidden) {
    auto& hidden = Make<TooltipRight>();
    hidden.SetData({.text = "Uno", .target = target});
    hidden.Show();
    // No time passes between Show and Hide, so the showing that was begun must be called off
    // before it makes anything visible.
    hidden.Hide();
    stage.Advance(1);
    EXPECT_FALSE(stage.Sees("Uno"));

    auto& destroyed = Make<TooltipRight>();
    destroyed.SetData({.text = "Dos", .target = target});
    destroyed.Show();
    destroyed.node.Destroy();

    auto& orphan = Make<TooltipRight>();
    orphan.SetData({.text = "Tres", .target = target});
    orphan.Show();
    // This comes last because the other tips need the target too. The fixture's reference may not
    // be used afterwards.
    target.Destroy();
    stage.Advance(1);
    EXPECT_FALSE(stage.Sees("Tres"));
    // This also covers the tip that was destroyed: a routine outliving it would be counted.
    EXPECT_EQ(stage.stage.motion.RoutineCount(), 0u);
}

TEST_F(TooltipTest, LongTextsWrap) {
    auto& tip = Make<TooltipRight>();
    std::string text = "No te preocupes: podrás intentarlo otra vez más tarde, cuando quieras";
    tip.SetData({.text = text});
    EXPECT_EQ(tip.node.rect.Width(), 325);
    tip.SetData({.text = text, .maxWidth = 200});
    EXPECT_EQ(tip.node.rect.Width(), 200);
    tip.SetData({.text = "Sí"});
    EXPECT_LT(tip.node.rect.Width(), 60);
}

TEST_F(TooltipTest, MovesAsideWhereTheScreenEnds) {
    auto& tip = Make<TooltipWithCornerArrow>(); // left of its target, with the arrow at the lower right
    // The middle position follows one at the left edge, so a shift left over from the first
    // showing would be noticed.
    for (float x : {-100.f, 100.f, -130.f}) {
        target.rect.SetX(x);
        tip.SetData({.text = "Intenta escuchar", .target = target, .animate = false});
        tip.Show();
        stage.Advance(0.5f);
        Engine::Rect bubble = tip.node.rect.BoundsIn(stage.Root().rect);
        float whole = x + 28 - bubble.width;
        // Unshifted, the bubble ends 28 right of the target's middle. Its left edge may come no
        // nearer than 8 to the display's, which is at -187.5. The arrow stays at the target either
        // way.
        EXPECT_NEAR(bubble.x, std::max(whole, 8 - 187.5f), 0.01f);
        EXPECT_NEAR(tip.node.FindChild(TooltipArrow::name)->rect.CanvasCentre().x, x, 0.01f);
    }
}

TEST_F(TooltipTest, NothingMovesItAsideWhileItsPageSlidesIn) {
    stage.device.display.screen.Set(ScreenShape::Plain({768, 1663})); // here the canvas is 374.99997 wide
    Node& page = Build(stage.Root()).Inset({}).Box();
    page.rect.SetX(375);
    auto& tip = Make<TooltipTopOrBottom>("Bottom");
    tip.SetData({.text = "Toca aquí", .target = page.AddChild("Button")});
    tip.Show();
    stage.Advance(0.5f);
    // The page still waits one width to the right. Fitting the tip to the display now would pull
    // it off its button, so its middle is measured within the page.
    EXPECT_NEAR(tip.node.rect.BoundsIn(page.rect).Centre().x, 0, 0.01f);
}

TEST_F(TooltipTest, BubbleStaysOnTheScreen) {
    // Half the canvas is 187.5; less a half width of 100 and a margin of 20 that leaves 67.5. The
    // second value is the rest of the way to the target, 150 - 67.5 = 82.5.
    EXPECT_EQ(PlaceBubble(150, 100), (BubblePlace{67.5f, 82.5f}));
    EXPECT_EQ(PlaceBubble(-150, 100), (BubblePlace{-67.5f, -82.5f}));
    EXPECT_EQ(PlaceBubble(30, 100), (BubblePlace{30, 0}));
    EXPECT_EQ(ShiftBubble(30, 100), 0);
    EXPECT_EQ(ShiftBubble(150, 100), -72.5f); // its edge ends 10 from the screen's
    EXPECT_EQ(ShiftBubble(-150, 100), 72.5f);

    auto& bubble = Make<TooltipTopBubble>();
    bubble.SetData({.text = "Traduce esta frase"});
    bubble.Show(target, target.rect.ToWorld({150, 0}));
    stage.Advance(1);
    float half = bubble.node.rect.Width() / 2;
    EXPECT_FLOAT_EQ(bubble.node.rect.Position().x + half, 187.5f - 20);
}

} // namespace
} // namespace Tavro::UI
