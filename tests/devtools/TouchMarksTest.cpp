/*
 * Checks the marks that show where fingers touch the screen. The fixture binds the template before
 * it makes the check that switches the marks on, and the tests then feed fingers to the stage's
 * input and compare the places of the marks found in the tree.
 */
#include "devtools/touches/TouchIndicatorsCheck.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::IsEmpty;
using testing::SizeIs;
using testing::UnorderedElementsAre;

struct TouchMarks : testing::Test {
    TouchMarks() {
        BindTemplate<TouchIndicators>(stage.container);
        check = stage.container.New<TouchIndicatorsCheck>();
        check->CheckWhetherToShowTouchIndicators();
        stage.Advance();
    }
    void Down(int finger, Vec2 place) {
        stage.stage.input.Down(finger, place);
        stage.Advance();
    }
    void Up(int finger, Vec2 place) {
        stage.stage.input.Up(finger, place);
        stage.Advance();
    }
    // The order of the marks isn't fixed by anything here, so the tests compare them unordered.
    std::vector<Vec2> Marks() {
        std::vector<Vec2> places;
        for (auto* mark : stage.Root().GetInChildren<TouchIndicator>())
            places.push_back(mark->node.rect.Position());
        return places;
    }
    ToolkitStage stage;
    std::shared_ptr<TouchIndicatorsCheck> check;
};

TEST_F(TouchMarks, FollowFingersAndStayForAMomentWhereOneWasLifted) {
    Down(1, {10, 20});
    Down(2, {-50, 0});
    stage.stage.input.Move(2, {-60, 5});
    stage.Advance();
    EXPECT_THAT(Marks(), UnorderedElementsAre(Vec2{10, 20}, Vec2{-60, 5}));
    Up(1, {10, 20});
    // One frame after the lift the mark is still there. After 0.3 seconds more it is gone, while
    // the other finger keeps its own.
    EXPECT_THAT(Marks(), SizeIs(2));
    stage.Advance(0.3f);
    EXPECT_THAT(Marks(), UnorderedElementsAre(Vec2{-60, 5}));
    Up(2, {-60, 5});
    stage.Advance(0.3f);
    EXPECT_THAT(Marks(), IsEmpty());
}

TEST_F(TouchMarks, QuickTapsShareTheFadingMarks) {
    // Goes to the input directly, since Down and Up would each let a frame pass. All twelve taps
    // fall into one frame.
    for (int i = 0; i < 12; ++i) {
        stage.stage.input.Down(1, {float(i), 0});
        stage.stage.input.Up(1, {float(i), 0});
    }
    stage.Advance();
    auto marks = Marks();
    // Ten marks are the limit, so the last two taps take over the oldest ones: those at 0 and 1
    // give way to 10 and 11.
    EXPECT_THAT(marks, SizeIs(10));
    EXPECT_THAT(marks, testing::Contains(Vec2{11, 0}));
    EXPECT_THAT(marks, testing::Not(testing::Contains(Vec2{1, 0})));
}

TEST_F(TouchMarks, CanBeSwitchedOff) {
    Down(1, {10, 20});
    check->ToggleTouchIndicators();
    // No Advance before this, so the marks must vanish at once, even under a finger that is still
    // down.
    EXPECT_THAT(Marks(), IsEmpty());
}

} // namespace
} // namespace Tavro::UI
