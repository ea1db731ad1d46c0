/*
 * Lays out small trees on a test stage and compares places and sizes with numbers worked out by
 * hand. Letters plays a wrapped text, whose height depends on the width it was given, while
 * SizeLog and a few local components listen or animate. A test builds boxes under the root, lets a
 * frame or RebuildLayout run, changes something and looks again. Places are measured from the
 * parent's top left corner with y down.
 */
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"

#include "engine/LayoutTest.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

using testing::ElementsAre;

/// Wraps like a text: letters of 10 units, lines of 20.
class Letters : public LayoutPart {
public:
    explicit Letters(int count) : count(count) {}
    void Set(int newCount) {
        count = newCount;
        // Tells the layout that earlier answers are out of date; a changed count alone would go
        // unnoticed.
        NeedsChanged();
    }
    LayoutNeeds Needs(Axis axis) override {
        ++asked;
        // At least one letter wide, at best all of them in one line.
        if (axis == Axis::Horizontal) return {10, count * 10.f, -1};
        // Reads the width the node has now, so widths must be settled before heights are asked. At
        // 100 wide, 11 letters need (11 + 9) / 10 = 2 lines, 40 units. The lower bound of 1 avoids
        // a division by zero in a node narrower than a letter.
        int perLine = std::max(1, int(node.rect.Width() / 10));
        return {-1, 20.f * ((count + perLine - 1) / perLine), -1};
    }
    int asked = 0;

private:
    int count;
};

// Keeps each size it is told, repeats included, so that a needless call shows up.
class SizeLog : public Component {
public:
    std::vector<Vec2> heard;

private:
    void OnResized() override { heard.push_back(node.rect.Size()); }
};

TEST_F(LayoutTest, ALineMoreMovesTheNeighboursAtOnce) {
    Node& column = Box(stage.Root(), {100, 400});
    column.Add<VerticalGroup>(LinearStyle{.spacing = 5});
    auto& text = column.AddChild().Add<Letters>(10);
    Node& below = column.AddChild();
    below.Add<LayoutElement>().SetPreferred({50, 30});
    stage.Frame();
    EXPECT_THAT(Places(column), ElementsAre(Rect{0, 0, 100, 20}, Rect{0, 25, 50, 30}));

    text.Set(11);
    // No frame runs here: the rebuild itself must place both rows. The second line makes the text
    // 40 high, and with the spacing of 5 the neighbour moves to 45.
    column.RebuildLayout();
    EXPECT_THAT(Places(column), ElementsAre(Rect{0, 0, 100, 40}, Rect{0, 45, 50, 30}));

    text.Set(21);
    stage.Frame();
    EXPECT_THAT(Places(column), ElementsAre(Rect{0, 0, 100, 60}, Rect{0, 65, 50, 30}));
}

TEST_F(LayoutTest, LabelsKeepTheLineTheyAskedFor) {
    // Widths that come back from sums of paddings may be a hair smaller than what the text asked for.
    for (float padding : {0.1f, 3.3f, 17.7f, 101.3f}) {
        // Starts without a size, so the fitter has to take both sides from the label, through two
        // groups with paddings of their own.
        Node& card = Box(stage.Root(), {0, 0});
        card.Add<VerticalGroup>(LinearStyle{.padding = Edges::All(padding)});
        card.Add<ContentFitter>(FitTo::Preferred, FitTo::Preferred);
        Node& row = card.AddChild();
        row.Add<HorizontalGroup>(LinearStyle{.padding = Edges::Sides(padding / 3, 0)});
        auto& label = row.AddChild().Add<Label>("¿Cuánto cuesta el café con leche?");
        card.RebuildLayout();
        EXPECT_EQ(label.Layout().Lines().size(), 1u) << padding;
        float before = card.rect.Height();
        label.SetText("¿Cuánto<br>cuesta?");
        card.RebuildLayout();
        EXPECT_GT(card.rect.Height(), before + 5);
    }
}

TEST_F(LayoutTest, PaddingCanBeAnimated) {
    struct Opener : Component {
        void Open(VerticalGroup& group) {
            Play(To(group, &VerticalGroup::Padding, &VerticalGroup::SetPadding, Edges{0, -30, 0, 8}, 0.1f)
                     .Ease(Easing::Linear));
        }
    };
    Node& column = Box(stage.Root(), {100, 100});
    auto& group = column.Add<VerticalGroup>(LinearStyle{.padding = {0, 10, 0, 0}});
    column.AddChild().Add<LayoutElement>().SetPreferred({20, 10});
    stage.Frame();
    column.Add<Opener>().Open(group);
    // Half of the 0.1 seconds takes the top padding from 10 to -10, the other half to -30. Below
    // zero the child sticks out of its column.
    for (float top : {-10.f, -30.f}) {
        device.clock.Advance(0.05);
        stage.Frame();
        EXPECT_NEAR(Place(column.Child(0)).y, top, 0.01f);
    }
}

