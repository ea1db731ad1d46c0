/*
 * Checks scrolling on two levels: the bare arithmetic of a glide, stepped by hand, and a live area
 * moved by touches, the wheel and direct calls. The fixture puts ten rows of 60 into a view 300
 * high, which leaves 300 units to scroll, so a vertical share of 1 means a place of 0 and a share
 * of 0 means -300. SetVertical shows at once, while touches and changes to the tree get frames
 * before the tests measure. A drag leaves the finger down until Release.
 */
#include "engine/layout/ScrollArea.h"
#include "engine/draw/Group.h"
#include "engine/layout/ContentFitter.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/layout/ScrollBar.h"

#include "engine/LayoutTest.h"

#include <gmock/gmock.h>

namespace Engine {
namespace {

// Both runs last one second. The speed falls to 0.135 of itself in that time, a decay of
// exp(-2.0025 t), and the way covered is the speed lost divided by that rate: 865 / 2.0025, about
// 432. With 5000 units of room no edge takes part.
TEST(ScrollPhysics, AThrowSlowsDownAlikeAtAnyFrameRate) {
    ScrollState coarse{0, 1000}, fine{0, 1000};
    for (int i = 0; i < 10; ++i)
        coarse = Glide(coarse, 5000, 0.1f);
    for (int i = 0; i < 100; ++i)
        fine = Glide(fine, 5000, 0.01f);
    EXPECT_NEAR(coarse.velocity, 135, 0.1f);
    EXPECT_NEAR(coarse.offset, 865 / 2.0025f, 0.5f);
    EXPECT_NEAR(coarse.offset, fine.offset, 0.1f);
}

TEST(ScrollPhysics, EdgesGiveWayAndPullBack) {
    struct Case {
        ScrollState from;
        bool elastic;
        float rest;
        bool overshoots;
    };
    for (Case c :
         {Case{{-80, 0}, true, 0, true}, Case{{260, 0}, true, 200, true}, Case{{150, 2000}, true, 200, true},
          Case{{150, 2000}, false, 200, false}, Case{{50, -2000}, false, 0, false}}) {
        ScrollState now = c.from;
        float furthest = 0;
        int frames = 0;
        // Rest has to be reached exactly, not nearly, or the loop runs out at 120 frames and
        // misses the limit of 60, one second. The distance beyond the edge is measured after a
        // step, so a case that starts outside counts as overshooting too.
        do {
            now = Glide(now, 200, 1 / 60.f, c.elastic);
            furthest = std::max(furthest, std::abs(BeyondEdge(now.offset, 200)));
        } while (!(now == ScrollState{c.rest, 0}) && ++frames < 120);
        EXPECT_LT(frames, 60) << c.from.offset;
        EXPECT_EQ(furthest > 0, c.overshoots);
        EXPECT_LT(furthest, 150);
    }
    // Within the range the offset is taken as it is. Beyond it a pull gives less and less: 100
    // past the edge shows as about 46.5, and even a million stays short of 300.
    EXPECT_EQ(HeldOffset(120, 200, 300), 120);
    EXPECT_NEAR(HeldOffset(-100, 200, 300), -46.5f, 0.1f);
    EXPECT_GT(HeldOffset(-1e6f, 200, 300), -300);
}

class ScrollTest : public LayoutTest {
protected:
    Node& view = Box(stage.Root(), {200, 300});
    ScrollArea& area = view.Add<ScrollArea>();
    Node& column = view.AddChild("column");

