/*
 * Checks the helpers for scrolling, pivots, visibility, text links and text replacement against
 * worked positions. The scrolling fixture nests a target in a content node in a window, and Set()
 * lays them out anew, with the content back at its top. Scroll positions run from 1 at the top to
 * 0 at the bottom, so an expected value is 1 minus the distance scrolled divided by content height
 * less window height. The other tests build a small stage of their own, or need none.
 */
#include "engine/draw/Shape.h"
#include "engine/input/Pointer.h"
#include "engine/layout/ScrollArea.h"
#include "engine/text/Label.h"
#include "ui/TextLinkUtilities.h"
#include "ui/UIExtensions.h"
#include "ui/testing/ToolkitStage.h"
#include "ui/theme/Build.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

struct Scrolling : testing::Test {
    ToolkitStage stage;
    Node& window = stage.Root().AddChild();
    Node& content = window.AddChild();
    Node& target = content.AddChild();
    ScrollArea& area = window.Add<ScrollArea>();

    void Set(float windowHeight, float contentHeight, float targetBottomFromTop) {
        window.rect.SetSize({300, windowHeight});
        // Anchored and pivoted at the window's top edge and stretched to its width, so the size
        // delta is 0 across and the full height down. The target is 20 high: a bottom at 500 puts
        // its top at 480.
        content.rect.SetAnchors({0, 1}, {1, 1});
        content.rect.SetPivot({0.5f, 1});
        content.rect.SetPosition({0, 0});
        content.rect.SetSizeDelta({0, contentHeight});
        target.rect.SetInset(Axis::Vertical, targetBottomFromTop - 20, 20);
        area.SetContent(content);
        stage.Advance();
    }
};

TEST_F(Scrolling, ToATarget) {
    Set(400, 1000, 500);
    // A duration of -1 acts at once. The range is 1000 - 400 = 600; the target's bottom at 500
    // plus a gap of 25 has to meet 400, so 125 is scrolled and 1 - 125 / 600 = 0.7917.
    ScrollToBottom(area, target, -1);
    EXPECT_NEAR(area.Vertical(), 0.7917f, 1e-4f);

    ScrollToTop(area, target, 0.2f);
    EXPECT_NEAR(area.Vertical(), 0.7917f, 1e-4f);
    stage.Advance(0.3f);
    EXPECT_NEAR(area.Vertical(), 1 - 480 / 600.f, 1e-4f);

    // Here 0.25 is a share of the window, 400 * 0.25 = 100, and not a duration; the move is
    // immediate.
    ScrollBelowTop(area, target, 0.25f); // its middle at 490, and 100 below the top
    EXPECT_NEAR(area.Vertical(), 1 - 390 / 600.f, 1e-4f);

    ScrollToValueVertical(area, 1.7f, -1);
    EXPECT_EQ(area.Vertical(), 1);

    ScrollToValueVertical(area, 0, 0.25f, Easing::OutBack);
    stage.Advance(2);
    EXPECT_EQ(area.Vertical(), 0) << "Swinging back gathers no speed";
}

TEST_F(Scrolling, OnlyWhenTheTargetIsOut) {
    Set(400, 1000, 370); // 30 above the window's lower edge
    ScrollToBottomIfOutsideBounds(area, target, -1);
    EXPECT_EQ(area.Vertical(), 1);
    // The gap of 25 counts as part of the target. At 370 it ends at 395 and fits; at 380 it ends
    // at 405, so 5 must be scrolled.
    Set(400, 1000, 380);
    ScrollToBottomIfOutsideBounds(area, target, -1);
    EXPECT_NEAR(area.Vertical(), 1 - 5 / 600.f, 1e-4f);
}

TEST_F(Scrolling, EndsWhereTheLearnerTakesHold) {
    Set(400, 2000, 500);
    window.Add<Shape>();
    ScrollToValueVertical(area, 0, 1);
    stage.Advance(0.1f);
    stage.DragFrom({0, 0}, {0, -30});
    stage.Advance(2);
    EXPECT_GT(area.Vertical(), 0.5f);
}

