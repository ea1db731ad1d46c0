/*
 * Finds one level for a learner by moving it up or down with each answer, and keeps that progress
 * in a state that is saved through the outbox. The first response after a `Reset` supplies the
 * state, and `TakeState` rebuilds the tallies of answers from it. `HandleUserAnswer` changes level
 * and tallies, and `ChooseLesson` turns the two into a course and a lesson. Changes to the state
 * reach the backend only by way of `Save`.
 */
#include "placement/state/StartingLevelTestState.h"

#include "session/Outbox.h"

#include <algorithm>

namespace Tavro {

using namespace Model;

static constexpr int minUserLevel = 1;
static constexpr int maxUserLevel = 4;
// The test ends when the count goes above this, so with the fifth answer at the latest.
static constexpr int maxUserLevelQuestions = 4;

/// Where a learner begins of whom nothing is known.
static Ref<StartingLevelState> Beginning() {
    // Step -1 lies before the first item. `BeginItem` lifts it to 0.
    return Make(StartingLevelState{.step = -1, .viewId = -1, .initialLevel = UserLevel::Basic});
}

StartingLevelTestState::StartingLevelTestState() : state(Beginning()) {
    outbox->testJudged.Subscribe(life, [this](auto& answer) {
        if (hasLearner && answer) SetResponseState(*answer);
    });
}

void StartingLevelTestState::Reset() {
    response = nullptr;
    state = Beginning();
    resumePoint.reset();
    hasLearner = false;
    userLevelDictionary.clear();
    perfectAnswers.clear();
    progressbarShowing = endLevelShown = false;
    selectedID = -1;
}

// ---- From the backend

void StartingLevelTestState::SetResponse(const Ref<SLTDashboardResponse>& next) {
    if (!next) return;
    response = next;
    // The exchange returns the old flag: the first response goes on to set up the state, while
    // later ones only replace the dashboard data.
    if (std::exchange(hasLearner, true)) return;
    if (response->startingLevelState) state = response->startingLevelState;
    // Comes after the backend's copy so that progress still waiting in the outbox wins over it.
    if (auto unsent = outbox->UnsentTest()) state = unsent;
    TakeState();
}

void StartingLevelTestState::TakeState() {
    resumePoint = FindResumePoint(*response, *state, false);
    if (state->answers.empty()) {
        state->userLevel = state->initialLevel;
        return;
    }
    for (auto& answer : state->answers) {
        if (!answer || !answer->level) continue;
        // The tallies aren't part of the saved state, so they are counted again from the answers.
        // This runs once per learner; a second run without `Reset` would count double.
        ++userLevelDictionary[*answer->level];
        // `HandleUserAnswer` stores the number as text, hence the comparison with "0".
        if (answer->answer == "0") ++perfectAnswers[*answer->level];
    }
    CheckValidity();
}

/// Whoever has done all items has a level, though the app may have been closed before it was noted.
void StartingLevelTestState::CheckValidity() {
    if (state->step < ItemCount() || state->levelFound) return;
    state->levelFound = true;
    Save();
}

void StartingLevelTestState::SetResponseState(const SLTStateResponse& answer) {
    if (!answer.resultGoals.empty()) state->resultGoals = answer.resultGoals;
    if (!answer.resultLevels.empty()) state->resultLevels = answer.resultLevels;
}

Ref<StartingLevelDashboard> StartingLevelTestState::StartingLevelDashboard() const {
    return response ? response->startingLevelDashboard : nullptr;
}

List<Ref<StartingLevelItem>> StartingLevelTestState::StartingLevelItems() const {
    return response ? response->startingLevelItems : List<Ref<StartingLevelItem>>();
}

int StartingLevelTestState::ItemCount() const {
    auto dashboard = StartingLevelDashboard();
    return dashboard ? int(dashboard->dashboardItems.size()) : 0;
}

int StartingLevelTestState::GetUpperIntermediateProgramSkipId() const {
    auto dashboard = StartingLevelDashboard();
    return dashboard ? dashboard->upperIntermediateProgramSkipId : 0;
}

bool StartingLevelTestState::IsAboveIntermediate() const {
    return state->userLevel.Or(UserLevel::Beginner) > UserLevel::Intermediate;
}

// ---- To the backend

void StartingLevelTestState::Save() {
    // Keeps the placeholder state from `Beginning` out of the outbox while there is no learner.
    if (!hasLearner) return;
    PrepareSave();
    outbox->Save(state);
}

void StartingLevelTestState::UpdateFlowId(int flowId) {
    state->viewId = flowId;
    Save();
}

void StartingLevelTestState::Complete() {
    state->completed = true;
    Save();
}

// ---- Steps and answers

void StartingLevelTestState::IncreaseStep() {
    ++state->step;
    UpdateFlowId(-1);
}

void StartingLevelTestState::DecreaseStep() {
    state->step = std::clamp(state->step - 1, -1, ItemCount());
    // Going back to an item that is still to be done reopens the search for the level.
    if (state->step < ItemCount()) state->levelFound = false;
    UpdateFlowId(-1);
}

void StartingLevelTestState::HandleUserAnswer(int answer, const std::function<void()>& trackLevelFound) {
    // Read before `userLevel` changes below, since the answer belongs to the level that was asked
    // about.
    UserLevel level = GetCurrentLessonLevel();
    state->answers.Add(
        Make(StartingLevelAnswer{.step = state->step, .level = level, .answer = std::to_string(answer)}));
    // Only a 0 is counted here, and the second 0 at the same level decides the test.
    bool decisive = answer == 0 && ++perfectAnswers[level] > 1;
    ++userLevelDictionary[level];
    int answers = 0;
    for (auto& [at, count] : userLevelDictionary)
        answers += count;

    // At level 4, an answer of 1 gives 5: found, and 5 is kept. At level 1, an answer of -1 gives
    // 0: found, but the level stays 1.
    int next = int(level) + answer;
    bool found = decisive || next < minUserLevel || next > maxUserLevel;
    // Upwards, the level may leave the range by one.
    state->userLevel = UserLevel(std::clamp(next, minUserLevel, found ? maxUserLevel + 1 : maxUserLevel));
    if (found || answers > maxUserLevelQuestions) CreateEndFlow(trackLevelFound);
}

void StartingLevelTestState::CreateEndFlow(const std::function<void()>& trackLevelFound) {
    state->levelFound = true;
    state->completed = false;
    if (trackLevelFound) trackLevelFound();
}

// ---- Lessons

void StartingLevelTestState::BeginItem(int itemId) {
    selectedID = itemId;
    state->step = std::max(state->step, 0);
}

int StartingLevelTestState::PageAfterLesson() const {
    // Needs a response with a dashboard. -1 means that no item has the selected id.
    for (auto& item : StartingLevelDashboard()->dashboardItems)
        if (item && item->id == selectedID) return item->flowId;
    return -1;
}

/// A course for each level, and in it a lesson for each answer.
TestLesson StartingLevelTestState::ChooseLesson() {
    UserLevel level = GetCurrentLessonLevel();
    auto answers = userLevelDictionary.find(level);
    // At level 2 with one answer already given there, this asks for course 1 and lesson 1, both
    // counted from 0.
    return LessonAt(int(level) - 1, answers == userLevelDictionary.end() ? 0 : answers->second);
}

UserLevel StartingLevelTestState::GetCurrentLessonLevel() const {
    return state->userLevel.Or(state->initialLevel);
}

template<class T>
static Ref<T> NearestOf(const List<Ref<T>>& items, int index) {
    // The check for an empty list must come first: the upper bound would be -1, and `clamp` needs
    // bounds in order.
    return items.empty() ? nullptr : items[size_t(std::clamp(index, 0, int(items.size()) - 1))];
}

TestLesson StartingLevelTestState::LessonAt(int courseIndex, int lessonIndex) const {
    TestLesson chosen{.goal = Goal()};
    if (chosen.goal) chosen.course = NearestOf(chosen.goal->courses, courseIndex);
    if (chosen.course) chosen.lesson = NearestOf(chosen.course->lessons, lessonIndex);
    return chosen;
}

} // namespace Tavro
