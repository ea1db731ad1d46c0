#include "exercises/comprehension/ScreenExerciseListeningComprehension.h"

#include "core/localisation/LocalizationContext.h"
#include "core/preferences/TutorialTracker.h"
#include "exercises/Faults.h"

#include <algorithm>
#include <limits>

namespace Tavro::UI {

using Model::PlaybackState;
using Model::TranscriptTrigger;
using Model::VisibilityState;

static constexpr float longestLoading = 10;
static constexpr float betweenAttempts = 3;
static constexpr float hintAtPlayerAfter = 7;

void ScreenExerciseListeningComprehension::Look(Build b) {
    introduction = AddPanel<ListeningComprehensionInitialListeningView>(b);
    AddQuestionViews<ListeningComprehensionQuestionsView>(b);
    transcript = AddPanel<ListeningComprehensionTranscriptView>(b);
    continueButtonGeneral = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenExerciseListeningComprehension::OnQuestion() {
    listenTooltipShown = false;
    introduction->SetData(
        {.item = question,
         .onPostponeClicked = [this] { Postpone(); },
         .onContinueFromIntroView =
             [this] {
                 BeginQuestions();
                 Log(studyItemEvents.EventViewDismissed("IntroView"));
             },
         .shouldHideCannotListenAndShowAnswerButton = data.useSltV4Variant || data.hideCannotButtons});
    continueButtonGeneral->SetData(
        {.text = localizationContext->GetString("Continue"), .onPointerClicked = [this] { Finish(); }});
    continueButtonGeneral->node.SetActive(false);
    recording.EndWith(run);
    atQuestion.EndWith(run);
    Begin(*introduction, question->steps);
    LoadRecording();
}

/// The network may be back.
Stream<ClipRef> ScreenExerciseListeningComprehension::LoadPatiently(const Model::Ref<Model::Audio>& audio) {
    constexpr int untilGivenUp = std::numeric_limits<int>::max();
    return audioLoader->LoadAudio(audio).Retry(*scheduler, untilGivenUp, betweenAttempts);
}

// ---- The recording

void ScreenExerciseListeningComprehension::LoadRecording() {
    recording.Begin();
    clips.assign(question->steps.size(), nullptr);
    clipsOnTheirWay = clips.size();
    recording.After(longestLoading, [this] { GiveRecording(); });
    for (size_t i = 0; i < question->steps.size(); ++i)
        audioLoader->LoadAudio(question->steps[i]->audio)
            .Subscribe(recording.life, [this, i](const Outcome<ClipRef>& clip) {
                clips[i] = clip.value.value_or(nullptr);
                if (--clipsOnTheirWay == 0) GiveRecording();
            });
}

/// What is missing is added later, unless the learner has begun to listen.
void ScreenExerciseListeningComprehension::GiveRecording() {
    recording.Begin();
    if (introduction->IsInUse()) return;
    if (std::ranges::find(clips, nullptr) != clips.end())
        recording.After(betweenAttempts, [this] { LoadRecording(); });
    auto playback = Playback(std::move(clips));
    playback.autoplay = false;
    playback.doOnComplete = run.Guard([this] { BeginQuestions(); });
    introduction->SetRecording(std::move(playback));
}

void ScreenExerciseListeningComprehension::OnAnimatedIn() {
    ScreenExerciseComprehension::OnAnimatedIn();
    run.Keep(AwaitPicture(introduction->Picture(), TavroAnalytics::EventImageLoadingFailedListeningComp));
    HintLater(HintAtPlayer());
}

Routine ScreenExerciseListeningComprehension::HintAtPlayer() {
    auto hint = TutorialType::ListeningComprehensionFirstTimeFullTutorial;
    if (!tutorialTracker->ShouldShowTutorial(hint)) co_return;
    co_await Seconds(hintAtPlayerAfter);
    if (!introduction->HasRecording()) co_return;
    tutorialTracker->ShouldShowTutorialMarkAsShown(hint);
    tutorialController->ShowTooltipLeft_ArrowRightBottom(
        {.text = localizationContext->GetString("Listen to the recording"),
         .target = introduction->PlayButton(),
         .offset = {0, 10},
         .delay = 0.5f,
         .showPrimaryClickIndicator = true,
         .pivotY = TooltipPivot::Top});
}

void ScreenExerciseListeningComprehension::LeaveIntroduction() {
    BeginQuestions();
}

// ---- The questions

void ScreenExerciseListeningComprehension::OnStep() {
    atQuestion.Begin();
    View().SetData(
        {.onListenClicked = [this](Speed speed) { Listen(speed); },
         .onTranscriptViewSelected = [this] { run.Keep(OpenTranscript(TranscriptTrigger::PrimaryButton)); },
         .onPostponeSelected = [this] { Postpone(); },
         .hasTranscript = HasTranscript(),
         .isSltV4 = data.useSltV4Variant,
         .hideCannotButtons = data.hideCannotButtons});
    if (data.useSltV4Variant) return;
    LoadPatiently(Step().slowAudio)
        .Subscribe(
            atQuestion.life, [this](auto&) { View().EnableSlowListening(); }, nullptr);
}

void ScreenExerciseListeningComprehension::OnQuestionShown() {
    recording.End();
    loading.End();
    if (!tutorialTracker->ShouldShowTutorialMarkAsShown(
            TutorialType::ListeningComprehensionFirstTimeQuestionTutorial))
        return;
    tutorialController->ShowTooltipTopBubble(
        localizationContext->GetString("Listen to the clip and answer the question"), View().ListenButton(),
        TooltipPivot::Top, true);
}

void ScreenExerciseListeningComprehension::Listen(Speed speed) {
    HideTooltips();
    bool slow = speed == Speed::Slow;
    Log(studyItemEvents.EventListened(slow ? Model::ListeningType::ListenedModelSlower
                                           : Model::ListeningType::ListenedModel,
                                      Model::ListeningTrigger::PrimaryButton, false, int(StepIndex()) + 1));
    Tag(Model::SessionItemResultTag::Listened);
    View().Listen(speed);
    PlayIn(View().Player(), slow ? Step().slowAudio : Step().audio);
    StartSkipButtonTipRoutineIfNotSltV4();
}

/// A clip that isn't there yet plays when it comes, if the learner is still there.
void ScreenExerciseListeningComprehension::PlayIn(AudioPlayer& player,
                                                  const Model::Ref<Model::Audio>& audio) {
    player.SetData({});
    loading.End();
    loading = LoadPatiently(audio).Subscribe(
        atQuestion.life,
        [this, &player](const ClipRef& clip) {
            if (IsAtRest() && player.Active()) player.SetData(Playback({clip}));
        },
        nullptr);
}

AudioPlayer::Data ScreenExerciseListeningComprehension::Playback(std::vector<ClipRef> played) {
    auto report = [this](PlaybackState state) {
        return [this, state] { Log(studyItemEvents.EventUpdatePlayback(state)); };
    };
    return {.clips = std::move(played),
            .onClick = [this] { HideTooltips(); },
            .onPauseEvent = report(PlaybackState::Paused),
            .onRewindEvent = report(PlaybackState::Rewind),
            .onFastForwardEvent = report(PlaybackState::FastForward),
            .autoplay = true};
}

void ScreenExerciseListeningComprehension::OnMistake() {
    if (View().HasListened() || std::exchange(listenTooltipShown, true)) return;
    tutorialController->ShowTooltipTopBubble(localizationContext->GetString("Listen and try again"),
                                             View().ListenButton(), TooltipPivot::Top, true);
}

// ---- The transcript

bool ScreenExerciseListeningComprehension::ExplainMistake() {
    if (data.useSltV4Variant || !HasTranscript()) return false;
    run.Keep(OpenTranscript(TranscriptTrigger::Autoplay));
    return true;
}

Routine ScreenExerciseListeningComprehension::OpenTranscript(TranscriptTrigger trigger) {
    bool explains = trigger == TranscriptTrigger::Autoplay;
    auto& texts = *localizationContext;
    transcript->SetData(
        {.transcript = *Step().transcription,
         .showCorrect = explains,
         .buttonText = explains ? texts.GetString("Continue") : texts.GetString("Back to the question"),
         .onButton = [this, explains] {
             if (explains)
                 GoOn();
             else
                 BackToQuestion();
         }});
    Log(studyItemEvents.EventTranscriptView(VisibilityState::Shown, trigger));
    co_await SlideTo(*transcript);
    PlayIn(transcript->Player(), Step().audio);
}

void ScreenExerciseListeningComprehension::OnStepLeft() {
    if (HasMistake() && IsShown(*transcript))
        Log(studyItemEvents.EventTranscriptView(VisibilityState::Dismissed,
                                                TranscriptTrigger::PrimaryButton));
}

// ---- Giving up

void ScreenExerciseListeningComprehension::Postpone() {
    introduction->PutOff();
    View().PutOff();
    recording.End();
    atQuestion.End();
    continueButtonGeneral->node.SetActive(true);
    Log(studyItemEvents.EventSkipped());
    PostponeListening(continueButtonGeneral->node);
}

// ---- The mode

static const char* FaultInListeningComprehension(const Model::IModeSessionItem& item) {
    return Faults::InSteps(item.As<Model::SessionItemListeningComprehension>()->steps);
}

ExerciseMode ListeningComprehensionMode() {
    return {.type = Model::ExerciseModeType::ListeningComprehension,
            .makeScreen = MakeScreen<ScreenExerciseListeningComprehension>,
            .faultIn = FaultInListeningComprehension,
            .intro = IntroScreenDataEntry{
                TutorialType::IntroListeningComprehension, "lesson-family", Tr("Follow a whole recording"),
                Tr("Listen to it from start to end. Then answer the questions about it.")}};
}

} // namespace Tavro::UI
