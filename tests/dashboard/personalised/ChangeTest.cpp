/*
 * Compares two states of a learner's dashboard and checks which change is told. Show() turns a
 * short description of a place into the response of one of three layouts. The test shows the place
 * before, has the state keep it as the old response, shows the place after and asks ChangeOf().
 * When several things changed at once, the greatest is expected, and without an old response there
 * is no change.
 */
#include "dashboard/personalised/Change.h"
#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/WeekOneDashboard.h"
#include "session/SessionWorld.h"
#include "session/state/PersonalizedDashboardState.h"

#include <gtest/gtest.h>

namespace Tavro::UI {

// The test framework finds this by the namespace of Change, so it can't move into the unnamed one
// below. The names are indexed by the enum's value and must keep its order.
void PrintTo(Change change, std::ostream* out) {
    static constexpr const char* names[]{"None", "Lesson", "Day", "Week", "Level", "Programme"};
    *out << names[int(change)];
}

namespace {

using namespace Model;
using Status = UserProgramItemStatus;
using Layout = PersonalizedDashboardState::Layout;

/// Where a learner stands.
struct Place {
    int day;
    int week;
    Status basic = Status::InProgress;
    Status advanced = Status::NotStarted;
    int step = 0; ///< of the first week
};

// Each layout takes what it can carry: the first uses the day and the advanced status and ignores
// the week, the basic status and the step.
void Show(PersonalizedDashboardState& state, Layout layout, const Place& place) {
    // Built for each layout because the first week's response contains a whole third-layout
    // response as well.
    auto third = Make(PersonalizedDashboardV3Response{
        .practiceDay = Make(PracticeDayV3{.number = place.day}),
        .practiceWeek = Make(Model::PracticeWeek{.activePracticeWeek = place.week}),
        .userProgram = Make(UserProgramV3{
            .userProgramItems = {
                Make(UserProgramItemV3{.status = place.basic, .level = GoalLevel::Basic}),
                Make(UserProgramItemV3{.status = place.advanced, .level = GoalLevel::Advanced})}})});
    switch (layout) {
    case Layout::First: {
        auto level = Make(UserProgramItem{.status = place.advanced, .userLevel = UserLevel::Advanced});
        state.SetResponse(Make(PersonalizedDashboardResponse{
            .practiceDay = Make(Model::PracticeDay{.number = place.day}),
            .weeklyGoal =
                Make(Model::WeeklyGoal{.progress = Make(Fraction{.numerator = 1, .denominator = 3})}),
            .userProgram = Make(UserProgram{.userProgramItems = {level}})}));
        break;
    }
    case Layout::Third: state.SetResponse(third); break;
    case Layout::WeekOne: {
        auto week = Make(WeekOneDashboardPostInfoPracticeWeek{.activePracticeDay = place.day});
        auto days = Make(WeekOneDashboardItemGroup{});
        // Nine steps in a single group, so the steps 3 to 9 used by the cases below all have an
        // item.
        for (int step = 1; step <= 9; ++step)
            days->items.Add(Make(WeekOneDashboardItem{.step = step,
                                                      .exerciseFlow = Make(ExerciseFlowDashboardItem{
                                                          .lesson = Make(PersonalizedDashboardLesson{})})}));
        state.SetResponse(Make(WeekOnePersonalizedDashboardResponse{
            .weekOneDashboard = Make(WeekOneDashboardResponse{
                .state = Make(WeekOneState{.step = place.step}),
                .dashboard = Make(
                    WeekOneDashboard{.itemGroups = {days},
                                     .postInfo = Make(WeekOneDashboardPostInfo{.practiceWeek = week})})}),
            .personalisedDashboard = third}));
    }
    }
    // Makes sure the response led to the intended layout. A failure here leaves only this
    // function; the test itself goes on.
    ASSERT_EQ(state.GetLayout(), layout);
}

TEST(Change, TheGreatestOneIsTold) {
    struct Case {
        Layout layout;
        Place before, after;
        Change told;
    };
    const auto done = Status::Completed;
    for (auto& [layout, before, after, told] : {
             // The numbers are day and week. From {21, 3} to {22, 4} both move, and the week is
             // told. From {42, 6} to {43, 7, done} the finished basic level outranks both. In the
             // first-week cases, {} value-initialises a status instead of taking the default from
             // Place, and the last number is the step.
             Case{Layout::Third, {17, 3}, {17, 3}, Change::None},
             Case{Layout::Third, {17, 3}, {18, 3}, Change::Day},
             Case{Layout::Third, {21, 3}, {22, 4}, Change::Week},
             Case{Layout::Third, {42, 6}, {43, 7, done}, Change::Level},
             Case{Layout::Third, {42, 6}, {42, 6, done}, Change::Level},
             Case{Layout::Third, {168, 24, done}, {169, 24, done, done}, Change::Programme},
             Case{Layout::Third, {169, 24, done, done}, {169, 24, done, done}, Change::None},
             Case{Layout::First, {3, 1}, {3, 1}, Change::None},
             Case{Layout::First, {3, 1}, {4, 1}, Change::Day},
             Case{Layout::First, {168, 24}, {169, 24, done, done}, Change::None},
             Case{Layout::WeekOne, {2, 1, {}, {}, 3}, {2, 1, {}, {}, 3}, Change::None},
             Case{Layout::WeekOne, {2, 1, {}, {}, 3}, {2, 1, {}, {}, 4}, Change::Lesson},
             Case{Layout::WeekOne, {2, 1, {}, {}, 5}, {3, 1, {}, {}, 6}, Change::Day},
             Case{Layout::WeekOne, {3, 1, {}, {}, 8}, {-1, 2, {}, {}, 9}, Change::Week},
         }) {
        // A new world for each case, so that no old response is carried over.
        SessionWorld world;
        auto& state = world.Get<PersonalizedDashboardState>();
        Show(state, layout, before);
        // Has to come between the two calls of Show(): it keeps the first response for the
        // comparison before the second takes its place.
        state.UpdateOldResponse();
        Show(state, layout, after);
        EXPECT_EQ(ChangeOf(state), told) << int(layout) << ": day " << before.day << " to " << after.day;
        state.ClearOldResponse();
        EXPECT_EQ(ChangeOf(state), Change::None);
    }
}

} // namespace
} // namespace Tavro::UI
