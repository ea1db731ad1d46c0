#include "session/state/PersonalizedDashboardState.h"

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/log/Logger.h"
#include "core/settings/BuildSettings.h"
#include "core/util/Errors.h"
#include "engine/device/Store.h"
#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/StartingLevelDashboard.h"
#include "model/service/WeekOneDashboard.h"
#include "session/DashboardRequests.h"
#include "session/state/ExerciseState.h"

#include <algorithm>

namespace Tavro {

using namespace Model;

static const Logger log = LogFactory::Create<PersonalizedDashboardState>();

PersonalizedDashboardState::PersonalizedDashboardState() = default;
PersonalizedDashboardState::~PersonalizedDashboardState() = default;

template<class Read>
auto PersonalizedDashboardState::OrNothing(Read read) const {
    try {
        return read();
    } catch (const AbsentValue& hole) {
        if (!std::exchange(toldOfHoles, true)) log.Warning("The dashboard has holes: {hole}", hole);
    } catch (const std::out_of_range&) {
        if (!std::exchange(toldOfHoles, true)) log.Warning("An index in the dashboard leads nowhere");
    }
    return decltype(read())();
}

// ---- Fetching and storing

template<class Answer>
void PersonalizedDashboardState::Fetch(Engine::Stream<Client::ApiResponse<Ref<Answer>>> call,
                                       BoundAction<> onSuccess, BoundAction<std::exception_ptr> onError) {
    auto store = [this](const Ref<Answer>& answer) { SetResponse(answer); };
    dashboards->Fetch("personalizedDashboard", std::move(call), store, onSuccess, onError);
}

void PersonalizedDashboardState::Refresh(BoundAction<> onSuccess, BoundAction<std::exception_ptr> onError) {
    if (notSaved) SaveWeekOne();
    auto allSaved = Engine::First<int>(saves, [](int underWay) { return underWay == 0; });
    auto fetch = [=, this](int) {
        bool givesUp = WasAnswered(notSaved) && std::exchange(toldRefusal, true);
        if (notSaved && !givesUp) return onError(notSaved);
        Fetch(onSuccess, onError);
    };
    allSaved.Subscribe(saving, fetch, nullptr);
}

void PersonalizedDashboardState::Fetch(BoundAction<> onSuccess, BoundAction<std::exception_ptr> onError) {
    auto& api = client->Create().PersonalizedDashboardApi();
    auto language = settings->studyLanguage;
    int version = gates.PersonalizedDashboardVersion();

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
    now.first = newResponse;
    toldOfHoles = false;
    changed.Fire();
}

void PersonalizedDashboardState::SetResponse(const Ref<PersonalizedDashboardV3Response>& newResponse) {
    constexpr auto rewindKey = "RewindProgramCompletion"; // a tester sets it to see the end of a level again
    now.v3 = newResponse;
    toldOfHoles = false;
    if (store->Int(rewindKey) == 1) {
        OrNothing([&] { return RewindProgram(*now.v3), 0; });
        store->Remove(rewindKey);
    }
    changed.Fire();
}

void PersonalizedDashboardState::SetResponse(const Ref<WeekOnePersonalizedDashboardResponse>& newResponse) {
    now.v3 = newResponse ? newResponse->personalisedDashboard : nullptr;
    now.weekOne = newResponse ? newResponse->weekOneDashboard : nullptr;
    notSaved = nullptr;
    toldOfHoles = false;
    changed.Fire();
}

/// To the moment before the last lesson of the last day.
void PersonalizedDashboardState::RewindProgram(PersonalizedDashboardV3Response& response) const {
    auto& day = *response.practiceDay;
    auto& week = *response.practiceWeek;
    auto& lesson = *day.lessons->at(day.lessons.size() - 1);
    auto& level =
        *response.userProgram->userProgramItems->at(response.userProgram->userProgramItems.size() - 1);
    auto& lessonProgress = *lesson.progress;
    auto& weekProgress = *week.progress;

    week.activePracticeDay = week.lastPracticeDay;
    week.activePracticeWeek--;
    day.number--;
    weekProgress.numerator = weekProgress.denominator - 1;
    lesson.status = LessonStatus::InProgress;
    lessonProgress.numerator = lessonProgress.denominator - 1;
    level.status = UserProgramItemStatus::InProgress;
}

void PersonalizedDashboardState::ClearAll() {
    now = {};
    old = {};
    saving.End();
    saves.Set(0);
    notSaved = nullptr;
}

PersonalizedDashboardState::Layout PersonalizedDashboardState::GetLayout() const {
    if (now.weekOne) return Layout::WeekOne;
    return IsV3Plus() ? Layout::Third : Layout::First;
}

Ref<WeekOneState> PersonalizedDashboardState::WeekOneState() const {
    return now.weekOne ? now.weekOne->state : nullptr;
}

List<Ref<InfoFlowItem>> PersonalizedDashboardState::InfoFlowItems() const {
    return now.weekOne ? now.weekOne->infoFlowItems : List<Ref<InfoFlowItem>>();
}

bool PersonalizedDashboardState::IsInPD() const {
    return WeekOneState() || now.v3 || now.first;
}

bool PersonalizedDashboardState::IsInWeekOne() const {
    return IsV4Plus() && now.weekOne;
}

// ---- Before and after a lesson

void PersonalizedDashboardState::UpdateOldResponse() {
    if (IsInWeekOne()) old.weekOne = Copy(now.weekOne);
    if (IsV3Plus())
        old.v3 = Copy(now.v3);
    else
        old.first = Copy(now.first);
}

bool PersonalizedDashboardState::ShowOldResponse() const {
    return OrNothing([this] {
        if (!IsV3Plus())
            return old.first && old.first->practiceDay &&
                   old.first->practiceDay->number != now.first->practiceDay->number;
        if (!old.v3 || !old.v3->practiceDay) return false;
        return old.v3->practiceDay->number != now.v3->practiceDay->number || IsPracticeDayCompleted() ||
               IsWeekCompleted() || IsLevelCompleted();
    });
}

Ref<PersonalizedDashboardResponse> PersonalizedDashboardState::GetOldOrNewResponse() const {
    return ShowOldResponse() ? old.first : now.first;
}

Ref<PracticeDay> PersonalizedDashboardState::GetOldOrNewPracticeDay() const {
    auto response = GetOldOrNewResponse();
    return response ? response->practiceDay : nullptr;
}

Ref<UserProgram> PersonalizedDashboardState::GetOldOrNewUserProgram() const {
    auto response = GetOldOrNewResponse();
    return response ? response->userProgram : nullptr;
}

Ref<PersonalizedDashboardV3Response> PersonalizedDashboardState::GetOldOrNewResponseV3() const {
    return ShowOldResponse() ? old.v3 : now.v3;
}

Ref<PracticeDayV3> PersonalizedDashboardState::GetOldOrNewPracticeDayV3() const {
    auto response = GetOldOrNewResponseV3();
    return response ? response->practiceDay : nullptr;
}

Ref<PracticeWeek> PersonalizedDashboardState::GetOldOrNewPracticeWeek() const {
    auto response = GetOldOrNewResponseV3();
    return response ? response->practiceWeek : nullptr;
}

Ref<UserProgramV3> PersonalizedDashboardState::GetOldOrNewUserProgramV3() const {
    auto response = GetOldOrNewResponseV3();
    return response ? response->userProgram : nullptr;
}

/// The first layout knows no levels that end by themselves: a week that is almost done gives way to a new
/// one.
static bool HasBegunNewWeek(const PersonalizedDashboardResponse& before,
                            const PersonalizedDashboardResponse& after) {
    auto& was = *before.weeklyGoal->progress;
    return was.numerator == was.denominator - 1 && after.weeklyGoal->progress->numerator < 2;
}

static int LastCompleted(const UserProgramV3& program) {
    auto& levels = program.userProgramItems;
    for (int i = int(levels.size()) - 1; i >= 0; i--) {
        if (levels[size_t(i)]->status == UserProgramItemStatus::Completed) return i;
    }
    return -1;
}

bool PersonalizedDashboardState::IsPracticeDayCompleted() const {
    return OrNothing([this] {
        auto dayOfWeekOne = [](auto& response) {
            return response->dashboard->postInfo->practiceWeek->activePracticeDay;
        };
        if (IsInWeekOne()) return old.weekOne && dayOfWeekOne(old.weekOne) < dayOfWeekOne(now.weekOne);
        if (IsV3Plus()) return old.v3 && old.v3->practiceDay->number < now.v3->practiceDay->number;
        return old.first && old.first->practiceDay->number < now.first->practiceDay->number;
    });
}

bool PersonalizedDashboardState::IsWeekCompleted() const {
    return OrNothing([this] {
        if (!IsV3Plus()) return old.first && HasBegunNewWeek(*old.first, *now.first);
        return old.v3 && old.v3->practiceWeek->activePracticeWeek != now.v3->practiceWeek->activePracticeWeek;
    });
}

bool PersonalizedDashboardState::IsLevelCompleted() const {
    return OrNothing([this] {
        if (!IsV3Plus()) return old.first && HasBegunNewWeek(*old.first, *now.first);
        return old.v3 && LastCompleted(*old.v3->userProgram) < LastCompleted(*now.v3->userProgram);
    });
}

bool PersonalizedDashboardState::IsSkillBasedLessonComplete() const {
    return OrNothing(
        [this] { return old.weekOne && now.weekOne && old.weekOne->state->step < now.weekOne->state->step; });
}

template<class Items, class Test>
static typename Items::value_type FirstWhere(const Items& items, Test test) {
    auto found = std::ranges::find_if(items, [&](auto& item) { return item && test(*item); });
    return found == items.end() ? nullptr : *found;
}

bool PersonalizedDashboardState::IsProgramCompleted() const {
    auto isCompleted = [](auto level) { return level && level->status == UserProgramItemStatus::Completed; };
    return OrNothing([&, this] {
        if (IsV3Plus())
            return isCompleted(FirstWhere(now.v3->userProgram->userProgramItems,
                                          [](auto& item) { return item.level == GoalLevel::Advanced; }));
        return isCompleted(FirstWhere(now.first->userProgram->userProgramItems,
                                      [](auto& item) { return item.userLevel == UserLevel::Advanced; }));
    });
}

// ---- The first week

/// Calls `visit` with each item, in the order of the groups.
template<class Visit>
static void ForEachItem(const Ref<WeekOneDashboardResponse>& weekOne, Visit visit) {
    if (!weekOne || !weekOne->dashboard) return;
    for (auto& group : weekOne->dashboard->itemGroups) {
        for (auto& item : group->items)
            visit(*item);
    }
}

void PersonalizedDashboardState::VerifyStep() {
    auto state = WeekOneState();
    if (!state) return;
    OrNothing([&, this] {
        ForEachItem(now.weekOne, [&](auto& item) {
            bool completed =
                item.exerciseFlow && item.exerciseFlow->lesson->status == LessonStatus::Completed;
            if (completed && item.step >= state->step) state->step = item.step + 1;
        });
        return 0;
    });
}

int PersonalizedDashboardState::GetMaxStep() const {
    return OrNothing([this] {
        int count = 0;
        ForEachItem(now.weekOne, [&](auto&) { count++; });
        return count;
    });
}

void PersonalizedDashboardState::IncreaseStep() {
    auto state = WeekOneState();
    if (!state) return;
    state->step++;
    if (state->step > GetMaxStep()) state->completed = true;
    UpdateFlowId(-1);
}

void PersonalizedDashboardState::UpdateFlowId(int questionId) {
    auto state = WeekOneState();
    if (!state) return;
    state->viewId = questionId;
    toldRefusal = false;
    SaveWeekOne();
}

void PersonalizedDashboardState::SaveWeekOne() {
    using Call = Engine::Stream<Client::ApiResponse<Any>>;
    // A later attempt sends the state of its own moment; after a log-out there is none to send.
    auto call = Engine::Stream<Engine::Done>::Of({}).Then([this](Engine::Done) {
        auto state = WeekOneState();
        if (!state) return Call::Empty();
        return client->Create().PersonalizedDashboardApi().SaveWeekOneStateWithHttpInfoAsync(state);
    });
    saves.Set(saves.Get() + 1);
    requests->Create("saveWeekOne", call).Subscribe(saving, [this](auto outcome) {
        notSaved = outcome.error;
        if (notSaved)
            log.Error(notSaved);
        else
            log.Information("Successfully saved week one state");
        saves.Set(saves.Get() - 1);
    });
}

SkillArea PersonalizedDashboardState::GetSkillAreaForCurrentStep() const {
    auto area = OrNothing([this] {
        Opt<SkillArea> found;
        if (auto state = WeekOneState()) {
            ForEachItem(now.weekOne, [&](auto& item) {
                if (!found && item.step == state->step && item.exerciseFlow)
                    found = item.exerciseFlow->lesson->skillArea;
            });
            return found;
        }
        if (now.v3)
            return now.v3->practiceDay->lessons[size_t(now.v3->practiceDay->activeLessonIndex)]->skillArea;
        if (now.first)
            return now.first->practiceDay->lessons[size_t(now.first->practiceDay->activeLessonIndex)]
                ->skillArea;
        return found;
    });
    return area.Or(SkillArea::Vocabulary);
}

// ---- The practice day and the programme in use

PersonalizedDashboardState::Lessons PersonalizedDashboardState::GetPracticeDayLessons() const {
    return OrNothing(
        [this] { return IsV3Plus() ? now.v3->practiceDay->lessons : now.first->practiceDay->lessons; });
}

int PersonalizedDashboardState::GetPracticeDayNumber() const {
    return OrNothing(
        [this] { return IsV3Plus() ? now.v3->practiceDay->number : now.first->practiceDay->number; });
}

int PersonalizedDashboardState::GetPracticeDayActiveLessonIndex() const {
    return OrNothing([this] {
        return IsV3Plus() ? now.v3->practiceDay->activeLessonIndex
                          : now.first->practiceDay->activeLessonIndex;
    });
}

int PersonalizedDashboardState::GetLessonIndex(const Ref<PersonalizedDashboardLesson>& lesson) const {
    auto lessons = GetPracticeDayLessons();
    auto found = std::ranges::find(lessons, lesson);
    return found == lessons.end() ? -1 : int(found - lessons.begin());
}

Ref<Fraction> PersonalizedDashboardState::GetWeeklyGoalProgress() const {
    return OrNothing(
        [this] { return IsV3Plus() ? now.v3->practiceWeek->progress : now.first->weeklyGoal->progress; });
}

template<class Program>
static auto ActiveLevel(const Program& program) {
    return FirstWhere(program.userProgramItems,
                      [](auto& item) { return item.status == UserProgramItemStatus::InProgress; });
}

Ref<Fraction> PersonalizedDashboardState::GetActiveUserProgramProgress() const {
    return OrNothing([this] {
        return IsV3Plus() ? ActiveLevel(*now.v3->userProgram)->progress
                          : ActiveLevel(*now.first->userProgram)->progress;
    });
}

std::string PersonalizedDashboardState::GetActiveUserProgramLevel() const {
    return OrNothing([this] {
        if (IsInWeekOne()) return Name(now.weekOne->userData->userLevel);
        if (IsV3Plus()) return Name(ActiveLevel(*now.v3->userProgram)->level);
        return Name(ActiveLevel(*now.first->userProgram)->userLevel);
    });
}

Opt<UserLevel> PersonalizedDashboardState::GetUserLevel() const {
    return OrNothing([this] {
        if (IsInWeekOne()) return now.weekOne->userData->userLevel;
        if (IsV3Plus()) return now.v3->userProgram->currentUserLevel;
        return ActiveLevel(*now.first->userProgram)->userLevel;
    });
}

Opt<GoalLevel> PersonalizedDashboardState::GetGoalLevel() const {
    return OrNothing([this] {
        if (IsV3Plus() && !IsInWeekOne()) return now.v3->userProgram->currentGoalLevel;
        return Opt(ExerciseState::GetGoalLevelFromUserLevel(GetUserLevel()));
    });
}

} // namespace Tavro
