/*
 * Checks a scrolling column whose text fades at an edge where more is hidden. The fixture fills
 * the column with numbered lines, drags it and reads the fades, the scroll bars and ShowsEnd,
 * which have to agree with each other. Fill and Drag both advance the stage, so tests read a state
 * that has been laid out and come to rest.
 */
#include "ui/widgets/SoftScroll.h"

#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/ScrollArea.h"
#include "engine/layout/ScrollBar.h"
#include "engine/text/Label.h"
#include "ui/testing/ToolkitStage.h"

#include <gtest/gtest.h>

namespace Tavro::UI {
namespace {

/// Lines 26 high in a window of 300, with blank room above and below.
struct SoftScrollTest : testing::Test {
    void Fill(int lines) {
        // Old lines go first, so a test can call Fill again to change the length while the scroll
        // position is kept.
        scroll.Column().Target().DestroyChildren();
        for (int i = 1; i <= lines; ++i)
            scroll.Column().Text(Type::lead, "Line " + std::to_string(i));
        stage.Advance();
    }
    void Drag(float up) {
        stage.DragFrom({0, 0}, {0, up}, 0.5f);
        stage.Advance(2);
    }
    bool HasMarks() { return !scroll.node.GetInChildren<ScrollBar>().empty(); }
    /// How strongly the text fades at the upper and the lower edge.
    std::pair<float, float> Fading() {
        auto edges = scroll.node.GetInChildren<Engine::Group>();
        return {edges.at(0)->Alpha(), edges.at(1)->Alpha()};
    }

    // The stage has to be declared before the scroll, which is built on its root.
    ToolkitStage stage;
    SoftScroll& scroll = Build(stage.Root())
                             .At(0, 256, 375, 300)
                             .Add<SoftScroll>(SoftScroll::Style{.column = {.padding = {32, 16, 32, 60}}});
};

TEST_F(SoftScrollTest, TellsWhatIsHidden) {
    Fill(30);
    EXPECT_FALSE(scroll.ShowsEnd().Get());
    EXPECT_EQ(Fading(), std::pair(0.f, 1.f));
    Drag(200);
    EXPECT_EQ(Fading(), std::pair(1.f, 1.f));
    EXPECT_FALSE(scroll.ShowsEnd().Get());
    while (!scroll.ShowsEnd().Get()) {
        // The lower fade may not vanish with the last line in view while ShowsEnd still denies the
        // end.
        EXPECT_FALSE(stage.Sees("Line 30") && Fading().second == 0);
        stage.DragFrom({0, 0}, {0, 20}, 1);
    }
    EXPECT_TRUE(stage.Sees("Line 30"));
    EXPECT_EQ(Fading(), std::pair(1.f, 0.f));

    scroll.ShowBeginning();
    EXPECT_EQ(Fading(), std::pair(0.f, 1.f));
}

TEST_F(SoftScrollTest, RoundingIsNoMovement) {
    auto& column = scroll.Column().Target().Add<LayoutElement>();
    for (int i = 0; i < 100; ++i) {
        // Window and content get uneven heights that differ by a trace: at i = 99 they are 335.63
        // and about 336.92. The position must stay exactly 1, the top.
        float height = 200 + 1.37f * float(i);
        scroll.node.rect.SetHeight(height);
        scroll.node.rect.SetY(-height * 1.1f);
        column.SetMinHeight(height + 0.013f * float(i));
        stage.Advance();
        EXPECT_EQ(scroll.Area().Vertical(), 1);
    }
}

TEST_F(SoftScrollTest, ContentThatFitsStandsStill) {
    // 16 of padding and 11 × 26 make 302, just over the window's 300; a twelfth line makes 328 and
    // has to scroll.
    Fill(11); // only its blank room and the air below the last letters are beyond the edge
    EXPECT_TRUE(scroll.ShowsEnd().Get());
    EXPECT_FALSE(HasMarks());
    float before = scroll.Column().Target().rect.Position().y;
    Drag(100);
    EXPECT_EQ(scroll.Column().Target().rect.Position().y, before);

    Fill(12);
    EXPECT_TRUE(HasMarks());
    EXPECT_FALSE(scroll.ShowsEnd().Get());
    Drag(100);
    // The column is still scrolled from the drag when it becomes short.
    Fill(3);
    EXPECT_TRUE(stage.Sees("Line 1")) << "shorter content begins at the top";
    EXPECT_FALSE(HasMarks());
}

} // namespace
} // namespace Tavro::UI
