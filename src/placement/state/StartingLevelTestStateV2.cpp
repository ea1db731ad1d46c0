#include "placement/state/StartingLevelTestStateV2.h"

#include "core/localisation/LocalizationContext.h"
#include "core/util/Enumeration.h"
#include "model/content/SpeechResponse.h"
#include "session/AuthenticateUser.h"
#include "session/state/ExerciseState.h"
#include "session/state/UserInterfaceState.h"

#include <algorithm>
#include <charconv>

namespace Tavro {

using namespace Model;
using Event = SendEventRequestEventType;
using Way = LevelScores::NextStep::Way;

static constexpr int maxStep = int(SkillArea::Speaking);
static constexpr int maxLessonIndex = 3;
static constexpr int maxFamiliarTitle = 3;
static constexpr int shortSpeakingLessons = 4;

StartingLevelTestStateV2::StartingLevelTestStateV2() = default;
StartingLevelTestStateV2::~StartingLevelTestStateV2() = default;

void StartingLevelTestStateV2::Reset() {
    StartingLevelTestState::Reset();
    userLevels.clear();
    sessionItemResults.clear();
    skipCount = 0;
    sessionItemsResultScore = 0;
    nextCorrect = writingQuestionAnswerWasOk = false;
    lastTestLevel = {};
    subsectionFeedback = {};
}

// ---- From and to the backend

void StartingLevelTestStateV2::TakeState() {
    for (int skill = int(SkillArea::Vocabulary); skill <= maxStep; ++skill)
        userLevels[SkillArea(skill)] = state->initialLevel;
    for (auto& known : state->userLevels)
        if (known) userLevels[known->testType] = known->userlevel;
    LevelsToState();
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
    state->totalPracticeWeekCount = answer.totalPracticeWeekCount;
}

// ---- The section

SkillArea StartingLevelTestStateV2::CurrentSkillArea() const {
    return state ? SkillArea(state->step) : SkillArea::NotDefined;
}

Ref<StartingLevelDashboardItem> StartingLevelTestStateV2::Section() const {
    auto dashboard = StartingLevelDashboard();
    if (!dashboard || state->step < 0 || state->step >= ItemCount()) return nullptr;
    return dashboard->dashboardItems[size_t(state->step)];
}

UserLevel& StartingLevelTestStateV2::CurrentLevel() {
    return userLevels.try_emplace(CurrentSkillArea(), UserLevel::Basic).first->second;
}

void StartingLevelTestStateV2::SetLevel(SkillArea skill, UserLevel level) {
    userLevels[skill] = level;
    LevelsToState();
}

bool StartingLevelTestStateV2::IsLaterWriting() const {
    return CurrentSkillArea() == SkillArea::Writing && authenticateUser->IsSLTv5Plus();
}

// ---- Lessons

void StartingLevelTestStateV2::ResumeSection() {
    if (state) state->testIndex = std::min(state->testIndex, 1);
}

TestLesson StartingLevelTestStateV2::ChooseLesson() {
    if (!state) return {};
    if (IsLaterWriting()) {
        SetLevel(SkillArea::Writing, LevelScores::InitialWriting(userLevels));
        state->testIndex = 1;
    }
    int course = state->step - 1 + (IsShortTest() ? 0 : maxStep);
    if (CurrentSkillArea() == SkillArea::Speaking) {
        int lesson = state->speakingLessonIndex;
        if (IsOnLongTestSection())
            lesson = std::clamp(lesson + int(userLevels[SkillArea::Vocabulary]) - 7, 0, maxLessonIndex);
        return LessonAt(course, lesson);
    }
    CurrentLevel() = std::max(CurrentLevel(), UserLevel::Basic);
    return LessonAt(course, std::min(int(CurrentLevel()) - int(UserLevel::Basic), maxLessonIndex));
}

UserLevel StartingLevelTestStateV2::GetCurrentLessonLevel() const {
    auto found = userLevels.find(CurrentSkillArea());
    return found == userLevels.end() ? UserLevel::Basic : found->second;
}

void StartingLevelTestStateV2::LessonStarted() {
    lastTestLevel = GetCurrentLessonLevel();
    events.Send({.eventType = Event::SLTSubsectionStart,
                 .sltSubsectionStart =
                     Make(SendEventRequestSltSubsectionStart{.sltVersion = state->version,
                                                             .lessonId = exerciseState->Ids().lessonId,
                                                             .initialLevel = lastTestLevel,
                                                             .skillArea = CurrentSkillArea(),
                                                             .isShortSection = IsShortTest()})});
}

void StartingLevelTestStateV2::AddResult(const Ref<SessionItemResult>& result, float score) {
    sessionItemResults.push_back(result);
    sessionItemsResultScore += score;
}

void StartingLevelTestStateV2::AddVokonResult(const Ref<VokonResponse>& response) {
    state->vokonResults.Add(response);
}

/// Without results the mean is no number, and the lesson fails.
StartingLevelTestStateV2::LessonEnd StartingLevelTestStateV2::FinishLesson() {
    float score = sessionItemsResultScore / float(sessionItemResults.size());
    subsectionFeedback.lessonId = exerciseState->Ids().lessonId;
    LessonEnd end{.flowId = NextPage(IsLevelProficiency(score))};
    if (CurrentSkillArea() == SkillArea::Speaking && IsShortTest()) {
        FillSubsectionFeedback();
        SendSubsectionFeedback();
        end.startsNext = state->speakingLessonIndex < shortSpeakingLessons;
    } else if (CurrentSkillArea() == SkillArea::Speaking) {
        SetLevel(SkillArea::Speaking, LevelScores::Speaking(userLevels));
    } else if (IsLaterWriting()) {
        FillSubsectionFeedback();
        SendSubsectionFeedback();
        SetLevel(SkillArea::Writing,
                 LevelScores::ResultOfWriting(CurrentLevel(), score, writingQuestionAnswerWasOk));
        log.Information("NLP result level: {level}", GetLevel(SkillArea::Writing));
        SendSectionDone();
    }
    sessionItemResults.clear();
    skipCount = 0;
    sessionItemsResultScore = 0;
    return end;
}

bool StartingLevelTestStateV2::IsLevelProficiency(float score) {
    Decimal threshold;
    bool known = false;
    if (auto handling = response->startingLevelResultHandling)
        for (auto& entry : handling->StartingLevelResultTresholds) {
            if (known || !entry || !(entry->skill == Name(CurrentSkillArea())) ||
                entry->testIndex != state->testIndex)
                continue;
            threshold = entry->treshold;
            known = true;
        }
    bool passed = known && score >= threshold.ToFloat();

    auto& feedback = subsectionFeedback;
    auto count = [this](SessionItemResultCode code) {
        return int(std::ranges::count_if(sessionItemResults,
                                         [code](auto& result) { return result->resultCode == code; }));
    };
    feedback.familiarityThreshold = threshold;
    if (auto rate = Decimal::From(score))
        feedback.familiarityRate = *rate;
    else
        log.Error("The lesson has no score");
    feedback.familiarityResult = passed;
    feedback.itemCount = int(sessionItemResults.size());
    feedback.skipCount = skipCount;
    feedback.correctCount = count(SessionItemResultCode::Correct);
    feedback.incorrectCount = count(SessionItemResultCode::Incorrect);
    feedback.nearCorrectCount = count(SessionItemResultCode::NearCorrect);
    return passed;
}

int StartingLevelTestStateV2::NextPage(bool passed) {
    if (CurrentSkillArea() == SkillArea::Speaking && IsShortTest()) {
        auto& pages = StartingLevelDashboard()->speakingLessonViewIds;
        if (pages.empty()) return 0;
        int index = std::clamp(state->speakingLessonIndex++, 0, int(pages.size()) - 1);
        return pages[size_t(index)];
    }
    nextCorrect = passed;
    auto section = Section();
    if (!section) return 0;
    if (IsOnLongTestSection()) return passed ? section->testLongCorrectId : section->testLongIncorrectId;
    return passed ? section->testCorrectId : section->testIncorrectId;
}

// ---- Answers

static int VersionOf(const Text& text) {
    int version = 1;
    const std::string& digits = text.OrEmpty();
    std::from_chars(digits.data(), digits.data() + digits.size(), version);
    return version;
}

void StartingLevelTestStateV2::HandleUserAnswer(int answer, const std::function<void()>&) {
    subsectionFeedback.familiarityAgreement = answer > 0;
    FillSubsectionFeedback();
    if (CurrentSkillArea() == SkillArea::Speaking) {
        ++state->testIndex;
        SendSectionDone();
        SendSubsectionFeedback();
        return Save();
    }
    state->familiarTitleIndex = std::clamp(state->familiarTitleIndex + 1, 0, maxFamiliarTitle);
    auto next = LevelScores::AfterAnswer({.level = CurrentLevel(),
                                          .longPart = IsOnLongTestSection(),
                                          .passed = nextCorrect,
                                          .answer = answer,
                                          .version = VersionOf(state->version)});
    SetLevel(CurrentSkillArea(), next.level);
    state->nextFlowId = 0;
    if (auto section = Section()) {
        if (next.way == Way::UpperBoundary) state->nextFlowId = section->testUpperBoundaryId;
        if (next.way == Way::LowerBoundary) state->nextFlowId = section->testLowerBoundaryId;
    }
    if (next.way != Way::ShortLesson) {
        ++state->testIndex;
        SendSectionDone();
    }
    SendSubsectionFeedback();
    Save();
}

void StartingLevelTestStateV2::HandleUserAnswerFromJsonIds(bool wasOk) {
    subsectionFeedback.familiarityAgreement = wasOk;
    if (!IsLaterWriting()) return;
    writingQuestionAnswerWasOk = wasOk;
    state->testIndex = 2;
    Save();
}

void StartingLevelTestStateV2::ClearIndices() {
    state->testIndex = state->familiarTitleIndex = state->speakingLessonIndex = 0;
    if (state->step < maxStep) state->vokonResults = List<Ref<VokonResponse>>{};
    Save();
}

void StartingLevelTestStateV2::IncreaseStep() {
    if (!state) return;
    bool wasOver = state->step > maxStep;
    state->step = std::min(state->step + 1, ItemCount());
    if (!wasOver && state->step > maxStep) EndTest();
    UpdateFlowId(-1);
}

void StartingLevelTestStateV2::DecreaseStep() {
    if (!state) return;
    --state->step;
    state->viewId = -1;
    ClearIndices();
}

void StartingLevelTestStateV2::EndTest() {
    auto overall = LevelScores::Overall(userLevels, authenticateUser->IsSLTv5Plus());
    log.Information("Overall level is: {level}, by {points} points", Name(overall.level), overall.points);
    CreateEndFlow(overall.level);
    CreateEndFlow(nullptr);
    SendTestDone(overall.points);
}

void StartingLevelTestStateV2::MoveLevel(int index, int by) {
    if (!state || index < 0 || index >= int(state->userLevels.size())) return;
    auto& entry = *state->userLevels[size_t(index)];
    entry.userlevel = UserLevel(
        std::clamp(int(entry.userlevel) + by, int(UserLevel::Elementary), int(UserLevel::Advanced)));
    userLevels[entry.testType] = entry.userlevel;
    Save();
}

void StartingLevelTestStateV2::ChangeStateIndex() {
    if (!state) return;
    state->testIndex = state->testIndex == 0 ? 1 : 0;
    Save();
}

// ---- Events

void StartingLevelTestStateV2::FillSubsectionFeedback() {
    subsectionFeedback.skillArea = CurrentSkillArea();
    // The two scales have the same names and other numbers.
    if (auto level = FromName<GoalLevel>(Name(GetCurrentLessonLevel()))) subsectionFeedback.testLevel = level;
}

void StartingLevelTestStateV2::SendSubsectionFeedback() {
    subsectionFeedback.sltVersion = state->version;
    events.Send(
        {.eventType = Event::SLTSubsectionFeedback, .sltSubsectionFeedback = Make(subsectionFeedback)});
}

/// `testIndex` has gone on already.
void StartingLevelTestStateV2::SendSectionDone() {
    events.Send({.eventType = Event::SLTSectionDone,
                 .sltSectionDone =
                     Make(SendEventRequestSltSectionDone{.sltVersion = state->version,
                                                         .lessonId = exerciseState->Ids().lessonId,
                                                         .skillArea = CurrentSkillArea(),
                                                         .isShortSection = state->testIndex == 1,
                                                         .lastTestLevel = lastTestLevel,
                                                         .calculatedUserLevel = GetCurrentLessonLevel()})});
}

void StartingLevelTestStateV2::SendTestDone(int points) {
    events.Send({.eventType = Event::SLTDone,
                 .sltDone = Make(SendEventRequestSltDone{
                     .sltVersion = state->version, .userLevel = state->userLevel, .levelPoints = points})});
}

// ---- Texts

std::string StartingLevelTestStateV2::GetLevel(SkillArea skill) const {
    auto found = userLevels.find(skill);
    return Name(found == userLevels.end() ? UserLevel::Basic : found->second);
}

std::string StartingLevelTestStateV2::GetOverallLevel() const {
    return Name(state ? state->userLevel.Or(UserLevel::Basic) : UserLevel::Basic);
}

std::string StartingLevelTestStateV2::GetShortTitle() const {
    return "FAMILIAR_RULE_" + std::to_string(state ? state->familiarTitleIndex : 0);
}

static bool IsAbout(const Ref<VokonResponse>& response, std::string_view phoneme) {
    auto talpen = response ? response->talpenResponse : nullptr;
    auto meta = talpen ? talpen->talpenMeta : nullptr;
    return meta && !meta->targets.empty() && meta->targets[0] && meta->targets[0]->phoneme == phoneme;
}

std::string StartingLevelTestStateV2::GetPhonemesEvaluation(std::string_view phoneme) const {
    int correct = 0;
    int mispronounced = 0;
    int total = 0;
    for (auto& response : state->vokonResults) {
        if (!IsAbout(response, phoneme)) continue;
        if (response->errorClass) {
            ++total;
            correct += *response->errorClass == ErrorClass::Correct;
            mispronounced += *response->errorClass == ErrorClass::MisRecognized;
        } else if (response->talpenResponse->utteranceNotRecognized) {
            ++total;
        } else {
            for (auto& prediction : response->talpenResponse->predictions) {
                ++total;
                ++(prediction == "Correct" ? correct : mispronounced);
            }
        }
    }
    if (correct >= total) return Tr("good pronunciation");
    return mispronounced == 0 ? Tr("unclear pronunciation") : Tr("improvement areas detected");
}

Ref<UserLevelsInSkillBasedSlt> StartingLevelTestStateV2::GetCurrentUserLevels() const {
    auto of = [this](SkillArea skill) {
        auto found = userLevels.find(skill);
        return Make(UserSkillLevel{.userLevel = found == userLevels.end() ? UserLevel::Basic : found->second,
                                   .completed = state->step > int(skill)});
    };
    return Make(UserLevelsInSkillBasedSlt{.vocabulary = of(SkillArea::Vocabulary),
                                          .grammar = of(SkillArea::Grammar),
                                          .reading = of(SkillArea::Reading),
                                          .writing = of(SkillArea::Writing),
                                          .listening = of(SkillArea::Listening),
                                          .speaking = of(SkillArea::Speaking)});
}

} // namespace Tavro