TEST_F(Scrolling, ContentThatFitsStays) {
    // The range is 0 for the first height and -200 for the second. Dividing by either would give
    // no usable position, so the distance has to come out as 0.
    for (float height : {400.f, 200.f}) {
        Set(400, height, height);
        EXPECT_EQ(NormalizeScrollDistance(area, Axis::Vertical, 50), 0);
        Vec2 before = content.rect.Position();
        ScrollToTop(area, target, -1);
        stage.Advance();
        EXPECT_EQ(content.rect.Position(), before);
    }
}

TEST(Extensions, APivotMovesWithoutItsNode) {
    ToolkitStage stage;
    Node& node = stage.Root().AddChild();
    node.rect.SetSize({80, 40});
    // With scale and rotation set, a shift worked out from the bare size would miss; the corners
    // must stay where they were.
    node.rect.SetScale(2);
    node.rect.SetRotation(30);
    auto before = node.rect.WorldCorners();
    SetPivot(node, {0, 1});
    auto after = node.rect.WorldCorners();
    for (int i = 0; i < 4; ++i)
        EXPECT_NEAR((after[i] - before[i]).Length(), 0, 1e-4f);
}

TEST(Extensions, CornersOnTheScreen) {
    ToolkitStage stage;
    Node& node = stage.Root().AddChild();
    EXPECT_EQ(CountCornersVisible(node), 4);
    // Half the canvas width: the node's centre lies on the right edge, with two corners inside.
    node.rect.SetX(187.5f);
    EXPECT_EQ(CountCornersVisible(node), 2);
    node.rect.SetX(400);
    EXPECT_FALSE(IsVisible(node));
}

TEST(TextLinks, MarkupToTheLetter) {
    using namespace TextLinkUtilities;
    EXPECT_EQ(
        ConvertToLink("hi", "k1", Colours::white),
        "<font=\"OpenSans-Regular SDF\"><link=k1><color=#FFFFFFFF><u>hi</u></color></mark></link></font>");
    LinkStyle style{Colours::blue, Colours::sky, Colours::red, {1, 2.5f, 3, 4}};
    EXPECT_EQ(ConvertToLink("hi", "k1", style, "F"),
              "<font=\"F\"><link=k1><color=#007AFFFF><u color=#F44646FF>"
              "<mark color=#E0EFFFFF padding=\"1,2.5,3,4\">hi</mark></u></color></mark></link></font>");
}

TEST(TextLinks, AreFoundWhereTheyAreTouched) {
    using namespace TextLinkUtilities;
    ToolkitStage stage;
    Label& label =
        Build(stage.Root())
            .Sized(200, 60)
            .Text(Type::body, "Ver " + ConvertToLink("los términos de uso y todo", "terms", Colours::blue));
    stage.Advance();
    const TextLink* link = GetFirstLink(label);
    ASSERT_TRUE(link);
    EXPECT_EQ(link->text, "los términos de uso y todo");

    Pointer pointer;
    auto touch = [&](int character) {
        pointer.position = label.node.rect.ToCanvas(label.CharacterBox(character).Centre());
        return FindClickedTextLink(label, pointer);
    };
    // "Ver " takes characters 0 to 3, so 6 lies in the link and 1 before it. Markup is not
    // counted.
    EXPECT_EQ(touch(6), link);
    EXPECT_EQ(touch(1), nullptr);

    // The link breaks; only its first line counts.
    Vec2 point = GetLinkHorizontalCenterVerticalBaselineInParentRectangle(*link, label, label.node);
    EXPECT_GT(point.x, label.CharacterBox(4).x);
    EXPECT_NEAR(point.y, label.LayoutOrigin().y + label.Layout().Lines()[0].baseline, 0.01f);
    // Makes sure the label is narrow enough to wrap; on a single line the check above would prove
    // little.
    EXPECT_EQ(label.Layout().Lines().size(), 2u);
}

TEST(Texts, OnlyTheFirstOccurrenceIsReplaced) {
    EXPECT_EQ(ReplaceFirstOccurrence("a b a", "a", "c"), "c b a");
    EXPECT_EQ(ReplaceFirstOccurrence("a b a", "x", "c"), "a b a");
}

} // namespace
} // namespace Tavro::UI
