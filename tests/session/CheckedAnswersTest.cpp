/*
 * Checks what CheckAnswer makes of dashboard answers that are incomplete or contradict themselves.
 * Each test parses JSON, lets CheckAnswer repair the answer in place and looks at the result. An
 * answer with nothing to show is refused with an ApiException, while smaller gaps are filled, null
 * entries dropped and numbers brought into range.
 */
#include "session/state/CheckedAnswers.h"

#include "client/core/ApiException.h"
#include "model/record/Record.h"
#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/WeekOneDashboard.h"

#include <gtest/gtest.h>

namespace Tavro {
namespace {

using namespace Model;

// Returns the answer as repaired, or lets the ApiException through when there is nothing to show.
template<class Answer>
Ref<Answer> Checked(const std::string& json) {
    auto answer = FromJson<Answer>(json);
    CheckAnswer(*answer);
    return answer;
}

TEST(CheckedAnswers, HaveAPage) {
    using Classic = DashboardResponse;
    using First = PersonalizedDashboardResponse;
    using Third = PersonalizedDashboardV3Response;
    using WeekOne = WeekOnePersonalizedDashboardResponse;
    struct Case {
        const char* json;
        // A plain function pointer, so that the four answer types fit in one table; the lambdas
        // below convert to it because they capture nothing.
        void (*check)(const std::string&);
        bool hasPage;
    };
    auto classic = [](auto& json) { Checked<Classic>(json); };
    auto first = [](auto& json) { Checked<First>(json); };
    auto third = [](auto& json) { Checked<Third>(json); };
    auto weekOne = [](auto& json) { Checked<WeekOne>(json); };
    // A programme that is completed counts as a page even without lessons.
    constexpr auto finished = R"({"userProgram":{"userProgramItems":[{"status":"Completed"}]}})";
    // Null entries don't count: a goal whose only course is null is refused, while one real course
    // in any goal is enough. The first week is accepted for a lesson of its own or for one in the
    // programme, but a step alone isn't enough.
    for (auto& [json, check, hasPage] : {
             Case{"{}", classic, false},
             Case{R"({"goals":[null,{"courses":[null]}]})", classic, false},
             Case{R"({"goals":[{},{"courses":[{}]}]})", classic, true},
             Case{"{}", first, false},
             Case{R"({"practiceDay":{"lessons":[null]},"userProgram":{"userProgramItems":[]}})", first,
                  false},
             Case{R"({"practiceDay":{"lessons":[{}]}})", first, true},
             Case{finished, first, true},
             Case{"{}", third, false},
             Case{R"({"practiceDay":{"lessons":[{}]}})", third, true},
             Case{finished, third, true},
             Case{"{}", weekOne, false},
             Case{R"({"weekOneDashboard":{"state":{"step":1}},"personalisedDashboard":{}})", weekOne, false},
             Case{R"({"personalisedDashboard":{"practiceDay":{"lessons":[{}]}}})", weekOne, true},
             Case{R"({"weekOneDashboard":{"state":{"step":1},"dashboard":{"itemGroups":[{"items":[
                      {"exerciseFlow":{"lesson":{}}}]}]}}})",
                  weekOne, true},
         }) {
        bool accepted = true;
        try {
            // Only an ApiException counts as a refusal; any other exception fails the test.
            check(json);
        } catch (const Client::ApiException&) {
            accepted = false;
        }
        EXPECT_EQ(accepted, hasPage) << json;
    }
}

TEST(CheckedAnswers, HaveNeitherHolesNorOddNumbers) {
    auto classic = Checked<DashboardResponse>(
        R"({"goals":[null,{"id":7,"courses":[null,{"lessons":[null]}]},{"id":8}],"selectedGoalId":9})");
    // Of three goals the null is dropped, while goal 8 stays although it has no courses. No goal
    // has the selected id 9, so the first one, 7, is selected.
    ASSERT_EQ(classic->goals.size(), 2);
    EXPECT_EQ(classic->selectedGoalId, 7);
    EXPECT_EQ(classic->goals[0]->level, GoalLevel::Elementary);
    ASSERT_EQ(classic->goals[0]->courses.size(), 1);
    EXPECT_TRUE(classic->goals[0]->courses[0]->lessons.empty());

    auto first = Checked<PersonalizedDashboardResponse>(
        R"({"practiceDay":{"lessons":[{}]},"weeklyGoal":{"progress":{"numerator":6,"denominator":5}}})");
    // Progress beyond the goal is left as it is, 6 of 5.
    EXPECT_EQ(first->weeklyGoal->progress->numerator, 6) << "a day more than was wanted";

    auto third = Checked<PersonalizedDashboardV3Response>(R"({
        "practiceDay":{"lessons":[null,{"title":"Pan"}],"activeLessonIndex":3},
        "practiceWeek":{"firstPracticeDay":8,"lastPracticeDay":7},
        "userProgram":{"userProgramItems":[
            {"firstPracticeWeek":7,"lastPracticeWeek":1,"progress":{"numerator":-3}},null]}})");
    EXPECT_EQ(third->practiceDay->lessons.size(), 1);
    // With the null gone one lesson is left, so index 3 points past the end and becomes 0.
    EXPECT_EQ(third->practiceDay->activeLessonIndex, 0);
    // A last day before the first, 7 before 8, is raised to the first. The same happens to the
    // weeks below, where 1 becomes 7.
    EXPECT_EQ(third->practiceWeek->lastPracticeDay, 8);
    // Progress that wasn't sent is filled in with a denominator of 1, so it can be divided by.
    EXPECT_EQ(third->practiceWeek->progress->denominator, 1);
    ASSERT_EQ(third->userProgram->userProgramItems.size(), 1);
    auto& level = *third->userProgram->userProgramItems[0];
    EXPECT_EQ(level.status, UserProgramItemStatus::NotStarted);
    EXPECT_EQ(level.lastPracticeWeek, 7);
    // Negative progress, here -3, becomes 0.
    EXPECT_EQ(level.progress->numerator, 0);
    EXPECT_TRUE(third->userProgram->bottomDescription->details);
}

// Without steps, or one that comes next, it would be a dead end. The programme has lessons, too.
TEST(CheckedAnswers, HaveAFirstWeekOnlyIfItLeadsOn) {
    // The state text brings its own comma, so an empty one still leaves valid JSON. -1 means that
    // the first week was dropped and only the programme is left.
    auto stepAfter = [](const std::string& state) {
        auto answer = Checked<WeekOnePersonalizedDashboardResponse>(
            R"({"personalisedDashboard":{"practiceDay":{"lessons":[{}]}},"weekOneDashboard":{)" + state +
            R"("dashboard":{"itemGroups":[null,{"items":[{"step":5,"exerciseFlow":{"lesson":{}}},
                {"step":4,"exerciseFlow":{}},{"step":3,"itemType":"InfoFlow","infoFlow":{}},null]}]}}})");
        return answer->weekOneDashboard ? answer->weekOneDashboard->state->step : -1;
    };
    EXPECT_EQ(stepAfter(""), -1);
    // Without a step the lowest usable one is taken, whatever the order of the items; an item with
    // an infoFlow is usable too.
    EXPECT_EQ(stepAfter(R"("state":{},)"), 3);
    // Step 4 has an exerciseFlow without a lesson and can't be shown, so the next usable step, 5,
    // takes its place.
    EXPECT_EQ(stepAfter(R"("state":{"step":4},)"), 5);
    EXPECT_EQ(stepAfter(R"("state":{"step":6},)"), 6) << "the week is over";
}

} // namespace
} // namespace Tavro
