/*
 * Mends the backend's answers so that layouts can dereference their parts without testing each
 * one. Each Checked copies its answer and walks it from the top down, while small helpers replace,
 * drop or clamp what can't be shown. The order matters: a part has to be present before its lists
 * and numbers are looked at.
 */
#include "dashboard/personalised/CheckedAnswers.h"

#include "core/log/Logger.h"
#include "model/record/Record.h"

#include <algorithm>

namespace Tavro::UI {

using namespace Model;

class PersonalizedDashboardController;
static constexpr Logger log = LogFactory::Create<PersonalizedDashboardController>();

static void Warn(const char* what) {
    log.Warning("The dashboard's answer has {what}", what);
}

// Puts a default-made part into the caller's own Ref where that is null, and returns a reference
// to it. Calls can therefore be nested: the weekly goal is made first, then its progress is
// checked.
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
    // Entries keep their order. Of five entries with two nulls three remain, and there is one
    // warning, not two.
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

static void Check(Ref<Fraction>& progress) {
    auto& share = Present(progress, "no progress");
    // Has to come before the clamp, as std::clamp is undefined when its upper bound lies below the
    // lower one, here 0.
    if (share.denominator < 1) {
        Warn("a progress without denominator");
        share.denominator = 1;
    }
    // A numerator of 7 over 5 becomes 5, one of -1 becomes 0.
    share.numerator = std::clamp(share.numerator, 0, share.denominator);
}

// Only the end moves: first 8 and last 3 become 8 and 8.
static void CheckSpan(int& first, int& last) {
    if (last >= first) return;
    Warn("an end before its beginning");
    last = first;
}

// A status has to be set and its number listed in the table of its enum; otherwise the level
// counts as not started.
template<class Status>
static void Check(Opt<Status>& status) {
    if (status && FindNumber(TableOf(*status), int(*status))) return;
    Warn("an unknown status");
    status = Status::NotStarted;
}

static void Check(UserProgramV3& programme) {
    // Null levels have to go first, because the loop dereferences each entry.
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

// ---- Answers

Ref<PersonalizedDashboardResponse> Checked(const Ref<PersonalizedDashboardResponse>& answer) {
    auto checked = Copy(answer);
    auto& all = Present(checked, "nothing");
    Present(all.greeting, "no greeting");
    KeepPresent(Present(all.practiceDay, "no practice day").lessons, "a lesson that is missing");
    Check(Present(all.weeklyGoal, "no weekly goal").progress);
    auto& programme = Present(all.userProgram, "no programme");
    KeepPresent(programme.userProgramItems, "a level that is missing");
    for (auto& level : programme.userProgramItems) {
        Check(level->status);
        CheckSpan(level->firstPracticeDay, level->lastPracticeDay);
        Check(level->progress);
    }
    return checked;
}

Ref<PersonalizedDashboardV3Response> Checked(const Ref<PersonalizedDashboardV3Response>& answer) {
    auto checked = Copy(answer);
    auto& all = Present(checked, "nothing");
    auto& day = Present(all.practiceDay, "no practice day");
    KeepPresent(day.lessons, "a lesson that is missing");
    Present(day.greeting, "no greeting");
    auto& week = Present(all.practiceWeek, "no practice week");
    CheckSpan(week.firstPracticeDay, week.lastPracticeDay);
    Check(week.progress);
    Check(Present(all.userProgram, "no programme"));
    return checked;
}

// A step to read needs its infoFlow, a step of another type an exerciseFlow with a lesson in it.
// Otherwise KeepWhole drops the step.
static bool IsWhole(const WeekOneDashboardItem& item) {
    if (item.itemType == WeekOneDashboardItemItemType::InfoFlow) return bool(item.infoFlow);
    return item.exerciseFlow && item.exerciseFlow->lesson;
}

Ref<WeekOneDashboardResponse> Checked(const Ref<WeekOneDashboardResponse>& answer) {
    auto checked = Copy(answer);
    auto& all = Present(checked, "nothing");
    Present(all.state, "no step");
    auto& dashboard = Present(all.dashboard, "no first week");
    Present(dashboard.preInfo, "no introduction");
    KeepPresent(dashboard.itemGroups, "a day that is missing");
    // Days without any step left stay in the list, with an empty list of items.
    for (auto& group : dashboard.itemGroups)
        KeepWhole(group->items, "a step that is missing", IsWhole);
    auto& info = Present(dashboard.postInfo, "no programme");
    auto& week = Present(info.practiceWeek, "no practice week");
    CheckSpan(week.firstPracticeDay, week.lastPracticeDay);
    return checked;
}

} // namespace Tavro::UI