    void SetUp() override {
        // Anchored and pivoted at its top, the column grows downwards when rows are added, and its
        // top edge stays where it was.
        column.rect.SetAnchors({0, 1}, {1, 1});
        column.rect.SetPivot({0.5f, 1});
        column.rect.SetSizeDelta({0, 0});
        column.Add<VerticalGroup>(LinearStyle{.expandWidth = true});
        column.Add<ContentFitter>(FitTo::Nothing, FitTo::Preferred);
        AddRows(10);
        area.SetContent(column);
        Frames(1);
    }
    void AddRows(int count) {
        while (count--)
            column.AddChild().Add<LayoutElement>().SetPreferredHeight(60);
    }
    void Frames(int count) {
        while (count--)
            app.Advance();
    }
    void Drag(Vec2 way, int frames = 6, Vec2 from = {}) {
        stage.input.Down(1, from);
        for (int i = 1; i <= frames; ++i) {
            stage.input.Move(1, from + way * (float(i) / float(frames)));
            Frames(1);
        }
    }
    void Release(Vec2 at) {
        stage.input.Up(1, at);
        Frames(1);
    }
};

TEST_F(ScrollTest, ContentFollowsTheFingerGlidesAndComesToRest) {
    std::vector<float> told;
    area.moved.Subscribe(area.life, [&](Vec2 position) { told.push_back(position.y); });
    EXPECT_EQ(area.Vertical(), 1);
    EXPECT_FALSE(area.Dragging());

    Drag({0, 60});
    EXPECT_TRUE(area.Dragging());
    EXPECT_NEAR(Place(column).y, -50, 0.01f); // less the way to the threshold
    Release({0, 60});
    EXPECT_GT(area.Velocity().y, 100);
    Frames(300);
    EXPECT_EQ(area.Velocity(), Vec2());
    EXPECT_LT(Place(column).y, -80);
    EXPECT_FALSE(stage.NeedsFrame());
    EXPECT_TRUE(std::is_sorted(told.rbegin(), told.rend()));
    EXPECT_EQ(told.back(), area.Vertical());

    // A finger that rests before it lets go doesn't throw.
    area.SetVertical(1);
    Drag({0, 60});
    Frames(60);
    Release({0, 60});
    Frames(60);
    EXPECT_NEAR(Place(column).y, -50, 0.5f);
}

TEST_F(ScrollTest, TellsThatContentIsPulledThoughItFits) {
    // Five rows of 60 fill the 300 exactly, so there is nothing to scroll and just the pull beyond
    // the edge is left to tell of.
    for (int i = 0; i < 5; ++i)
        column.Child(0).Destroy();
    Frames(2);
    std::vector<float> told;
    area.moved.Subscribe(area.life, [&](Vec2) { told.push_back(Place(column).y); });
    Drag({0, -60});
    Release({0, -60});
    Frames(60);
    ASSERT_FALSE(told.empty());
    EXPECT_GT(std::ranges::max(told), 10);
    EXPECT_NEAR(told.back(), 0, 0.01f) << "also that it is back";
}

TEST_F(ScrollTest, ContentBeyondAnEdgeComesBack) {
    Drag({0, -200});
    EXPECT_GT(Place(column).y, 50);
    EXPECT_LT(Place(column).y, 150);
    Release({0, -200});
    Frames(60);
    EXPECT_NEAR(Place(column).y, 0, 0.01f);
    EXPECT_FALSE(stage.NeedsFrame());

    area.SetVertical(0);
    EXPECT_FLOAT_EQ(Place(column).y, -300);
    for (int i = 0; i < 3; ++i)
        column.Child(0).Destroy();
    // Seven rows leave 420 - 300 = 120 to scroll, so the area stands 180 beyond its new edge and
    // has to spring back.
    Frames(60);
    EXPECT_NEAR(Place(column).y, -120, 0.01f);
    EXPECT_NEAR(area.Vertical(), 0, 0.001f);
}

TEST_F(ScrollTest, OnlyRowsInSightAreDrawn) {
    struct Ink : Component {
        mutable int drawn = 0;
        Rect extra;
        void Draw(Painter&) const override { ++drawn; }
        Rect DrawnBox() const override { return extra.Empty() ? node.rect.Box() : extra; }
    };
    auto drawn = [](Ink& ink, auto change) {
        ink.drawn = 0;
        change();
        return ink.drawn > 0;
    };
    view.Add<Mask>();
    Node& row = column.Child(8); // 480 to 540 from the top, of which 300 are in sight
    Node& part = row.AddChild();
    part.rect.Fill();
    Ink& ink = part.Add<Ink>();
    Frames(1);
    // A share of 0.99 moves the content by 3, which is a change but far from the row at 480. At
    // 0.1 the view covers 270 to 570, and the row is in it.
    EXPECT_FALSE(drawn(ink, [&] { area.SetVertical(0.99f), Frames(1); }));
    EXPECT_TRUE(drawn(ink, [&] { area.SetVertical(0.1f), Frames(1); }));
    EXPECT_FALSE(drawn(ink, [&] { area.SetVertical(1), Frames(1); }));
    // Moved up by 250, the part covers 230 to 290 while its row stays out of sight, so a row's own
    // box doesn't decide for its children.
    EXPECT_TRUE(drawn(ink, [&] { part.rect.SetPosition({0, 250}), Frames(1); }));
    EXPECT_FALSE(drawn(ink, [&] { part.rect.SetPosition({}), Frames(1); }));
    EXPECT_TRUE(drawn(ink, [&] { row.SetSiblingIndex(1), Frames(1); }));
    EXPECT_FALSE(drawn(ink, [&] { row.MoveToFront(), Frames(1); }));
    EXPECT_TRUE(drawn(ink, [&] { view.rect.SetHeight(1200), Frames(1); }));
    EXPECT_FALSE(drawn(ink, [&] { view.rect.SetHeight(300), Frames(1); }));
    // What is drawn may reach beyond the node. A plain field tells nobody of its change, so the
    // part is moved by 1 as well.
    ink.extra = {0, 0, 10, 400};
    EXPECT_TRUE(drawn(ink, [&] { part.rect.SetPosition({1, 0}), Frames(1); }));
}

TEST_F(ScrollTest, TheBarShowsWhatIsInViewAndHides) {
    Node& track = Box(view, {4, 100});
    auto& bar = track.Add<ScrollBar>();
    area.SetBar(bar);
    area.SetVertical(0.5f);
    Frames(1);
    // Half of the content is in view, so the thumb takes 50 of the track's 100, and halfway down
    // it has 25 free on either side.
    EXPECT_EQ(Place(bar.thumb), (Rect{0, 25, 4, 50}));
    for (int i = 0; i < 6; ++i)
        column.Child(0).Destroy();
    Frames(60);
    EXPECT_FALSE(track.ActiveSelf());
    EXPECT_NEAR(Place(column).y, 0, 0.01f);
    AddRows(10);
    Frames(1);
    EXPECT_TRUE(track.ActiveSelf());
}

TEST_F(ScrollTest, ADragMovesOnlyTheAreaOfItsDirection) {
    // A row that scrolls sideways, in a column that scrolls up and down.
    Node& strip = column.Child(2);
    auto& sideways = strip.Add<ScrollArea>();
    sideways.horizontal = true;
    sideways.vertical = false;
    Node& pictures = Box(strip, {900, 60});
    pictures.rect.SetPivot({0, 0.5f});
    sideways.SetContent(pictures);
    sideways.SetHorizontal(0);
    Vec2 on = strip.rect.CanvasCentre();

    Drag({-50, 20}, 6, on);
    Release(on + Vec2{-50, 20});
    EXPECT_GT(sideways.Horizontal(), 0.02f);
    EXPECT_EQ(area.Vertical(), 1);

    sideways.Stop();
    float before = sideways.Horizontal();
    Drag({-20, 50}, 6, on);
    EXPECT_EQ(sideways.Horizontal(), before);
    EXPECT_LT(area.Vertical(), 1);
    EXPECT_FALSE(sideways.Dragging());
    Release(on);

    area.Stop();
    // The strip under the pointer doesn't scroll up and down, so the wheel's turn has to pass on
    // to the column's area.
    stage.input.Scroll(strip.rect.CanvasCentre(), {0, -40});
    float top = Place(column).y;
    Frames(1);
    EXPECT_NEAR(Place(column).y, top - 40, 0.01f);
}

TEST_F(ScrollTest, ADisabledAreaStandsStillButCanBeMoved) {
    area.SetVelocity({0, 800});
    Frames(2);
    area.SetEnabled(false);
    float there = Place(column).y;
    Frames(5);
    EXPECT_EQ(Place(column).y, there);
    area.SetVertical(0);
    EXPECT_FLOAT_EQ(Place(column).y, -300);
    // The speed from before must not come back with the area: it would carry the content past the
    // edge at -300.
    area.SetEnabled(true);
    Frames(5);
    EXPECT_FLOAT_EQ(Place(column).y, -300);
}

} // namespace
} // namespace Engine
