/*
 * Checks the state behind the personalized dashboard, which comes in three forms: the first one,
 * V3 and that of week one. The state holds the latest response and, once UpdateOldResponse was
 * called, a copy of an earlier one; the difference between the two tells what a lesson has
 * completed. In week one it also counts the steps, saves each one and must not let a dashboard
 * from the backend undo a step that isn't saved yet. The tests build responses by hand or parse
 * bare ones, then ask the state.
 */
#include "SessionWorld.h"

#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/StartingLevelDashboard.h"
#include "model/service/WeekOneDashboard.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro {
namespace {

using namespace Model;
using testing::ElementsAre;
using testing::HasSubstr;
using WeekOneResponse = WeekOnePersonalizedDashboardResponse;

struct PersonalizedDashboardTest : testing::Test {
    // The tests use "4" with the week one form, "3" with V3 and "2" with the first. Call this
    // before the response is set.
    void UseVersion(const char* version) {
        world.SignIn({.personalizedDashboard =
                          Make(UserFeaturesPersonalizedDashboard{.version = version, .on = true})});
    }
    /// Three groups with 2, 3 and 1 lessons; those at the given steps are completed.
    void SetWeekOne(int step, std::vector<int> completed = {}) {
        // Runs on across the groups: steps 1 and 2, then 3 to 5, then 6. It is also the id of the
        // lesson and picks its skill area, so a test can foresee what belongs to a step.
        int next = 1;
        WeekOneDashboard dashboard;
        for (int size : {2, 3, 1}) {
            WeekOneDashboardItemGroup group;
            for (int i = 0; i < size; i++, next++) {
                bool done = std::ranges::count(completed, next);
                auto lesson = Make(PersonalizedDashboardLesson{.lessonId = next,
                                                               .status = done ? LessonStatus::Completed
                                                                              : LessonStatus::NotStarted,
                                                               .skillArea = SkillArea(next)});
                group.items.Add(Make(WeekOneDashboardItem{
                    .step = next, .exerciseFlow = Make(ExerciseFlowDashboardItem{.lesson = lesson})}));
            }
            dashboard.itemGroups.Add(Make(std::move(group)));
        }
        // The step is given apart from the completed lessons, so the two can contradict each
        // other, which is what VerifyStep is there to settle.
        state.SetResponse(Make(WeekOneResponse{
            .weekOneDashboard = Make(WeekOneDashboardResponse{.state = Make(WeekOneState{.step = step}),
                                                              .dashboard = Make(std::move(dashboard))})}));
    }
    static Ref<PersonalizedDashboardV3Response> V3(int day, int week, UserProgramItemStatus firstLevel) {
        using Status = UserProgramItemStatus;
        auto item = [](GoalLevel level, Status status) {
            return Make(UserProgramItemV3{.status = status, .level = level});
        };
        // The second level is never begun, so the program stays incomplete even when the first
        // level is completed.
        return Make(PersonalizedDashboardV3Response{
            .practiceDay = Make(PracticeDayV3{.number = day}),
            .practiceWeek = Make(PracticeWeek{.activePracticeWeek = week}),
            .userProgram =
                Make(UserProgramV3{.userProgramItems = {item(GoalLevel::Basic, firstLevel),
                                                        item(GoalLevel::Advanced, Status::NotStarted)}})});
    }
    static Ref<PersonalizedDashboardResponse> First(int day, int done) {
        return Make(PersonalizedDashboardResponse{
            .practiceDay = Make(PracticeDay{.number = day, .lessons = {Make(PersonalizedDashboardLesson{})}}),
            .weeklyGoal = Make(WeeklyGoal{.progress = Make(Fraction{.numerator = done, .denominator = 7})})});
    }
    /// Day, week, level and whether the copy is to be shown first.
    std::vector<bool> Changes() {
        return {state.IsPracticeDayCompleted(), state.IsWeekCompleted(), state.IsLevelCompleted(),
                state.ShowOldResponse()};
    }

