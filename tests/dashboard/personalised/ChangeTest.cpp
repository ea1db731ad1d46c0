#include "dashboard/personalised/Change.h"
#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/WeekOneDashboard.h"
#include "session/SessionWorld.h"
#include "session/state/PersonalizedDashboardState.h"

#include <gtest/gtest.h>

namespace Tavro::UI {

void PrintTo(Change change, std::ostream* out) {
    static constexpr const char* names[]{"None", "Lesson", "Day", "Week", "Level", "Programme"};
    *out << names[int(change)];
}

namespace {

using namespace Model;
using Status = UserProgramItemStatus;

/// Where a learner stands.
struct Place {
    int day;
    int week;
    Status basic = Status::InProgress;
    Status advanced = Status::NotStarted;
    int step = 0; ///< of the first week
};

void Show(PersonalizedDashboardState& state, const char* version, const Place& place) {
    auto third = Make(PersonalizedDashboardV3Response{
        .practiceDay = Make(PracticeDayV3{.number = place.day}),
        .practiceWeek = Make(Model::PracticeWeek{.activePracticeWeek = place.week}),
        .userProgram = Make(UserProgramV3{
            .userProgramItems = {
                Make(UserProgramItemV3{.status = place.basic, .level = GoalLevel::Basic}),
                Make(UserProgramItemV3{.status = place.advanced, .level = GoalLevel::Advanced})}})});
    if (version == std::string("2")) {
        auto level = Make(UserProgramItem{.status = place.advanced, .userLevel = UserLevel::Advanced});
        state.SetResponse(Make(PersonalizedDashboardResponse{
            .practiceDay = Make(Model::PracticeDay{.number = place.day}),
            .weeklyGoal =
                Make(Model::WeeklyGoal{.progress = Make(Fraction{.numerator = 1, .denominator = 3})}),
            .userProgram = Make(UserProgram{.userProgramItems = {level}})}));
    } else if (version == std::string("3")) {
        state.SetResponse(third);
    } else {
        auto week = Make(WeekOneDashboardPostInfoPracticeWeek{.activePracticeDay = place.day});
        auto days = Make(WeekOneDashboardItemGroup{});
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

TEST(Change, TheGreatestOneIsTold) {
    struct Case {
        const char* version;
        Place before, after;
        Change told;
    };
    const auto done = Status::Completed;
    for (auto& [version, before, after, told] : {
             Case{"3", {17, 3}, {17, 3}, Change::None},
             Case{"3", {17, 3}, {18, 3}, Change::Day},
             Case{"3", {21, 3}, {22, 4}, Change::Week},
             Case{"3", {42, 6}, {43, 7, done}, Change::Level},
             Case{"3", {42, 6}, {42, 6, done}, Change::Level},
             Case{"3", {168, 24, done}, {169, 24, done, done}, Change::Programme},
             Case{"3", {169, 24, done, done}, {169, 24, done, done}, Change::None},
             Case{"2", {3, 1}, {3, 1}, Change::None},
             Case{"2", {3, 1}, {4, 1}, Change::Day},
             Case{"2", {168, 24}, {169, 24, done, done}, Change::None},
             Case{"7", {2, 1, {}, {}, 3}, {2, 1, {}, {}, 3}, Change::None},
             Case{"7", {2, 1, {}, {}, 3}, {2, 1, {}, {}, 4}, Change::Lesson},
             Case{"7", {2, 1, {}, {}, 5}, {3, 1, {}, {}, 6}, Change::Day},
             Case{"7", {3, 1, {}, {}, 8}, {-1, 2, {}, {}, 9}, Change::Week},
         }) {
        SessionWorld world;
        world.SignIn({.personalizedDashboard =
                          Make(UserFeaturesPersonalizedDashboard{.version = version, .on = true})});
        auto& state = world.Get<PersonalizedDashboardState>();
        Show(state, version, before);
        state.UpdateOldResponse();
        Show(state, version, after);
        EXPECT_EQ(ChangeOf(state), told) << version << ": day " << before.day << " to " << after.day;
        state.ClearOldResponse();
        EXPECT_EQ(ChangeOf(state), Change::None);
    }
}

} // namespace
} // namespace Tavro::UI
