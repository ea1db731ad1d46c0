#include "lesson/ScreenExerciseBase.h"

#include "core/localisation/LocalizationContext.h"
#include "core/preferences/TutorialTracker.h"
#include "core/preferences/UserPreferences.h"
#include "core/settings/BuildSettings.h"
#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "session/state/ExerciseState.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

using Model::SessionItemResultCode;

static constexpr int minutesOfPause = 60;
static constexpr Vec2 belowSkipButton{338, 90}; // of the top bar

ScreenExerciseBase::ScreenExerciseBase()
    : results(StudyItemEvents::CreateResultsObject({}, 0, SessionItemResultCode::Correct)) {}

void ScreenExerciseBase::OnCreated() {
    screenGroup = ScreenGroup::Exercise;
    Screen::OnCreated();
    skipTipPlace = Build(node).At(belowSkipButton.x, belowSkipButton.y, 0, 0, Hold::Top).Box();
}

void ScreenExerciseBase::SetData(Data next) {
    run.Begin();
    data = std::move(next);
    exerciseDuration.Reset();
    studyItemEvents.ResetTimestamp();
    showingResults = false;
    eventStartTime = 0;
    results = StudyItemEvents::CreateResultsObject(data.item.Id(), data.item.ExerciseItemId(),
                                                   SessionItemResultCode::Correct);
    Log(studyItemEvents.EventStart());
    EnableExerciseInput();
    OnItem();
}

// ---- The steps of an item

void ScreenExerciseBase::Judge(SessionItemResultCode code, const Model::Text& userAnswer) {
    JudgeQuietly(code, userAnswer);
    Progress(1);
}

void ScreenExerciseBase::JudgeQuietly(SessionItemResultCode code, const Model::Text& userAnswer) {
    results->resultCode = code;
    LogAnswer(code, userAnswer);
}

void ScreenExerciseBase::LogAnswer(SessionItemResultCode code, const Model::Text& userAnswer,
                                   const Model::List<Model::Text>& userChoices, int index, int startTime) {
    Log(studyItemEvents.EventResult(code, userAnswer, userChoices, index, startTime));
    results->exercisingDurationMs = exerciseDuration.Now();
}

void ScreenExerciseBase::Progress(float done, Model::Opt<SessionItemResultCode> code) const {
    if (data.onProgress) data.onProgress(code, done);
}

void ScreenExerciseBase::Note(const Ending& ending) {
    if (ending.log == Ending::Log::Stop) Log(studyItemEvents.EventStop());
    if (ending.log == Ending::Log::Skipped) Log(studyItemEvents.EventSkipped());
    results->durationMs = exerciseDuration.Now();
    if (ending.endsExercising) results->exercisingDurationMs = results->durationMs;
    if (ending.resultCode) results->resultCode = *ending.resultCode;
}

void ScreenExerciseBase::Finish(const Ending& ending) {
    if (!run.Finish()) return;
    HideTooltips();
    Note(ending);
    tavroEventSystem->DisableInput(); // the next screen's slide enables it
    if (data.nextQuestion) data.nextQuestion(results);
}

void ScreenExerciseBase::SkipIncorrect() {
    if (!CanBeSkipped()) return;
    results->resultCode = SessionItemResultCode::Incorrect;
    Skip();
}

void ScreenExerciseBase::SkipCorrect() {
    if (!CanBeSkipped()) return;
    results->resultCode = SessionItemResultCode::Correct;
    Skip();
}

float ScreenExerciseBase::CalculateScore() const {
    if (results->resultCode == SessionItemResultCode::Correct) return 1;
    return results->resultCode == SessionItemResultCode::NearCorrect ? 0.5f : 0;
}

void ScreenExerciseBase::ShowWayOn(ButtonText& button, const char* text, std::function<void()> onClicked) {
    button.SetData({.text = localizationContext->GetString(text), .onPointerClicked = std::move(onClicked)});
    button.node.SetActive(true);
}

// ---- Sound

void ScreenExerciseBase::LogListened(bool resultsState) {
    Log(studyItemEvents.EventListened(Model::ListeningType::ListenedModel,
                                      Model::ListeningTrigger::PrimaryButton, resultsState));
    Tag(Model::SessionItemResultTag::Listened);
    tutorialController->HideTooltips();
    StopSkipButtonTipRoutine();
}

void ScreenExerciseBase::Autoplay(AudioHandle& audio, Model::ListeningType type) {
    Log(studyItemEvents.EventListened(type, Model::ListeningTrigger::Autoplay, showingResults));
    audio.Play();
}

void ScreenExerciseBase::PostponeListening(Node& hintTarget, Vec2 hintOffset) {
    userPreferences->SkipSpeakingAndListeningForMinutes(minutesOfPause);
    Postpone(Endings::cannotNow, Tr("Listen items are postponed for the next {0} minutes."), hintTarget,
             hintOffset);
}