TEST_F(LayoutTest, RoomIsSharedByNeeds) {
    struct Case {
        const char* name;
        float width;
        LinearStyle style;
        std::vector<std::array<float, 3>> items;  // min, preferred, flexible
        std::vector<std::array<float, 2>> places; // left, width
    };
    LinearStyle plain{.spacing = 10};
    // Shares: 240 - 10 - 130 leaves 100, split 1 to 3 into 25 and 75. Too narrow: 100 remain for
    // items that need 60 at least and 140 at best, so each gets half of what lies between its two
    // widths. Below the least the row simply overflows. Expanding splits the spare 20 evenly, and
    // negative paddings widen the room from 100 to 130.
    const Case cases[] = {
        {"as preferred", 300, plain, {{0, 50, 0}, {0, 80, 0}}, {{0, 50}, {60, 80}}},
        {"free room by shares", 240, plain, {{0, 50, 1}, {0, 80, 3}}, {{0, 75}, {85, 155}}},
        {"too narrow", 110, plain, {{20, 60, 0}, {40, 80, 0}}, {{0, 40}, {50, 60}}},
        {"never below the least", 30, plain, {{20, 60, 0}, {40, 80, 0}}, {{0, 20}, {30, 40}}},
        {"least above preferred", 300, plain, {{70, 60, 0}}, {{0, 70}}},
        {"expand", 150, {.expandWidth = true}, {{0, 50, 0}, {0, 80, 0}}, {{0, 60}, {60, 90}}},
        {"padding that reaches outside",
         100,
         {.padding = {-10, 0, -20, 0}, .expandWidth = true},
         {{0, 50, 0}},
         {{-10, 130}}},
        {"to the right", 200, {.align = Align::MiddleRight}, {{0, 50, 0}, {0, 80, 0}}, {{70, 50}, {120, 80}}},
    };
    for (auto& c : cases) {
        // The checks below compare by index, so a failure needs the name of its case.
        SCOPED_TRACE(c.name);
        Node& row = Box(stage.Root(), {c.width, 40});
        row.Add<HorizontalGroup>(c.style);
        for (auto [min, preferred, flexible] : c.items) {
            auto& element = row.AddChild().Add<LayoutElement>();
            element.SetMinWidth(min).SetPreferredWidth(preferred).SetFlexible({flexible, -1});
        }
        stage.Frame();
        for (size_t i = 0; i < c.places.size(); ++i) {
            Rect place = Place(row.Child(i));
            EXPECT_FLOAT_EQ(place.x, c.places[i][0]);
            EXPECT_FLOAT_EQ(place.width, c.places[i][1]);
        }
    }
}

TEST_F(LayoutTest, AlignsWithoutChangingSizes) {
    Node& row = Box(stage.Root(), {100, 60});
    auto& group = row.Add<HorizontalGroup>(LinearStyle{.controlWidth = false, .controlHeight = false});
    Node& item = Box(row, {20, 10});
    // A pivot away from the middle shows that the box is aligned, not the pivot.
    item.rect.SetPivot({0, 1});
    Node& outside = Box(row, {30, 30});
    // Ignored by the group, it keeps to the middle of the row at {35, 15} whatever the alignment.
    outside.Add<LayoutElement>().SetIgnored(true);
    for (int align = 0; align < 9; ++align) {
        group.SetChildAlign(Align(align));
        stage.Frame();
        // The remainder is the column and the quotient the row. A step is (100 - 20) / 2 = 40
        // across and (60 - 10) / 2 = 25 down, so 5 gives {80, 25}.
        EXPECT_EQ(Place(item), (Rect{align % 3 * 40.f, align / 3 * 25.f, 20, 10})) << align;
        EXPECT_EQ(Place(outside), (Rect{35, 15, 30, 30}));
    }
}

TEST_F(LayoutTest, FittersFollowTheirContentThroughNestedGroups) {
    Node& page = Box(stage.Root(), {200, 100});
    page.Add<VerticalGroup>(LinearStyle{.padding = Edges::All(10)});
    page.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    Node& card = page.AddChild();
    card.Add<VerticalGroup>(LinearStyle{.padding = Edges::Sides(40, 5)});
    auto& text = card.AddChild().Add<Letters>(10);
    Node& last = page.AddChild();
    last.Add<LayoutElement>().SetPreferredHeight(7);
    stage.Frame();
    // The letters get 200 - 20 - 80 = 100, one line. That is 20 and the card's 10, then 7 for the
    // last row and 20 of page padding: 57.
    EXPECT_EQ(page.rect.Size(), Vec2(200, 57));

    text.Set(15);
    stage.Frame();
    EXPECT_EQ(page.rect.Size(), Vec2(200, 77));
    EXPECT_EQ(Place(last).y, 60);

    // Leaves 60 for the text, six letters a line, so 15 letters take three lines and the page 97.
    page.rect.SetWidth(160); // fewer letters in a line
    stage.Frame();
    EXPECT_EQ(page.rect.Size(), Vec2(160, 97));

    card.SetActive(false);
    // Changed while switched off. The new count must be seen when the card returns: 100 letters at
    // six a line make 17 lines.
    text.Set(100);
    stage.Frame();
    EXPECT_EQ(page.rect.Size(), Vec2(160, 27));
    card.SetActive(true);
    stage.Frame();
    EXPECT_EQ(page.rect.Size(), Vec2(160, 27 + 10 + 20 * 17));
}