    SessionWorld world;
    // A reference into the world, which therefore has to be declared before it.
    PersonalizedDashboardState& state = world.Get<PersonalizedDashboardState>();
};

TEST_F(PersonalizedDashboardTest, LessonsThatAreDoneAreStepsTaken) {
    UseVersion("4");
    // The last completed lesson is 5, so step 3 moves on to 6, although 3 and 4 were not done.
    // Step 7 is already beyond that and stays: the step is never set back.
    SetWeekOne(3, {2, 5});
    state.VerifyStep();
    EXPECT_EQ(state.WeekOneState()->step, 6);
    SetWeekOne(7, {2, 5});
    state.VerifyStep();
    EXPECT_EQ(state.WeekOneState()->step, 7);
}

TEST_F(PersonalizedDashboardTest, AfterTheLastStepTheWeekIsCompletedAndSaved) {
    UseVersion("4");
    // Step 6 is the last one, so the increase to 7 has to mark the week as completed in what is
    // saved.
    SetWeekOne(6);
    EXPECT_EQ(state.GetSkillAreaForCurrentStep(), SkillArea::Speaking);
    // The copy has to be taken before the step, or there would be no difference to tell that a
    // lesson was completed.
    state.UpdateOldResponse();
    world.Answer("/week-one-state", 200);
    state.IncreaseStep();
    world.stage.Advance(0.1f);

    ASSERT_EQ(world.Sent("/week-one-state"), 1);
    EXPECT_EQ(*world.stage.device.http.Requests().back().body, R"({"step":7,"viewId":-1,"completed":true})");
    EXPECT_TRUE(state.IsSkillBasedLessonComplete()); // the copy kept the old step
    state.ClearOldResponse();
    EXPECT_FALSE(state.IsSkillBasedLessonComplete());
}

// The answer would undo a step that the backend doesn't have. Who was told so gets in all the same.
TEST_F(PersonalizedDashboardTest, ADashboardIsFetchedOnceTheLastStepIsSaved) {
    UseVersion("4");
    int save = 200;
    // Reads the status through a reference, so changing save later also changes how the next
    // requests are answered.
    world.stage.device.http.otherwise = [&](auto& request) {
        bool isSave = request.address.ends_with("/week-one-state");
        return Engine::HttpResponse{.status = isSave ? save : 200, .body = world.dashboard};
    };
    SetWeekOne(6);
    auto refresh = [&] {
        std::string told;
        auto& owner = world.Get<SceneChanger>();
        state.Refresh({owner, [&] { told += "fetched"; }}, {owner, [&](auto) { told += "failed"; }});
        world.stage.Advance(9);
        return told;
    };
    auto isMadeFromStep = [&] {
        // The last two requests have to be the step and then the dashboard. The other way round,
        // the answer would be made from the old step.
        auto paths = world.Paths();
        return paths.back() == "/weekone-personalized-dashboard" && paths.end()[-2] == "/week-one-state";
    };
    state.IncreaseStep();
    EXPECT_EQ(refresh(), "fetched");
    EXPECT_TRUE(isMadeFromStep());
    for (int failure : {500, 503, 0}) {
        SCOPED_TRACE(failure);
        // After the failed refresh the backend either recovers or fails in the same way again. The
        // second refresh has to succeed in both cases, and still try the step first.
        for (int then : {200, failure}) {
            SetWeekOne(6);
            save = failure;
            state.IncreaseStep();
            EXPECT_EQ(refresh(), "failed");
            save = then;
            EXPECT_EQ(refresh(), "fetched");
            EXPECT_TRUE(isMadeFromStep());
            save = 200;
            // Lets a step that is still kept go out, so that it doesn't mix with the next round.
            world.stage.Advance(11);
        }
    }
}

TEST_F(PersonalizedDashboardTest, WhatTheBackendDoesntKnowYetGoesBeforeItsAnswer) {
    struct Case {
        int step, answered, shown;
    };
    // If the learner is at step 4 and the answer says 3, the 4 stays. An answer of 5 is further on
    // and wins. Step 7 lies behind the last lesson, so there the 6 of the backend is shown.
    for (auto& [step, answered, shown] : {
             Case{4, 3, 4},
             {4, 5, 5}, // it counts lessons, too
             {7, 6, 6}, // only the backend ends the week
         }) {
        SCOPED_TRACE(step);
        UseVersion("4");
        SetWeekOne(step - 1);
        state.IncreaseStep();
        // No time has passed since IncreaseStep, so this response arrives while the step is still
        // unsent.
        SetWeekOne(answered);
        EXPECT_EQ(state.WeekOneState()->step, shown);
    }
}

TEST_F(PersonalizedDashboardTest, TheCopyTellsWhatALessonHasCompleted) {
    using Status = UserProgramItemStatus;
    UseVersion("3");
    state.SetResponse(V3(4, 1, Status::InProgress));
    EXPECT_THAT(Changes(), ElementsAre(false, false, false, false));
    // With a copy equal to the response nothing has changed, so the answers are the same as
    // without one.
    state.UpdateOldResponse();
    EXPECT_THAT(Changes(), ElementsAre(false, false, false, false));
    // Day 4 has become day 5, so the day is completed, and the copy with day 4 is what gets shown
    // first.
    state.SetResponse(V3(5, 1, Status::InProgress));
    EXPECT_THAT(Changes(), ElementsAre(true, false, false, true));
    EXPECT_EQ(state.GetOldOrNewResponseV3()->practiceDay->number, 4);
    // Compared with the copy, not with the response before: the day is 4 again, while the week
    // went from 1 to 2 and the level was completed.
    state.SetResponse(V3(4, 2, Status::Completed));
    EXPECT_THAT(Changes(), ElementsAre(false, true, true, true));
    EXPECT_FALSE(state.IsProgramCompleted());

    UseVersion("2");
    // This form has no number for the week, just the lessons done of 7. From 6 to 1 on the same
    // day, the week and the level count as completed; with 2 done on day 4, only the day does.
    state.SetResponse(First(3, 6));
    state.UpdateOldResponse();
    state.SetResponse(First(3, 1));
    EXPECT_THAT(Changes(), ElementsAre(false, true, true, false));
    state.SetResponse(First(4, 2));
    EXPECT_THAT(Changes(), ElementsAre(true, false, false, true));
}

// What the backend leaves out or counts wrong reaches nobody.
TEST_F(PersonalizedDashboardTest, ABarePageAnswersAllQuestions) {
    // The active index 7 lies beyond the two lessons, so the state has to answer with 0.
    constexpr auto day = R"("practiceDay":{"lessons":[null,{}],"activeLessonIndex":7})";
    // Holds a missing group, a missing item, one without an exercise flow and one without a
    // lesson. Only step 3 has a lesson, if an empty one.
    constexpr auto week = R"("weekOneDashboard":{"state":{},"dashboard":{"itemGroups":[null,{"items":[
        null,{"itemType":"InfoFlow"},{"step":2,"exerciseFlow":{}},{"step":3,"exerciseFlow":{"lesson":{}}}]}]}})";
    auto answers = std::vector<std::function<void()>>{
        [] {}, // none yet
        [&] { state.SetResponse(FromJson<PersonalizedDashboardResponse>("{" + std::string(day) + "}")); },
        [&] { state.SetResponse(FromJson<PersonalizedDashboardV3Response>("{" + std::string(day) + "}")); },
        [&] { state.SetResponse(FromJson<WeekOneResponse>("{" + std::string(week) + "}")); }};
    for (auto& arrives : answers) {
        // Without this the response or the copy of the round before could answer in place of the
        // new one.
        state.ClearAll();
        arrives();
        state.UpdateOldResponse();
        EXPECT_FALSE(state.ShowOldResponse() || state.IsPracticeDayCompleted() ||
                     state.IsSkillBasedLessonComplete() || state.IsProgramCompleted());
        EXPECT_EQ(state.GetSkillAreaForCurrentStep(), SkillArea::Vocabulary);
        EXPECT_FALSE(state.GetActiveUserProgramProgress() || state.GetUserLevel());
        EXPECT_EQ(state.GetActiveUserProgramLevel(), "");
        EXPECT_EQ(state.GetPracticeDayActiveLessonIndex(), 0);
        EXPECT_EQ(state.GetLessonIndex(Make(PersonalizedDashboardLesson{.lessonId = 1})), -1);
        state.VerifyStep();
    }
    // The week one response came last and is still set. VerifyStep has moved it to 3, the first
    // step that has a lesson.
    EXPECT_EQ(state.WeekOneState()->step, 3); // nobody could take the ones before it
    state.ClearAll();
    state.IncreaseStep();
    EXPECT_EQ(world.Sent("/week-one-state"), 0);
}