void ScreenExerciseBase::PostponeSpeaking(Node& hintTarget, Vec2 hintOffset) {
    userPreferences->SkipSpeakingForMinutes(minutesOfPause);
    Postpone(Endings::cannotSpeakNow, Tr("Microphone is turned off for the next {0} minutes."), hintTarget,
             hintOffset);
}

void ScreenExerciseBase::Postpone(const Ending& ending, const char* text, Node& hintTarget, Vec2 hintOffset) {
    HideTooltips();
    DisableSkip(); // it would make the answer a right one
    sessionItemAudioController->FadeOutAudio();
    Note(ending);
    showingResults = true;
    IgnoreDoubleTap();
    tutorialController->ShowTooltipTop({.text = localizationContext->GetString(text, minutesOfPause),
                                        .target = hintTarget,
                                        .offset = hintOffset});
}

bool ScreenExerciseBase::WarnOfListening(Node& target, float delay) {
    if (!tutorialController->ShouldShowListeningWarning()) return false;
    tutorialController->ShowTooltipTop(
        {.text = localizationContext->GetString("Don't always listen to get it fully correct."),
         .target = target,
         .delay = delay});
    tutorialController->ClearListeningCount();
    return true;
}

void ScreenExerciseBase::ShowTryThis(Node& option, float rise) {
    tutorialController->ShowTooltipTop({.text = localizationContext->GetString("Try this one"),
                                        .target = option,
                                        .offset = {0, rise},
                                        .showPrimaryClickIndicator = true,
                                        .animate = true});
}

Routine ScreenExerciseBase::AwaitPicture(Handle<ImageContainerFetched> picture, std::string failureEvent) {
    constexpr float longest = 2;
    constexpr float step = 0.1f;
    auto isMissing = [&picture] {
        return picture && !picture->Url().empty() && picture->GetImageRef().Alpha() == 0;
    };
    for (float waited = 0; isMissing() && waited < longest; waited += step)
        co_await Seconds(step);
    if (!isMissing()) co_return;
    log.Warning("No picture after {seconds} s", longest);
    tavroAnalytics->TrackImageLoadingFailed(failureEvent, picture->Url(), data.item.ExerciseItemId());
}

// ---- Transitions

void ScreenExerciseBase::OnAnimatedIn() {
    Screen::OnAnimatedIn();
    sessionItemAudioController->StopAudio();
    StartSkipButtonTipRoutine();
}

void ScreenExerciseBase::OnAnimatingOut() {
    Screen::OnAnimatingOut();
    run.End();
    StopSkipButtonTipRoutine();
    sessionItemAudioController->FadeOutAudio();
}

void ScreenExerciseBase::OnAnimatedOut() {
    tutorialController->RemoveOldTips();
    Screen::OnAnimatedOut();
}

// ---- Hints

void ScreenExerciseBase::HideTooltips() {
    tutorialController->HideTooltips();
    hintToCome = Routine();
    StopSkipButtonTipRoutine();
}

void ScreenExerciseBase::ResetTooltips() {
    HideTooltips();
    StartSkipButtonTipRoutine();
}

// ---- The skip button

void ScreenExerciseBase::StartSkipButtonTipRoutine() {
    if (exerciseState->studyType == Model::StudyType::StartingLevelTest) skipItemRoutine = ShowSkipTipLater();
}

void ScreenExerciseBase::StartSkipButtonTipRoutineIfNotSltV4() {
    if (!data.useSltV4Variant) StartSkipButtonTipRoutine();
}

void ScreenExerciseBase::StopSkipButtonTipRoutine() {
    skipItemRoutine = Routine();
}

Routine ScreenExerciseBase::ShowSkipTipLater() {
    co_await Seconds(GetSkipButtonTooltipWaitTime());
    tutorialController->HideTooltips();
    co_await Seconds(0.1f);
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    tutorialController->ShowTooltipLeft_ArrowRightTop(
        {.text = localizationContext->GetString("You can skip this exercise"), .target = skipTipPlace});
}

void ScreenExerciseBase::EnableSkip() const {
    if (data.changeSkipInteractability) data.changeSkipInteractability(true);
}

void ScreenExerciseBase::DisableSkip() const {
    if (data.changeSkipInteractability) data.changeSkipInteractability(false);
}

void ScreenExerciseBase::ChangeSkipVisibility(bool visible) const {
    bool forDevelopers = buildSettings->isDebugMode && userPreferences->shouldShowDebugSkip;
    if (data.useSltV4Variant || forDevelopers) return;
    if (data.changeSkipVisibility) data.changeSkipVisibility(visible);
}

void ScreenExerciseBase::EnableExerciseInput() {
    SafeArea().blocksTouches = true;
}

void ScreenExerciseBase::DisableExerciseInput() {
    SafeArea().blocksTouches = false;
}

void ScreenExerciseBase::IgnoreDoubleTap() {
    tavroEventSystem->IgnoreDoubleTap();
}

void ScreenExerciseBase::ActivateButtonDependingOnSltState(Component& button) const {
    button.node.SetActive(!data.useSltV4Variant);
}

} // namespace Tavro::UI
