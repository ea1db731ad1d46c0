#include "session/state/CheckedAnswers.h"

#include "client/core/ApiException.h"
#include "core/log/Logger.h"
#include "model/record/Record.h"
#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/StartingLevelDashboard.h"
#include "model/service/WeekOneDashboard.h"

#include <algorithm>

namespace Tavro {

using namespace Model;

class DashboardRequests;
static const Logger log = LogFactory::Create<DashboardRequests>();

static void Warn(const char* what) {
    log.Warning("The dashboard's answer has {what}", what);
}

static void RefuseUnless(bool hasSomethingToShow) {
    if (!hasSomethingToShow) throw Client::ApiException(204, "The answer has no dashboard");
}

// ---- Parts

template<class T>
static T& Present(Ref<T>& part, const char* what) {
    if (!part) {
        Warn(what);
        part = Make(T());
    }
    return *part;
}

/// `isWhole` says whether an entry can be shown at all.
template<class T, class Test>
static void KeepWhole(List<Ref<T>>& list, const char* what, Test isWhole) {
    List<Ref<T>> whole{std::vector<Ref<T>>()};
    for (auto& entry : list)
        if (entry && isWhole(*entry)) whole.Add(entry);
    if (whole.size() < list.size()) Warn(what);
    list = std::move(whole);
}

template<class T>
static void KeepPresent(List<Ref<T>>& list, const char* what) {
    KeepWhole(list, what, [](auto&) { return true; });
}

/// Whoever does more than was wanted is told so.
static void Check(Ref<Fraction>& progress) {
    auto& share = Present(progress, "no progress");
    if (share.denominator < 1) {
        Warn("a progress without denominator");
        share.denominator = 1;
    }
    share.numerator = std::max(share.numerator, 0);
}

static void CheckSpan(int& first, int& last) {
    if (last >= first) return;
    Warn("an end before its beginning");
    last = first;
}

template<class Status>
static void Check(Opt<Status>& status) {
    if (status && FindNumber(TableOf(*status), int(*status))) return;
    Warn("an unknown status");
    status = Status::NotStarted;
}

// ---- Goals

static void Check(Goal& goal) {
    if (!goal.level) {
        Warn("a goal without a level");
        goal.level = GoalLevel::Elementary;
    }
    KeepPresent(goal.courses, "a course that is missing");
    for (auto& course : goal.courses)
        KeepPresent(course->lessons, "a lesson that is missing");
}

void CheckAnswer(DashboardResponse& answer) {
    KeepPresent(answer.goals, "a goal that is missing");
    for (auto& goal : answer.goals)
        Check(*goal);
    RefuseUnless(std::ranges::any_of(answer.goals, [](auto& goal) { return !goal->courses.empty(); }));

    if (std::ranges::count(answer.goals, answer.selectedGoalId, [](auto& goal) { return goal->id; })) return;
    if (answer.selectedGoalId <= 0) log.Error("No active goal set, kludge commencing");
    Warn("a chosen goal that isn't there; the first one takes its place");
    answer.selectedGoalId = answer.goals[0]->id;
}

// ---- Programmes

/// Of either generation.
template<class Day>
static void CheckDay(Day& day) {
    KeepPresent(day.lessons, "a lesson that is missing");
    int last = std::max(int(day.lessons.size()) - 1, 0);
    day.activeLessonIndex = std::clamp(day.activeLessonIndex, 0, last);
}

/// A finished programme has no more lessons, but its levels.
template<class Programme>
static bool HasSomethingToShow(const Programme& answer) {
    return !answer.practiceDay->lessons.empty() || !answer.userProgram->userProgramItems.empty();
}

void CheckAnswer(PersonalizedDashboardResponse& answer) {
    Present(answer.greeting, "no greeting");
    CheckDay(Present(answer.practiceDay, "no practice day"));
    Check(Present(answer.weeklyGoal, "no weekly goal").progress);
    auto& programme = Present(answer.userProgram, "no programme");
    KeepPresent(programme.userProgramItems, "a level that is missing");
    for (auto& level : programme.userProgramItems) {
        Check(level->status);
        CheckSpan(level->firstPracticeDay, level->lastPracticeDay);
        Check(level->progress);
    }
    RefuseUnless(HasSomethingToShow(answer));
}

static void Check(UserProgramV3& programme) {
    KeepPresent(programme.userProgramItems, "a level that is missing");
    for (auto& level : programme.userProgramItems) {
        Check(level->status);
        CheckSpan(level->firstPracticeWeek, level->lastPracticeWeek);
        Check(level->progress);
    }
    auto& bottom = Present(programme.bottomDescription, "no text below the programme");
    auto& details = Present(bottom.details, "no details of the programme");
    KeepPresent(details.userProgramV3DetailItem, "a level without details");
}

static void Check(PersonalizedDashboardV3Response& answer) {
    auto& day = Present(answer.practiceDay, "no practice day");
    CheckDay(day);
    Present(day.greeting, "no greeting");
    auto& week = Present(answer.practiceWeek, "no practice week");
    CheckSpan(week.firstPracticeDay, week.lastPracticeDay);
    Check(week.progress);
    Check(Present(answer.userProgram, "no programme"));
}

void CheckAnswer(PersonalizedDashboardV3Response& answer) {
    Check(answer);
    RefuseUnless(HasSomethingToShow(answer));
}

// ---- The first week

static bool IsWhole(const WeekOneDashboardItem& item) {
    if (item.exerciseFlow && !item.exerciseFlow->lesson) return false;
    return item.itemType == WeekOneDashboardItemItemType::InfoFlow ? bool(item.infoFlow)
                                                                   : bool(item.exerciseFlow);
}

static std::vector<int> StepsOf(const WeekOneDashboard& dashboard) {
    std::vector<int> steps;
    for (auto& group : dashboard.itemGroups)
        for (auto& item : group->items)
            steps.push_back(item->step);
    std::ranges::sort(steps);
    return steps;
}

/// Whether it has steps and says which one is next.
static bool Check(WeekOneDashboardResponse& week) {
    Present(week.userData, "no level");
    KeepPresent(week.infoFlowItems, "a page that is missing");
    auto& dashboard = Present(week.dashboard, "no first week");
    Present(dashboard.preInfo, "no introduction");
    KeepPresent(dashboard.itemGroups, "a day that is missing");
    for (auto& group : dashboard.itemGroups)
        KeepWhole(group->items, "a step that is missing", IsWhole);
    auto& info = Present(dashboard.postInfo, "no programme");
    auto& days = Present(info.practiceWeek, "no practice week");
    CheckSpan(days.firstPracticeDay, days.lastPracticeDay);

    auto steps = StepsOf(dashboard);
    if (steps.empty() || !week.state) return false;
    // Nobody would get past a step that isn't there. After the last one, the week is over.
    auto next = std::ranges::lower_bound(steps, week.state->step);
    if (next != steps.end()) week.state->step = *next;
    return true;
}

void CheckAnswer(WeekOnePersonalizedDashboardResponse& answer) {
    Check(Present(answer.personalisedDashboard, "no programme"));
    if (auto& week = answer.weekOneDashboard; week && !Check(*week)) {
        Warn("a first week without steps");
        week = nullptr;
    }
    RefuseUnless(answer.weekOneDashboard || HasSomethingToShow(*answer.personalisedDashboard));
}

// ---- The starting-level test

void CheckAnswer(SLTDashboardResponse& answer) {
    auto& dashboard = answer.startingLevelDashboard;
    RefuseUnless(dashboard && !dashboard->dashboardItems.empty());
}

} // namespace Tavro