TEST_F(PersonalizedDashboardTest, ATesterSeesTheEndOfALevelAgain) {
    UseVersion("3");
    // Has to be in the store before the response is set, because that is when it is looked for.
    world.stage.device.store.Set("RewindProgramCompletion", 1);
    // Makes a new fraction each time, so that the week and the lesson don't share one and a change
    // to either leaves the other alone.
    auto full = [] { return Make(Fraction{.numerator = 7, .denominator = 7}); };
    auto response = V3(20, 4, UserProgramItemStatus::Completed);
    response->practiceWeek->progress = full();
    response->practiceWeek->lastPracticeDay = 21;
    response->practiceDay->lessons.Add(
        Make(PersonalizedDashboardLesson{.status = LessonStatus::Completed, .progress = full()}));
    state.SetResponse(response);

    // The response is changed in place, so the test can look at its own reference. Week 4 goes
    // back to 3 with its last day active, day 20 to 19 and 7 of 7 to 6 of 7, so the next lesson
    // completes the level once more.
    EXPECT_EQ(response->practiceWeek->activePracticeWeek, 3);
    EXPECT_EQ(response->practiceWeek->activePracticeDay, 21);
    EXPECT_EQ(response->practiceWeek->progress->numerator, 6);
    EXPECT_EQ(response->practiceDay->number, 19);
    EXPECT_EQ(response->practiceDay->lessons[0]->status, LessonStatus::InProgress);
    EXPECT_EQ(response->practiceDay->lessons[0]->progress->numerator, 6);
    // The level after the completed one counts as begun, though it was built as not started.
    EXPECT_EQ(response->userProgram->userProgramItems[1]->status, UserProgramItemStatus::InProgress);
    // The entry is used up, so a later response is left as it comes.
    EXPECT_FALSE(world.stage.device.store.Has("RewindProgramCompletion"));
}

} // namespace
} // namespace Tavro