TEST_F(LayoutTest, FittersBelowStretchedNodesSeeTheirNewWidthInTheSameFrame) {
    Node& outer = Box(stage.Root(), {100, 100});
    Node& text = outer.AddChild().AddChild();
    // The node between has no layout part of its own; it passes the width on by its anchors alone.
    text.Parent()->rect.Fill();
    text.rect.SetAnchors({0, 1}, {1, 1});
    text.rect.SetSizeDelta({0, 0});
    text.Add<Letters>(10);
    text.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
    stage.Frame();
    EXPECT_EQ(text.rect.Size(), Vec2(100, 20));
    outer.rect.SetWidth(50);
    stage.Frame();
    // Five letters a line now, so two lines. The height must follow within the frame that brought
    // the new width.
    EXPECT_EQ(text.rect.Size(), Vec2(50, 40));
}

TEST_F(LayoutTest, NewSizesAreToldOnceAndAlsoAfterARebuild) {
    Node& column = Box(stage.Root(), {100, 400});
    column.Add<VerticalGroup>();
    auto& text = column.AddChild().Add<Letters>(10);
    Node& inside = text.node.AddChild();
    inside.rect.Fill();
    auto& log = inside.Add<SizeLog>();
    stage.Frame();
    EXPECT_THAT(log.heard, ElementsAre(Vec2{100, 20}));

    text.Set(11);
    column.RebuildLayout();
    EXPECT_THAT(log.heard, ElementsAre(Vec2{100, 20}, Vec2{100, 40}));
    stage.Frame();
    // Off and on again without a new size must not be told.
    column.SetActive(false);
    column.SetActive(true);
    stage.Frame();
    EXPECT_EQ(log.heard.size(), 2u);

    // A listener that comes later still hears the present size once, though nothing changed.
    auto& late = inside.Add<SizeLog>();
    stage.Frame();
    EXPECT_THAT(late.heard, ElementsAre(Vec2{100, 40}));
}

TEST_F(LayoutTest, WhoHearsOfANewSizeMayChangeOthersInTheSameFrame) {
    struct Follower : Component {
        Node* other = nullptr;
        // Changes a node in another branch, which may have been laid out already in this frame.
        // The column has to be done again: 30 * 2 puts the second box at 60, 50 * 2 at 100.
        void OnResized() override { other->rect.SetHeight(node.rect.Height() * 2); }
    };
    Node& column = Box(stage.Root(), {100, 400});
    column.Add<VerticalGroup>(LinearStyle{.controlHeight = false});
    Node& first = Box(column, {10, 10});
    Node& second = Box(column, {10, 10});
    Node& leader = Box(stage.Root(), {10, 30});
    leader.Add<Follower>().other = &first;
    stage.Frame();
    EXPECT_EQ(Place(second).y, 60);
    leader.rect.SetHeight(50);
    stage.Frame();
    EXPECT_EQ(Place(second).y, 100);
}

TEST_F(LayoutTest, OnlyWhatChangedIsAskedAgain) {
    Node& column = Box(stage.Root(), {100, 400});
    column.Add<VerticalGroup>();
    std::vector<Letters*> rows;
    for (int i = 0; i < 3; ++i)
        rows.push_back(&column.AddChild().Add<Letters>(5));
    stage.Frame();
    for (auto* row : rows)
        row->asked = 0;
    rows[1]->Set(12);
    stage.Frame();
    // A second frame shows that the answers are kept. The changed row was asked twice in all, once
    // for each axis.
    stage.Frame();
    EXPECT_EQ(rows[0]->asked, 0);
    EXPECT_EQ(rows[1]->asked, 2);
    EXPECT_EQ(rows[2]->asked, 0);
    EXPECT_EQ(Place(rows[2]->node).y, 60);
}

TEST_F(LayoutTest, ACloneIsLaidOutAlike) {
    Node& column = Box(stage.Root(), {100, 100});
    column.Add<VerticalGroup>(
        LinearStyle{.padding = Edges::All(3), .spacing = 4, .align = Align::LowerRight});
    column.AddChild().Add<LayoutElement>().SetPreferred({20, 10});
    column.AddChild().Add<LayoutElement>().SetPreferred({30, 20}).SetFlexible({1, -1});
    // Cloned before the first frame, so the copy has to work out its places itself.
    Node& copy = column.CloneLook(stage.Root());
    stage.Frame();
    EXPECT_EQ(Places(column), Places(copy));
    // Right edge 100 - 3 - 20 = 77. The rows take 10 + 4 + 20 = 34 and end at 97, so the first
    // begins at 63.
    EXPECT_EQ(Place(copy.Child(0)), (Rect{77, 63, 20, 10}));
}

} // namespace
} // namespace Engine
