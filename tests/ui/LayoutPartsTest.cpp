/*
 * Checks layout parts with numbers that can be worked out by hand: rows of items, sizes that
 * follow the screen or other content, gradients, and listeners. Row breaking is tested first as a
 * plain function, then through groups whose children carry a preferred size. Sizes and positions
 * settle when the stage advances, so the tests set values, step, and then measure. The listener
 * tests collect words in a string, which shows the order of events as well as their number.
 */
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/layout/ScrollArea.h"
#include "ui/overlays/TooltipBase.h"
#include "ui/testing/ToolkitStage.h"
#include "ui/widgets/EffectLinearGradient.h"
#include "ui/widgets/FlowLayoutGroup.h"
#include "ui/widgets/Listeners.h"
#include "ui/widgets/Sizers.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;

TEST(Flow, BreaksIntoRows) {
    struct Case {
        std::vector<float> widths;
        float room;
        bool chips;
        std::vector<size_t> rows;
    };
    // Four widths of 50 with gaps of 10 need 230 and would fit in 335, yet as chips they split
    // evenly. Five of 60 in 300 give 3 and 2, although four would fit in the first row (270), so
    // rows are balanced and not simply filled. With 200 as the last width an even split needs 60 +
    // 10 + 200 = 270, more than 265, so it stands alone.
    for (auto& c : {Case{{50, 50, 50, 50}, 335, true, {2, 2}}, Case{{50, 50, 50, 50}, 335, false, {4}},
                    Case{{50, 50, 50}, 335, true, {3}}, Case{{100, 100, 100}, 250, false, {2, 1}},
                    Case{{60, 60, 60, 60, 60}, 300, false, {3, 2}},
                    Case{{60, 60, 60, 200}, 265, true, {3, 1}}, // no room for two beside each other
                    Case{{95, 95, 95, 95}, 200, false, {2, 2}}, // 95 + 10 + 95 fills the row
                    Case{{}, 200, true, {}}})
        EXPECT_EQ(BreakIntoRows(c.widths, c.room, 10, c.chips), c.rows);
}

struct FlowTest : testing::Test {
    template<class G>
    G& Group(FlowStyle style, std::vector<float> widths) {
        // A second call in the same test makes a fresh group, and Places() then measures that one.
        group = stage.Root().AddChild();
        group->rect.SetSize({335, 200});
        style.spacingX = 10;
        style.spacingY = 8;
        G& flow = group->Add<G>(style);
        for (float width : widths)
            group->AddChild().Add<LayoutElement>().SetMin({0, 0}).SetPreferred({width, 40});
        stage.Advance();
        return flow;
    }
    /// From the group's upper left corner.
    std::vector<Vec2> Places() const {
        std::vector<Vec2> places;
        for (Node* item : group->Children()) {
            Rect box = item->rect.BoundsIn(group->rect);
            // Distances run right and down, so y is the group's top minus the item's top.
            places.push_back({box.x - group->rect.Box().x, group->rect.Box().Top() - box.Top()});
        }
        return places;
    }
    ToolkitStage stage;
    Handle<Node> group;
};

TEST_F(FlowTest, CentredRowsStandInLine) {
    auto& flow = Group<FlowLayoutGroup>({.align = Align::UpperCentre}, {50, 50, 50, 50});
    // A row is 50 + 10 + 50 = 110 wide and starts at (335 - 110) / 2 = 112.5. The second row lies
    // 40 + 8 lower, and both together are 88 high.
    EXPECT_THAT(Places(), ElementsAre(Vec2(112.5f, 0), Vec2(172.5f, 0), Vec2(112.5f, 48), Vec2(172.5f, 48)));
    EXPECT_EQ(flow.RowCount(), 2);
    EXPECT_EQ(flow.GetContentTop(TooltipPivot::Top), Vec2(0, -88));
}

TEST_F(FlowTest, FromBelowTheShortRowIsOnTop) {
    Group<FlowLayoutGroupBody>({.align = Align::LowerLeft}, {150, 150, 150});
    // Two of 150 fill the lowest row, which ends at 200 and starts at 160. The one left over goes
    // above it, at 160 - 8 - 40 = 112, and it is the first item.
    EXPECT_THAT(Places(), ElementsAre(Vec2(0, 112), Vec2(0, 160), Vec2(160, 160)));
}

TEST_F(FlowTest, SpreadsAndWidens) {
    Group<FlowLayoutGroupBody>({.padding = Edges::Sides(5, 0), .expandHorizontalSpacing = true},
                               {50, 50, 50});
    // Inside the padding 325 remain. Less 150 for the items, that leaves 175, or 87.5 for each of
    // two gaps, in place of the spacing of 10.
    EXPECT_THAT(Places(), ElementsAre(Vec2(5, 0), Vec2(142.5f, 0), Vec2(280, 0)));
    Group<FlowLayoutGroupBody>({.childForceExpandWidth = true}, {50, 500});
    EXPECT_EQ(group->Child(0).rect.Width(), 335);
    EXPECT_EQ(group->Child(1).rect.Width(), 335);
}

