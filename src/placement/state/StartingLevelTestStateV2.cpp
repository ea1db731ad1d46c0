/*
 * Runs the test one skill at a time, with the level of each skill in `userLevels` and a copy of
 * that map in the saved state. `ChooseLesson` picks a lesson from the step, the part of the
 * section and the level; results and recordings then gather until `FinishLesson` judges their mean
 * score and names the next page. `HandleUserAnswer` combines that judgement with the learner's own
 * opinion to set the level and the next part. `IncreaseStep` moves to the next section, where
 * `ClearIndices` starts the short part, and passing the last one works out the overall level.
 */
#include "placement/state/StartingLevelTestStateV2.h"

#include "core/localisation/LocalizationContext.h"
#include "core/util/Enumeration.h"
#include "placement/state/PhonemeEvaluation.h"
#include "session/AuthenticateUser.h"
#include "session/VersionText.h"
#include "session/state/ExerciseState.h"
#include "session/state/UserInterfaceState.h"

#include <algorithm>
#include <array>

namespace Tavro {

using namespace Model;
using Way = LevelScores::NextStep::Way;

static constexpr int maxStep = int(SkillArea::Speaking);
static constexpr int maxLessonIndex = 3;
static constexpr int shortSpeakingLessons = 4;
static const List<Ref<VokonResponse>> noRecordings{std::vector<Ref<VokonResponse>>()}; // present, but empty
/// Over the questions that follow the short lessons of a section, one after the other.
static constexpr std::array shortTitles{
    Tr("FAMILIAR_RULE_0"),
    Tr("FAMILIAR_RULE_1"),
    Tr("FAMILIAR_RULE_2"),
    Tr("FAMILIAR_RULE_3"),
};

void StartingLevelTestStateV2::Reset() {
    StartingLevelTestState::Reset();
    events.Forget();
    // Until `TakeState` fills the map again, `LevelOf` answers Basic for every skill.
    userLevels.clear();
    sessionItemResults.clear();
    lessonRecordings = {};
    skipCount = 0;
    sessionItemsResultScore = 0;
    nextCorrect = writingQuestionAnswerWasOk = false;
}

// ---- From and to the backend

void StartingLevelTestStateV2::TakeState() {
    // A skill that is absent from a saved list counts as Basic. If there is no list at all, each
    // skill starts at the initial level.
    UserLevel unknown = state->userLevels ? UserLevel::Basic : state->initialLevel;
    for (int skill = int(SkillArea::Vocabulary); skill <= maxStep; ++skill)
        userLevels[SkillArea(skill)] = unknown;
    for (auto& known : state->userLevels)
        if (known) userLevels[known->testType] = known->userlevel;
    // Writes the filled-up map back, so that the state lists every skill even if the backend's
    // copy did not.
    LevelsToState();
    if (!state->vokonResults) state->vokonResults = noRecordings;

    resumePoint = FindResumePoint(*response, *state, true);
    // Only a learner who stopped between two sections is moved on. The step goes first, because
    // `ClearIndices` looks at the new step to decide about the recordings.
    if (resumePoint->where != ResumePoint::Where::NextSection) return;
    IncreaseStep();
    ClearIndices();
}

void StartingLevelTestStateV2::LevelsToState() {
    List<Ref<SLTUserLevel>> levels{};
    for (auto [skill, level] : userLevels)
        levels.Add(Make(SLTUserLevel{.testType = skill, .userlevel = level}));
    state->userLevels = levels;
}

void StartingLevelTestStateV2::PrepareSave() {
    Scene scene = activeScene->scene.Get();
    state->inExerciseFlow = scene == Scene::ExerciseScene || scene == Scene::ExerciseSceneSltV4;
}

void StartingLevelTestStateV2::SetResponseState(const SLTStateResponse& answer) {
    StartingLevelTestState::SetResponseState(answer);
    // Taken over as it comes, whereas the base class ignores empty lists.
    state->totalPracticeWeekCount = answer.totalPracticeWeekCount;
}

// ---- The section

SkillArea StartingLevelTestStateV2::CurrentSkillArea() const {
    bool isSection = state->step > 0 && state->step <= maxStep;
    return isSection ? SkillArea(state->step) : SkillArea::NotDefined;
}

Ref<StartingLevelDashboardItem> StartingLevelTestStateV2::Section() const {
    auto dashboard = StartingLevelDashboard();
    // The step may be -1, or equal to the item count once the test is over; neither is an index.
    if (!dashboard || state->step < 0 || state->step >= ItemCount()) return nullptr;
    return dashboard->dashboardItems[size_t(state->step)];
}

int StartingLevelTestStateV2::ActiveLessonId() const {
    auto lesson = exerciseState->activeLesson.Get();
    return lesson ? lesson->lessonId : 0;
}

// A snapshot of the moment. Callers take it before or after they change `testIndex` and the level,
// depending on which values the event should carry.
SectionEvents::Place StartingLevelTestStateV2::Place() const {
    return {.version = state->version,
            .lessonId = ActiveLessonId(),
            .skill = CurrentSkillArea(),
            .level = GetCurrentLessonLevel(),
            .testIndex = state->testIndex};
}

UserLevel StartingLevelTestStateV2::LevelOf(SkillArea skill) const {
    auto found = userLevels.find(skill);
    return found == userLevels.end() ? UserLevel::Basic : found->second;
}

void StartingLevelTestStateV2::SetLevel(SkillArea skill, UserLevel level) {
    // Map and state change together, but nothing is saved: that is left to the caller.
    userLevels[skill] = level;
    LevelsToState();
}

bool StartingLevelTestStateV2::IsLaterWriting() const {
    return CurrentSkillArea() == SkillArea::Writing && authenticateUser->IsSLTv5Plus();
}

// ---- A lesson begins

TestLesson StartingLevelTestStateV2::ChooseLesson() {
    SkillArea skill = CurrentSkillArea();
    if (skill == SkillArea::NotDefined) return {};
    if (IsLaterWriting()) {
        SetLevel(skill, LevelScores::InitialWriting(userLevels));
        // Skips the short part. It has to be set before the course is worked out, which depends on
        // `IsShortTest`.
        state->testIndex = 1;
    }
    // The courses of the short parts come first, then those of the long parts in the same order.
    // Step 2 gives course 1 when short and 1 + `maxStep` when long.
    int course = state->step - 1 + (IsShortTest() ? 0 : maxStep);
    if (skill == SkillArea::Speaking) {
        int& lesson = state->speakingLessonIndex;
        if (IsOnLongTestSection()) {
            int level = int(LevelOf(SkillArea::Vocabulary)) - int(UserLevel::Basic);
            // After the four short lessons the index stands at 4, so it cancels out and the
            // vocabulary level decides: two levels above Basic give 4 - 4 + 2 = 2.
            return LessonAt(course, std::clamp(lesson - shortSpeakingLessons + level, 0, maxLessonIndex));
        }
        // `NextPage` leaves the index at 4 after the fourth lesson. If a lesson is chosen again
        // before the answer, 4 becomes 3 and the fourth is repeated.
        lesson = std::min(lesson, shortSpeakingLessons - 1); // what follows the last one wasn't answered
        return LessonAt(course, lesson);
    }
    SetLevel(skill, std::max(LevelOf(skill), UserLevel::Basic)); // there are no lessons below
    return LessonAt(course, std::min(int(LevelOf(skill)) - int(UserLevel::Basic), maxLessonIndex));
}

UserLevel StartingLevelTestStateV2::GetCurrentLessonLevel() const {
    return LevelOf(CurrentSkillArea());
}

void StartingLevelTestStateV2::LessonStarted() {
    // No results means that the lesson starts from its beginning, so recordings of a broken-off
    // attempt are dropped. A lesson that goes on keeps its own.
    if (sessionItemResults.empty()) lessonRecordings = {};
    events.LessonStarted(Place());
}

void StartingLevelTestStateV2::AddResult(const Ref<SessionItemResult>& result, float score) {
    sessionItemResults.push_back(result);
    // The sum is divided by the number of results later, so both must grow together.
    sessionItemsResultScore += score;
}

void StartingLevelTestStateV2::AddVokonResult(const Ref<VokonResponse>& response) {
    lessonRecordings.Add(response);
}

// ---- A lesson ends

/// Without results the mean is no number, and the lesson fails.
StartingLevelTestStateV2::LessonEnd StartingLevelTestStateV2::FinishLesson() {
    float score = sessionItemsResultScore / float(sessionItemResults.size());
    // Must come first: it hands the results to the events, which the feedback below needs, and it
    // raises `speakingLessonIndex`, which `startsNext` reads.
    LessonEnd end{.flowId = NextPage(IsLevelProficiency(score))};
    if (CurrentSkillArea() == SkillArea::Speaking && IsShortTest()) {
        events.Feedback(Place());
        // After the third lesson the index is 3 and another one follows. After the fourth it is 4:
        // the question comes next, and `HandleUserAnswer` keeps the recordings instead.
        end.startsNext = state->speakingLessonIndex < shortSpeakingLessons;
        if (end.startsNext) KeepRecordings();
    } else if (CurrentSkillArea() == SkillArea::Speaking) {
        // Follows from the levels in the map, not from the score of this lesson.
        SetLevel(SkillArea::Speaking, LevelScores::Speaking(userLevels));
    } else if (IsLaterWriting()) {
        // Sent before the level changes, so that it names the level that was tested. `SectionDone`
        // comes after the change and reports the new one. The learner's opinion counts only if
        // `HandleUserAnswerFromJsonIds` has been called by now.
        events.Feedback(Place());
        SetLevel(SkillArea::Writing, LevelScores::ResultOfWriting(LevelOf(SkillArea::Writing), score,
                                                                  writingQuestionAnswerWasOk));
        log.Information("NLP result level: {level}", GetLevel(SkillArea::Writing));
        events.SectionDone(Place());
    }
    // Emptying the list also makes `ResetLesson` true, so the next lesson counts as new.
    sessionItemResults.clear();
    skipCount = 0;
    sessionItemsResultScore = 0;
    Save();
    return end;
}

Ref<StartingLevelResultThreshold> StartingLevelTestStateV2::Threshold() const {
    auto handling = response ? response->startingLevelResultHandling : nullptr;
    if (!handling) return nullptr;
    for (auto& threshold : handling->StartingLevelResultTresholds)
        if (threshold && threshold->skill == Name(CurrentSkillArea()) &&
            threshold->testIndex == state->testIndex)
            return threshold;
    return nullptr;
}

bool StartingLevelTestStateV2::IsLevelProficiency(float score) {
    auto threshold = Threshold();
    // A score equal to the threshold passes. Without a threshold for this skill and part the
    // lesson fails, as it does when the score is not a number, since that comparison is false.
    bool passed = threshold && score >= threshold->treshold.ToFloat();
    events.LessonJudged({.lessonId = ActiveLessonId(),
                         .results = sessionItemResults,
                         .skipCount = skipCount,
                         .score = score,
                         .threshold = threshold ? threshold->treshold : Decimal(),
                         .passed = passed});
    return passed;
}

int StartingLevelTestStateV2::NextPage(bool passed) {
    if (CurrentSkillArea() == SkillArea::Speaking && IsShortTest()) {
        // The index rises even if there are no pages, because it also counts the lessons done.
        // With fewer pages than lessons, the last page is shown again.
        int lesson = state->speakingLessonIndex++;
        auto dashboard = StartingLevelDashboard();
        if (!dashboard || dashboard->speakingLessonViewIds.empty()) return 0;
        auto& pages = *dashboard->speakingLessonViewIds;
        return pages[size_t(std::clamp(lesson, 0, int(pages.size()) - 1))];
    }
    // Remembered for `HandleUserAnswer`, which runs after the learner has read the page. Short
    // speaking lessons return above and leave it alone.
    nextCorrect = passed;
    auto section = Section();
    if (!section) return 0;
    if (IsOnLongTestSection()) return passed ? section->testLongCorrectId : section->testLongIncorrectId;
    return passed ? section->testCorrectId : section->testIncorrectId;
}

// ---- Answers

void StartingLevelTestStateV2::KeepRecordings() {
    // The exchange empties the list of the lesson, so a second call adds nothing twice.
    for (auto& recording : std::exchange(lessonRecordings, {}))
        state->vokonResults.Add(recording);
}

void StartingLevelTestStateV2::HandleUserAnswer(int answer, const std::function<void()>&) {
    SkillArea skill = CurrentSkillArea();
    if (skill == SkillArea::NotDefined) return log.Error("An answer on a level, outside of the sections");
    KeepRecordings();
    events.LearnerAgreed(answer > 0);
    // Taken before the part and the level change: the feedback at the end is about the lesson just
    // judged, though it is sent after `SectionDone`.
    auto judged = Place();
    if (skill == SkillArea::Speaking) {
        // The answer doesn't change the speaking level; it only ends the part. `FinishLesson` sets
        // that level after the long lesson.
        ++state->testIndex;
        events.SectionDone(Place());
        events.Feedback(judged);
        return Save();
    }
    state->familiarTitleIndex = std::clamp(state->familiarTitleIndex + 1, 0, int(shortTitles.size()) - 1);
    auto next = LevelScores::AfterAnswer({.level = judged.level,
                                          .longPart = IsOnLongTestSection(),
                                          .passed = nextCorrect,
                                          .answer = answer,
                                          .version = VersionNumber(state->version)});
    SetLevel(skill, next.level);
    // Cleared first, so that a boundary page from an earlier answer doesn't come up again.
    state->nextFlowId = 0;
    if (auto section = Section()) {
        if (next.way == Way::UpperBoundary) state->nextFlowId = section->testUpperBoundaryId;
        if (next.way == Way::LowerBoundary) state->nextFlowId = section->testLowerBoundaryId;
    }
    // Another short lesson leaves the index at 0. Otherwise it goes from 0 to 1 for the long part,
    // or from 1 to 2, which `IsSectionDone` takes as the end.
    if (next.way != Way::ShortLesson) {
        ++state->testIndex;
        events.SectionDone(Place());
    }
    events.Feedback(judged);
    Save();
}

void StartingLevelTestStateV2::HandleUserAnswerFromJsonIds(bool wasOk) {
    events.LearnerAgreed(wasOk);
    // For other lessons only the agreement is noted, for the next feedback.
    if (!IsLaterWriting()) return;
    writingQuestionAnswerWasOk = wasOk;
    state->testIndex = 2;
    Save();
}

// ---- From section to section

void StartingLevelTestStateV2::ClearIndices() {
    state->testIndex = state->familiarTitleIndex = state->speakingLessonIndex = 0;
    // The pages after the last section show how the learner spoke.
    if (state->step < maxStep) state->vokonResults = noRecordings;
    Save();
}

/// Also when the backend has fewer items than there are skills: nothing would be left to do.
bool StartingLevelTestStateV2::IsTestOver() const {
    // With four items the test is over at step 4; with plenty of them, at the step after Speaking.
    return state->step >= std::min(maxStep + 1, ItemCount());
}

void StartingLevelTestStateV2::IncreaseStep() {
    // Comparing before and after lets the end flow run only on the step that crosses the end, so
    // further calls don't report the test as done again. It runs before `UpdateFlowId`, whose save
    // then includes the overall level.
    bool wasOver = IsTestOver();
    state->step = std::clamp(state->step + 1, -1, ItemCount());
    if (!wasOver && IsTestOver()) CreateEndFlow(nullptr);
    UpdateFlowId(-1);
}

void StartingLevelTestStateV2::DecreaseStep() {
    state->step = std::max(state->step - 1, -1);
    // Set before `ClearIndices`, which does the saving. The section that is returned to starts
    // again with its short part.
    state->viewId = -1;
    ClearIndices();
}

void StartingLevelTestStateV2::CreateEndFlow(const std::function<void()>& trackLevelFound) {
    auto overall = LevelScores::Overall(userLevels, authenticateUser->IsSLTv5Plus());
    log.Information("Overall level is: {level}, by {points} points", Name(overall.level), overall.points);
    state->userLevel = overall.level;
    events.TestDone(state->version, overall.level, overall.points);
    StartingLevelTestState::CreateEndFlow(trackLevelFound);
}

// ---- For the developers' panel

void StartingLevelTestStateV2::MoveLevel(int index, int by) {
    if (index < 0 || index >= int(state->userLevels.size())) return;
    auto& entry = *state->userLevels[size_t(index)];
    // Worked out before `SetLevel`, which replaces the list that `entry` points into. Don't use
    // `entry` after that call.
    int level = std::clamp(int(entry.userlevel) + by, int(UserLevel::Elementary), int(UserLevel::Advanced));
    SetLevel(entry.testType, UserLevel(level));
    Save();
}

void StartingLevelTestStateV2::ChangeStateIndex() {
    // Both 1 and 2 go back to 0.
    state->testIndex = state->testIndex == 0 ? 1 : 0;
    Save();
}

// ---- Texts

std::string StartingLevelTestStateV2::GetLevel(SkillArea skill) const {
    return Name(LevelOf(skill));
}

std::string StartingLevelTestStateV2::GetOverallLevel() const {
    return Name(state->userLevel.Or(UserLevel::Basic));
}

std::string StartingLevelTestStateV2::GetShortTitle() const {
    // The index comes from the saved state, so it is clamped before it is used on the array.
    return shortTitles[size_t(std::clamp(state->familiarTitleIndex, 0, int(shortTitles.size()) - 1))];
}

std::string StartingLevelTestStateV2::GetPhonemesEvaluation(std::string_view phoneme) const {
    auto all = state->vokonResults;
    // Recordings of the current lesson are still held apart from the state, but they count here
    // too.
    for (auto& recording : lessonRecordings)
        all.Add(recording);
    return EvaluatePhoneme(all, phoneme);
}

Ref<UserLevelsInSkillBasedSlt> StartingLevelTestStateV2::GetCurrentUserLevels() const {
    auto of = [this](SkillArea skill) {
        // A skill is completed once the step has passed its number: skill 2 from step 3 on.
        return Make(UserSkillLevel{.userLevel = LevelOf(skill), .completed = state->step > int(skill)});
    };
    return Make(UserLevelsInSkillBasedSlt{.vocabulary = of(SkillArea::Vocabulary),
                                          .grammar = of(SkillArea::Grammar),
                                          .reading = of(SkillArea::Reading),
                                          .writing = of(SkillArea::Writing),
                                          .listening = of(SkillArea::Listening),
                                          .speaking = of(SkillArea::Speaking)});
}

} // namespace Tavro
