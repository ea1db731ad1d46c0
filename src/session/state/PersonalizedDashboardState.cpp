/*
 * Holds the learner's personalised programme in one of three layouts and tells what a lesson has
 * changed in it. Refresh picks the request by version; the checked answer goes into `now`, and
 * `changed` fires. UpdateOldResponse has to copy `now` into `old` before the answer that follows a
 * lesson is stored, because the completion tests compare the two. Questions that suit both
 * response types go through InUse or HasChanged, which prefer the third layout. The first week's
 * step is edited in place and saved in the outbox.
 */
#include "session/state/PersonalizedDashboardState.h"

#include "client/TavroClient.h"
#include "core/settings/BuildSettings.h"
#include "engine/device/Clock.h"
#include "engine/device/Store.h"
#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/StartingLevelDashboard.h"
#include "model/service/WeekOneDashboard.h"
#include "session/DashboardRequests.h"
#include "session/Outbox.h"
#include "session/state/CheckedAnswers.h"
#include "session/state/ExerciseState.h"

#include <algorithm>

namespace Tavro {

using namespace Model;

// With no response at all the result is an empty value of the same type: 0, false, null or absent.
// Both calls of `read` must return one type, since the return type is deduced from them.
template<class Read>
auto PersonalizedDashboardState::InUse(Read read) const {
    if (now.v3) return read(*now.v3);
    return now.first ? read(*now.first) : decltype(read(*now.first))();
}

// Compares only responses of the same layout. If the learner has moved from the first layout to
// the third since the copy was made, there is nothing to compare and the result is false.
template<class Test>
bool PersonalizedDashboardState::HasChanged(Test test) const {
    if (now.v3) return old.v3 && test(*old.v3, *now.v3);
    return now.first && old.first && test(*old.first, *now.first);
}

// ---- Fetching and storing

template<class Answer>
void PersonalizedDashboardState::Fetch(Engine::Stream<Client::ApiResponse<Ref<Answer>>> call,
                                       BoundAction<> onSuccess, BoundAction<std::exception_ptr> onError) {
    // The type of the answer selects the SetResponse overload, so each layout is checked and
    // stored by its own rules.
    auto store = [this](const Ref<Answer>& answer) { SetResponse(answer); };
    dashboards->Fetch("personalizedDashboard", std::move(call), store, onSuccess, onError);
}

void PersonalizedDashboardState::Refresh(BoundAction<> onSuccess, BoundAction<std::exception_ptr> onError) {
    auto& api = client->Create().PersonalizedDashboardApi();
    auto language = settings->studyLanguage;
    int version = gates.PersonalizedDashboardVersion();

    // Version 4 and up ask for the first week and send their number as text, 3 asks for the third
    // layout, and anything lower for the first one, which alone needs the time zone.
    if (version > 3) {
        auto request = Make(
            WeekOnePersonalizedDashboardRequest{.version = std::to_string(version), .language = language});
        return Fetch(api.GetWeekOnePersonalizedDashboardWithHttpInfoAsync(request), onSuccess, onError);
    }
    if (version == 3) {
        auto request = Make(PersonalizedDashboardV3Request{.language = language});
        return Fetch(api.GetPersonalizedDashboardV3WithHttpInfoAsync(request), onSuccess, onError);
    }
    auto request = Make(PersonalizedDashboardRequest{.language = language, .timezone = clock->ZoneName()});
    Fetch(api.GetPersonalizedDashboardWithHttpInfoAsync(request), onSuccess, onError);
}

void PersonalizedDashboardState::SetResponse(const Ref<PersonalizedDashboardResponse>& newResponse) {
    // Throws before `now` is touched, so a refused answer leaves the previous dashboard in place
    // and `changed` silent.
    CheckAnswer(*newResponse);
    // Replaces the whole of `now`. A third-layout response left behind would still win in InUse.
    now = {.first = newResponse};
    changed.Fire();
}

/// To the moment before the last lesson of the last day.
static void RewindProgram(PersonalizedDashboardV3Response& response) {
    auto& day = *response.practiceDay;
    auto& week = *response.practiceWeek;
    // Steps back over the border between two weeks: from week 5 to the last day of week 4, and
    // from day 29 to day 28.
    week.activePracticeDay = week.lastPracticeDay;
    week.activePracticeWeek--;
    day.number--;
    // One short of full, so 7 of 7 becomes 6 of 7. The check has made the denominator 1 at least,
    // which keeps this from going below 0.
    week.progress->numerator = week.progress->denominator - 1;
    if (!day.lessons.empty()) {
        auto& lesson = *day.lessons->back();
        lesson.status = LessonStatus::InProgress;
        if (lesson.progress) lesson.progress->numerator = lesson.progress->denominator - 1;
    }
    auto& levels = response.userProgram->userProgramItems;
    if (!levels.empty()) levels->back()->status = UserProgramItemStatus::InProgress;
}

void PersonalizedDashboardState::SetResponse(const Ref<PersonalizedDashboardV3Response>& newResponse) {
    constexpr auto rewindKey = "RewindProgramCompletion"; // a tester sets it to see the end of a level again
    CheckAnswer(*newResponse);
    now.v3 = newResponse;
    // Otherwise GetLayout would go on reporting the first week.
    now.weekOne = nullptr;
    // Done before `changed` fires, so that listeners see only the rewound programme. Removing the
    // key makes it happen once.
    if (store->Int(rewindKey) == 1) {
        RewindProgram(*now.v3);
        store->Remove(rewindKey);
    }
    changed.Fire();
}

void PersonalizedDashboardState::SetResponse(const Ref<WeekOnePersonalizedDashboardResponse>& newResponse) {
    CheckAnswer(*newResponse);
    // The answer brings the programme and the first week together. When the check has dropped the
    // week, the second is null and the layout becomes the third.
    now.v3 = newResponse->personalisedDashboard;
    now.weekOne = newResponse->weekOneDashboard;
    // Has to come before `changed`, or listeners would see the step jump back to the backend's.
    TakeUnsentWeek();
    changed.Fire();
}

void PersonalizedDashboardState::ClearAll() {
    now = {};
    // With nothing to compare, the completion tests give false until a new copy is made.
    old = {};
}

PersonalizedDashboardState::Layout PersonalizedDashboardState::GetLayout() const {
    // Tested first because the programme is stored during the first week, too. The first layout is
    // also the answer when nothing has arrived; IsInPD tells the difference.
    if (now.weekOne) return Layout::WeekOne;
    return now.v3 ? Layout::Third : Layout::First;
}

Ref<WeekOneState> PersonalizedDashboardState::WeekOneState() const {
    return now.weekOne ? now.weekOne->state : nullptr;
}

List<Ref<InfoFlowItem>> PersonalizedDashboardState::InfoFlowItems() const {
    return now.weekOne ? now.weekOne->infoFlowItems : List<Ref<InfoFlowItem>>();
}

bool PersonalizedDashboardState::IsInPD() const {
    return now.v3 || now.first;
}

// ---- Before and after a lesson

void PersonalizedDashboardState::UpdateOldResponse() {
    // These have to be copies down to the state: IncreaseStep and VerifyStep edit `now` in place,
    // and a shared record would move along and hide the change.
    old = {.first = Copy(now.first), .v3 = Copy(now.v3), .weekOne = Copy(now.weekOne)};
}

bool PersonalizedDashboardState::ShowOldResponse() const {
    bool isOtherDay = HasChanged(
        [](auto& before, auto& after) { return before.practiceDay->number != after.practiceDay->number; });
    // In the first layout only another day counts. With the third, a week, a level or a day of the
    // first week may end while the programme's day number stays the same.
    return isOtherDay || (now.v3 && (IsPracticeDayCompleted() || IsWeekCompleted() || IsLevelCompleted()));
}

Ref<PersonalizedDashboardResponse> PersonalizedDashboardState::GetOldOrNewResponse() const {
    return ShowOldResponse() ? old.first : now.first;
}

Ref<PersonalizedDashboardV3Response> PersonalizedDashboardState::GetOldOrNewResponseV3() const {
    return ShowOldResponse() ? old.v3 : now.v3;
}

bool PersonalizedDashboardState::IsPracticeDayCompleted() const {
    auto dayOfWeekOne = [](auto& response) {
        return response->dashboard->postInfo->practiceWeek->activePracticeDay;
    };
    // The first week counts its own days. Only a later day completes one: from 2 to 3 it does,
    // from 3 to 3 it doesn't.
    if (IsInWeekOne()) return old.weekOne && dayOfWeekOne(old.weekOne) < dayOfWeekOne(now.weekOne);
    return HasChanged(
        [](auto& before, auto& after) { return before.practiceDay->number < after.practiceDay->number; });
}

/// The first layout knows no levels that end by themselves: a week that is almost done gives way to a new
/// one.
static bool HasBegunNewWeek(const PersonalizedDashboardResponse& before,
                            const PersonalizedDashboardResponse& after) {
    // With a goal of 5, a week at 4 that is followed by 0 or 1 has given way to a new one; 4
    // followed by 5 hasn't.
    auto& was = *before.weeklyGoal->progress;
    return was.numerator == was.denominator - 1 && after.weeklyGoal->progress->numerator < 2;
}
static bool HasBegunNewWeek(const PersonalizedDashboardV3Response& before,
                            const PersonalizedDashboardV3Response& after) {
    return before.practiceWeek->activePracticeWeek != after.practiceWeek->activePracticeWeek;
}

bool PersonalizedDashboardState::IsWeekCompleted() const {
    // Overloading picks the test that fits the layout.
    return HasChanged([](auto& before, auto& after) { return HasBegunNewWeek(before, after); });
}

// The index of the last completed level, or -1 without one. Completed, completed, in progress
// gives 1.
static int LastCompleted(const PersonalizedDashboardV3Response& response) {
    auto& levels = response.userProgram->userProgramItems;
    for (int i = int(levels.size()) - 1; i >= 0; i--) {
        if (levels[size_t(i)]->status == UserProgramItemStatus::Completed) return i;
    }
    return -1;
}

bool PersonalizedDashboardState::IsLevelCompleted() const {
    if (!now.v3) return IsWeekCompleted();
    // The index rises when a level ends: from -1 to 0 for the first, from 0 to 1 for the second.
    // Renewed progress within a level doesn't move it.
    return old.v3 && LastCompleted(*old.v3) < LastCompleted(*now.v3);
}

bool PersonalizedDashboardState::IsSkillBasedLessonComplete() const {
    return old.weekOne && now.weekOne && old.weekOne->state->step < now.weekOne->state->step;
}

// The layouts describe a level on different scales, the learner's here and the goal's in the
// overload below.
static bool IsHighest(const UserProgramItem& level) {
    return level.userLevel == UserLevel::Advanced;
}
static bool IsHighest(const UserProgramItemV3& level) {
    return level.level == GoalLevel::Advanced;
}

/// Null without such a level.
template<class Response, class Test>
static auto FirstLevel(const Response& response, Test test) {
    auto& levels = response.userProgram->userProgramItems;
    auto found = std::ranges::find_if(levels, [&](auto& level) { return test(*level); });
    return found == levels.end() ? nullptr : *found;
}

bool PersonalizedDashboardState::IsProgramCompleted() const {
    return InUse([](auto& response) {
        // A programme that doesn't list the Advanced level never counts as completed, even if the
        // levels it has are done.
        auto highest = FirstLevel(response, [](auto& level) { return IsHighest(level); });
        return highest && highest->status == UserProgramItemStatus::Completed;
    });
}

// ---- The first week

/// Calls `visit` with each item, in the order of the groups.
template<class Visit>
static void ForEachItem(const Ref<WeekOneDashboardResponse>& weekOne, Visit visit) {
    if (!weekOne) return;
    for (auto& group : weekOne->dashboard->itemGroups) {
        for (auto& item : group->items)
            visit(*item);
    }
}

/// It is newer than the answer. But the backend counts lessons, too, and only it ends the week.
void PersonalizedDashboardState::TakeUnsentWeek() {
    auto state = WeekOneState(), unsent = outbox->UnsentWeek();
    // An equal step is taken, too, since the view within the step may be newer. With the backend
    // at 3, an unsent 3 or 4 is taken and a 2 is not.
    if (!state || !unsent || unsent->step < state->step) return;
    ForEachItem(now.weekOne, [&](auto& item) {
        // Only a step that some item has is taken. After the last of five steps the unsent state
        // stands at 6, matches no item, and the backend's state remains.
        if (item.step == unsent->step) now.weekOne->state = unsent;
    });
}

void PersonalizedDashboardState::VerifyStep() {
    ForEachItem(now.weekOne, [state = WeekOneState()](auto& item) {
        bool completed = item.exerciseFlow && item.exerciseFlow->lesson->status == LessonStatus::Completed;
        // Moves past completed lessons and never back. From step 2, with the lessons of 2 and 3
        // completed, it goes to 3 and then to 4. A completed later lesson also carries it over an
        // open earlier one.
        if (completed && item.step >= state->step) state->step = item.step + 1;
    });
}

// Takes the number of items for the last step, which holds as long as the steps run from 1 without
// gaps. It is 0 outside the first week.
int PersonalizedDashboardState::GetMaxStep() const {
    int count = 0;
    ForEachItem(now.weekOne, [&](auto&) { count++; });
    return count;
}

void PersonalizedDashboardState::IncreaseStep() {
    auto state = WeekOneState();
    if (!state) return;
    state->step++;
    // With five items, step 5 becomes 6 and the week is completed.
    if (state->step > GetMaxStep()) state->completed = true;
    // Comes last because it also saves: the new step and the completed flag have to be in the
    // state by then. The next step starts without a view, hence -1.
    UpdateFlowId(-1);
}

void PersonalizedDashboardState::UpdateFlowId(int questionId) {
    auto state = WeekOneState();
    if (!state) return;
    state->viewId = questionId;
    outbox->Save(state);
}

SkillArea PersonalizedDashboardState::GetSkillAreaForCurrentStep() const {
    // The first lesson found at the current step decides. In the first week the practice day isn't
    // asked, even if the step has no lesson.
    Opt<SkillArea> area;
    if (auto state = WeekOneState())
        ForEachItem(now.weekOne, [&](auto& item) {
            if (!area && item.step == state->step && item.exerciseFlow)
                area = item.exerciseFlow->lesson->skillArea;
        });
    else if (auto lessons = GetPracticeDayLessons(); !lessons.empty())
        area = lessons[size_t(GetPracticeDayActiveLessonIndex())]->skillArea;
    // Reached without an area when the step or the day has no lesson to take it from.
    return area.Or(SkillArea::Vocabulary);
}

// ---- The practice day and the programme in use

PersonalizedDashboardState::Lessons PersonalizedDashboardState::GetPracticeDayLessons() const {
    return InUse([](auto& response) { return response.practiceDay->lessons; });
}

int PersonalizedDashboardState::GetPracticeDayNumber() const {
    return InUse([](auto& response) { return response.practiceDay->number; });
}

int PersonalizedDashboardState::GetPracticeDayActiveLessonIndex() const {
    // Without a dashboard this is 0, which is no valid index then: look whether there are lessons
    // first.
    return InUse([](auto& response) { return response.practiceDay->activeLessonIndex; });
}

int PersonalizedDashboardState::GetLessonIndex(const Ref<PersonalizedDashboardLesson>& lesson) const {
    auto lessons = GetPracticeDayLessons();
    auto found = std::ranges::find(lessons, lesson);
    // -1 for a lesson that isn't one of the day's.
    return found == lessons.end() ? -1 : int(found - lessons.begin());
}

static Ref<Fraction> WeekProgress(const PersonalizedDashboardResponse& response) {
    return response.weeklyGoal->progress;
}
static Ref<Fraction> WeekProgress(const PersonalizedDashboardV3Response& response) {
    return response.practiceWeek->progress;
}

Ref<Fraction> PersonalizedDashboardState::GetWeeklyGoalProgress() const {
    return InUse([](auto& response) { return WeekProgress(response); });
}

/// Null before the first level has begun, and after the last one.
template<class Response>
static auto ActiveLevel(const Response& response) {
    return FirstLevel(response,
                      [](auto& level) { return level.status == UserProgramItemStatus::InProgress; });
}

Ref<Fraction> PersonalizedDashboardState::GetActiveUserProgramProgress() const {
    return InUse([](auto& response) {
        auto level = ActiveLevel(response);
        // Null between levels, as well as without a dashboard.
        return level ? level->progress : nullptr;
    });
}

// The first layout doesn't state the learner's level: it is that of the item in progress, and
// absent when none is. The third states it, so it is known even then.
static Opt<UserLevel> LevelOf(const PersonalizedDashboardResponse& response) {
    auto level = ActiveLevel(response);
    return level ? level->userLevel : Opt<UserLevel>();
}
static Opt<UserLevel> LevelOf(const PersonalizedDashboardV3Response& response) {
    return response.userProgram->currentUserLevel;
}

Opt<UserLevel> PersonalizedDashboardState::GetUserLevel() const {
    // The programme is there as well, but during the first week the level comes from the week's
    // own user data.
    if (IsInWeekOne()) return now.weekOne->userData->userLevel;
    return InUse([](auto& response) { return LevelOf(response); });
}

Opt<GoalLevel> PersonalizedDashboardState::GetGoalLevel() const {
    // Only the third layout uses a goal from the backend. The others take the level after the
    // learner's, and Elementary when that isn't known.
    if (GetLayout() == Layout::Third) return now.v3->userProgram->currentGoalLevel;
    return ExerciseState::GetGoalLevelFromUserLevel(GetUserLevel());
}

std::string PersonalizedDashboardState::GetActiveUserProgramLevel() const {
    // The third layout shows the goal of the level in progress, the others the learner's own
    // level.
    if (GetLayout() != Layout::Third) return Name(GetUserLevel());
    auto level = ActiveLevel(*now.v3);
    return level ? Name(level->level) : "";
}

} // namespace Tavro