TEST(Sizers, HeaderPictureGrowsOnLongScreens) {
    EXPECT_NEAR(ExtraHeaderHeight({1080, 1920}), 0.13f, 0.01f);
    EXPECT_NEAR(ExtraHeaderHeight({1080, 2340}), 72.3f, 0.05f);

    ToolkitStage stage;
    stage.device.display.screen.Set(ScreenShape::Plain({1080, 2340}));
    Node& holder = stage.Root().AddChild();
    auto& picture = holder.AddChild().Add<Picture>();
    auto& sizer = holder.Add<HeaderImageSizer>();
    // A picture without a size has no proportions to keep, so it must be left alone.
    picture.node.rect.SetSize({0, 0});
    sizer.AdaptHeaderImage(picture, holder);
    stage.Advance();
    EXPECT_EQ(picture.node.rect.Size(), Vec2());
    picture.node.rect.SetSize({400, 200});
    sizer.AdaptHeaderImage(picture, holder);
    stage.Advance();
    // 200 plus the extra 72.3. The width keeps the proportion of 2 to 1 and adds 6, and the holder
    // takes over the height.
    EXPECT_NEAR(picture.node.rect.Height(), 272.3f, 0.1f);
    EXPECT_NEAR(picture.node.rect.Width(), 2 * 272.3f + 6, 0.1f);
    EXPECT_EQ(holder.rect.Size(), Vec2(375, picture.node.rect.Height()));
}

TEST(Sizers, KeepsOffTheNotchAndFollowsAnotherHeight) {
    ToolkitStage stage;
    Node& panel = stage.Root().AddChild();
    panel.Add<SafeAreaSizer>();
    Node& text = stage.Root().AddChild();
    Node& column = stage.Root().AddChild();
    column.rect.SetHeight(400);
    column.Add<VerticalGroup>();
    Node& window = column.AddChild();
    window.Add<AdaptablePreferredHeight>(150).SetContentToGrowWith(text);
    stage.Advance();
    EXPECT_EQ(panel.rect.OffsetMin(), Vec2(0, 28));
    EXPECT_NEAR(panel.rect.OffsetMax().y, -50, 0.5f);
    EXPECT_EQ(window.rect.Height(), 100);
    // The window grows with the text but stops at its limit of 150.
    text.rect.SetHeight(400);
    stage.Advance(0.1f);
    EXPECT_EQ(window.rect.Height(), 150);
}

TEST(Gradient, RunsAcrossThePlateInItsOwnTint) {
    struct Case {
        float angle, shown;
    };
    for (auto& c : {Case{-90, 0}, Case{0, -90}, Case{90, 180}}) {
        ToolkitStage stage;
        Node& node = stage.Root().AddChild();
        auto& plate = node.Add<Shape>(Colour{0.5f, 0.5f, 0.5f, 1});
        node.rect.SetSize({});
        node.Add<EffectLinearGradient>(Colour{1, 0, 0, 1}, Colour{0, 0, 1, 1}, c.angle);
        // While the plate has no size, no gradient is set; it appears after the node gets one.
        EXPECT_FALSE(plate.Style().gradient);
        node.rect.SetSize({200, 50});
        stage.Advance();
        auto& gradient = *plate.Style().gradient;
        // The plate's tint multiplies the colour: 0.5 * 1 for red and 0 for the rest. The shown
        // angle is -90 minus the given one, so 90 gives -180, the same as 180; the remainder
        // ignores full turns.
        EXPECT_EQ(gradient.from, (Colour{0.5f, 0, 0, 1}));
        EXPECT_NEAR(std::remainder(gradient.angle - c.shown, 360), 0, 0.01f);
        EXPECT_NEAR(gradient.start, 0, 0.001f);
        EXPECT_NEAR(gradient.end, 1, 0.001f);
    }
}

TEST(Listeners, HearOfComingAndDragging) {
    std::string told; // hears of the stage's end, too
    ToolkitStage stage;
    Node& node = stage.Root().AddChild();
    node.Add<OnEnabledListener>().SetData({[&] { told += "on "; }, [&] { told += "off "; }});
    node.Add<DragListener>().SetData({.onBegin = [&] { told += "drag "; }});
    node.SetActive(false);
    node.SetActive(true);
    stage.Advance();
    stage.DragFrom({0, 0}, {0, 40});
    // Nothing is told for a node that was already active when the callbacks were set.
    EXPECT_EQ(told, "off on drag ");
}

TEST(Listeners, HearOfADragWhenTheScrollAreaHasLetGo) {
    ToolkitStage stage;
    Build list = Build(stage.Root()).Sized(200, 200).Box().Scroll();
    list.Sized(200, 1000).Fill(Plate::page);
    auto& area = *list.Target().GetInParents<ScrollArea>();
    std::string told;
    area.node.Add<DragListener>().SetData({.onEnd = [&] {
        // Tells whether the scroll area still held the drag when its end was heard. "scrolled"
        // requires that it had let go and had moved from the top.
        told += area.Dragging() ? "held " : area.Vertical() < 1 ? "scrolled " : "still ";
    }});
    stage.Advance();

    stage.DragFrom({0, 0}, {60, 0}); // goes to whatever lies around the list
    EXPECT_EQ(told, "");
    stage.DragFrom({0, 0}, {0, 60});
    EXPECT_EQ(told, "scrolled ");
}

} // namespace
} // namespace Tavro::UI
