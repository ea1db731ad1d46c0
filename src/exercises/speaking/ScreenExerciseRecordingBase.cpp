/*
 * Carries a spoken try from the press of a button to a verdict, for the speaking modes built upon
 * it. Playing begins an attempt and lets the mode present its text. Waiting opens the record
 * button, whose callbacks lead through Recording and Evaluating to VokonRequest, and the answer
 * comes back through HandleResult to one of the virtual Result methods. currentState decides which
 * callbacks count, and it changes through SetState, which also refreshes the controls. Work for
 * one try hangs on attempt and work for the item on run, so late callbacks fall away. A mode calls
 * BeginSpeaking first for a new item.
 */
#include "exercises/speaking/ScreenExerciseRecordingBase.h"

#include "core/preferences/TutorialTracker.h"
#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "lesson/QuestionLabel.h"
#include "session/state/ExerciseState.h"
#include "ui/controls/SpinningRing.h"

namespace Tavro::UI {

using Model::SessionItemResultCode;

// In seconds. A shorter clip isn't uploaded.
static constexpr float shortestClip = 0.5f;
// Counts the answers that were judged, see TryAgainAfter.
static constexpr int mostTries = 3;
static constexpr float liftAtEnd = 62; // of the round buttons, when others come below them

// ---- The look

void ScreenExerciseRecordingBase::AddInstruction(Build b) {
    instructionTop = QuestionLabel(b, 123.5f);
}

// Makes no timer, though ShowControls needs one: a mode gets it from AddSoundBars or makes its
// own.
void ScreenExerciseRecordingBase::AddRecordRow(Build b) {
    // The inner box fills the outer one, so y = 0 is its resting place and ShowControls can lift
    // both listen buttons by moving it. The record button isn't in it and stays where it is.
    Build sides = b.At(20, 574, 335, 96, Hold::Centre).Box().Inset({}).Box();
    soundButtons = sides;
    listenButton = sides.At(62, 20, 56, 56).Add<ListenButton>(IconButtonStyle{.size = 56});
    userAudioButton = sides.At(217, 20, 56, 56)
                          .Named("OwnRecording")
                          .Add<ListenButton>(IconButtonStyle{.size = 56, .icon = Icons::replay});
    recordingButton = b.At(20, 574, 335, 96, Hold::Centre).Add<RecordingButton>();

    Build waiting = b.At(32, 574, 311, 116, Hold::Centre).Box();
    analyzing = waiting;
    waiting.At(133.5f, 14, 44, 44).Box().Add<SpinningRing>();
    waiting.At(0, 74, 311, 24)
        .Translated(Type::body.In(Colours::slate).Centred(), Tr("Listening to what you said"));
    analyzing->SetActive(false);

    // Lies in the same place as the skip button below, so Controls should show one of them at a
    // time.
    cantSpeakButton = b.At(32, 690.5f, 311, 44, Hold::Centre).Named("CannotSpeak").Add<CannotNowButton>();
    skipButton = b.At(32, 690.5f, 311, 44, Hold::Centre).Named("SkipSpeaking").Add<CannotNowButton>();
    retryButton = b.At(32, 636, 311, 52, Hold::Bottom).Add<ButtonText>(ButtonType::Outline);
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenExerciseRecordingBase::AddSoundBars(Build b) {
    audioVisualizer =
        b.At(67.5f, 381, 240, 62, Hold::Centre)
            .Add<AudioVisualizer>(AudioVisualizer::Bars{
                .width = 3, .gap = 5, .minHeight = 3, .maxHeight = 62, .restColour = Colours::dot});
    timer = b.At(32, 466, 311, 30, Hold::Centre).Text(Type::h1.Centred());
}

// ---- A new item

void ScreenExerciseRecordingBase::BeginSpeaking(int itemId) {
    // Ties the attempt to the run of the item, so nothing of a try outlasts its item.
    attempt.EndWith(run);
    speakingItemId = itemId;
    speakingItemIndex = 0;
    // A new item starts with a clean count, and without the clip of the item before: SetUserAudio
    // and Evaluating take whatever clip the button holds.
    mistake = false;
    tries = 0;
    sent = {};
    recorder->Clear();
    recordingButton->Clear();
    // A finger may hold the button when its item is over.
    recordingButton->SetData({.onDown = run.Guard([this] { Recording(); }),
                              .onUp = run.Guard([this] { Evaluating(); }),
                              .onCancel = run.Guard([this] { Cancelled(); }),
                              .onTooShort = run.Guard([this] { TooShort(); }),
                              .onInterrupted = run.Guard([this] {
                                  microphonePermissions->OnMicrophoneOff(SkipSpeaking(),
                                                                         data.returnToDashboard);
                              }),
                              .text = timer});

    cantSpeakButton->SetData({.text = localizationContext->GetString("I can't speak now"),
                              .onPointerClicked = [this] { OnPostponeSpeaking(); }});
    skipButton->SetData({.text = localizationContext->GetString("Skip this exercise"),
                         .onPointerClicked = [this] { Leave(Endings::gaveUp); }});
    continueButton->SetData({.text = localizationContext->GetString("Continue"),
                             .onPointerClicked = [this] { Leave(Endings::continued); }});
    retryButton->SetData({.text = localizationContext->GetString("Try again"), .onPointerClicked = [this] {
                              Log(studyItemEvents.EventRetry());
                              // Drops the old clip before the new try, or Waiting would offer it
                              // as the learner's recording again.
                              recordingButton->Clear();
                              IgnoreDoubleTap();
                              OnRetry();
                          }});
}

// ---- Coming and going

void ScreenExerciseRecordingBase::OnAnimatingIn() {
    ScreenExerciseBase::OnAnimatingIn();
    // Brings the controls into their first state while the screen is still coming in. The try
    // itself begins in OnAnimatedIn.
    SetState(State::Playing);
}

void ScreenExerciseRecordingBase::OnAnimatedIn() {
    ScreenExerciseBase::OnAnimatedIn();
    // Modes without sound bars leave this handle empty.
    if (audioVisualizer) audioVisualizer->SetData(*sessionItemAudioController);
    if (platform->IsDesktop())
        recorder->SetDeviceChangedCallBack(run.Guard([this] {
            // A change of microphone matters as long as something may still be recorded. There is
            // nothing to start afterwards, hence the null callback: the try goes on in its present
            // state.
            if (HasMoreToSay()) CheckMicrophones(nullptr);
        }));
    Playing();
}

void ScreenExerciseRecordingBase::OnAnimatingOut() {
    ScreenExerciseBase::OnAnimatingOut();
    // From here on a change of device must not reach a screen that is leaving.
    recorder->SetDeviceChangedCallBack(nullptr);
}

void ScreenExerciseRecordingBase::OnAnimatedOut() {
    if (audioVisualizer) audioVisualizer->Reset();
    ScreenExerciseBase::OnAnimatedOut();
}

void ScreenExerciseRecordingBase::Leave(const Ending& ending) {
    // Both are cleared before Finish, so that no recording is left over when the screen hands in
    // its result.
    recordingButton->Clear();
    recorder->Clear();
    Finish(ending);
}

// ---- The state

void ScreenExerciseRecordingBase::SetState(State next) {
    currentState = next;
    ShowControls();
    OnStateChanged();
}

// Off leaves the button visible but without effect, and Hidden takes it away.
static void Apply(SpeakingControls::Use use, ButtonBase& button) {
    button.node.SetActive(use != SpeakingControls::Hidden);
    button.SetInteractable(use == SpeakingControls::On);
}

// A listen button is switched through Allow instead of SetInteractable.
static void Apply(SpeakingControls::Use use, ListenButton& button) {
    button.node.SetActive(use != SpeakingControls::Hidden);
    button.Allow(use == SpeakingControls::On);
}

// Derives everything from Controls and the state, so it can be repeated at will. That is needed
// when something else that Controls reads has changed, or when a button got new data.
void ScreenExerciseRecordingBase::ShowControls() {
    SpeakingControls controls = Controls();
    recordingButton->node.SetActive(controls.record != SpeakingControls::Hidden);
    recordingButton->SetInteractable(controls.record == SpeakingControls::On);
    Apply(controls.listen, *listenButton);
    Apply(controls.own, *userAudioButton);
    Apply(controls.cannotSpeak, *cantSpeakButton);
    Apply(controls.skip, *skipButton);
    Apply(controls.goOn, *continueButton);
    Apply(controls.retry, *retryButton);
    // The sentence takes touches under the same condition as the listen button, so both ways to
    // hear the model open and close together.
    ModelButtons().GetOrAdd<Engine::Group>().blocksTouches = controls.listen == SpeakingControls::On;

    bool recording = currentState == State::Recording;
    timer->node.SetActive(recording);
    if (audioVisualizer) audioVisualizer->node.SetActive(!recording);
    analyzing->SetActive(currentState == State::Evaluating);
    // A continue button that is merely Off takes up room too. So Hidden gives 0, while Off and On
    // both give 62.
    soundButtons->rect.SetY(controls.goOn == SpeakingControls::Hidden ? 0 : liftAtEnd);
}

void ScreenExerciseRecordingBase::Instruct(const char* text) {
    // Needs an earlier AddInstruction, which makes the label.
    instructionTop->SetText(localizationContext->GetString(text));
}

// ---- A try

void ScreenExerciseRecordingBase::Playing() {
    // Comes first, so that whatever is left of the previous try ends before the new one presents
    // anything.
    attempt.Begin();
    SetState(State::Playing);
    // If the learner is asked about microphones, Present is left out here. Their choice calls
    // Playing again, which then starts from the top.
    if (CheckMicrophones(run.Guard([this] { Playing(); }))) Present();
}

bool ScreenExerciseRecordingBase::CheckMicrophones(std::function<void()> onSelected) {
    // Who hasn't given the permission yet is asked when they record.
    return microphonePermissions
        ->CheckRecordingDevicesAndIfReadyToRecord(SkipSpeaking(), data.returnToDashboard,
                                                  std::move(onSelected))
        .has_value();
}

// The question about microphones can stay open while a try goes on. So the state is looked at when
// the answer comes, not when the callback is made.
std::function<void()> ScreenExerciseRecordingBase::SkipSpeaking() {
    return run.Guard([this] {
        if (HasMoreToSay()) OnPostponeSpeaking(); // else the verdict came meanwhile, and counts
    });
}

void ScreenExerciseRecordingBase::Waiting() {
    // Taken anew each time the learner may record, as the start time for the events of this try.
    eventStartTime = exerciseDuration.Now();
    // Before SetState, so that ShowControls applies to the button with its new data.
    SetUserAudio();
    SetState(State::Waiting);
}

void ScreenExerciseRecordingBase::Recording() {
    // A press counts while the screen waits for it, not during the presentation, an upload or the
    // verdict.
    if (currentState != State::Waiting) return;
    HideTooltips();
    if (!microphonePermissions->IsRecordingAllowed()) {
        // The finger has left the button for the question about permission, so no recording
        // follows directly. Instead the learner is asked to hold the button again, either at once
        // if the microphone is ready or after they have chosen one.
        std::function<void()> holdAgain = run.Guard([this] { TooShort(); });
        auto lookAtDevices = run.Guard([this, holdAgain] {
            if (CheckMicrophones(holdAgain)) holdAgain();
        });
        microphonePermissions->AskPermissionIfNeeded(data.popupParent, lookAtDevices,
                                                     run.Guard([this] { OnPostponeSpeaking(); }));
        // The state is still Waiting, so when the finger goes up, Evaluating ignores it.
        return;
    }
    // Asks without marking the hint as shown. HandleResult marks it when an answer has come, so
    // until then it returns with each recording.
    if (tutorialTracker->ShouldShowTutorial(TutorialType::SpeakingSpeakOutLoud)) RepeatTutorial();
    // Audio that still plays would be recorded too.
    sessionItemAudioController->StopAudio();
    SetState(State::Recording);
}

// Returns through SetState and not through Waiting, so eventStartTime and the learner's audio
// button stay as they were. After a press that never became a recording, the state isn't touched.
void ScreenExerciseRecordingBase::Cancelled() {
    ResetTooltips();
    if (currentState == State::Recording) SetState(State::Waiting);
}

void ScreenExerciseRecordingBase::TooShort() {
    // Waiting is accepted as well, because Recording calls this after the question about
    // permission, when no recording has begun.
    if (currentState != State::Waiting && currentState != State::Recording) return;
    ResetTooltips();
    Waiting();
    tutorialController->ShowTooltipTop(
        {.text = localizationContext->GetString("Press and hold the recording button"),
         .target = recordingButton->node,
         .offset = {0, 15}});
}

void ScreenExerciseRecordingBase::RepeatTutorial(Node& target) {
    // size() counts bytes, so letters outside ASCII count more than once. A text of 60 keeps the
    // hint at the target, and one of 61 moves it to the record button.
    constexpr size_t longSentence = 60; // the hint is too high to stand over it
    Node& place = SpokenText().size() > longSentence ? recordingButton->node : target;
    tutorialController->ShowTooltipTopBubble(
        {.text = localizationContext->GetString("Say “{0}” out loud and then release the button.",
                                                EscapeMarkup(SpokenText())),
         .target = place,
         .worldAnchorPoint = place.rect.ToWorld({place.rect.Box().Centre().x, place.rect.Box().Top() + 4})});
}

// ---- The verdict

void ScreenExerciseRecordingBase::Evaluating() {
    // The button also reports a release when Recording has refused the press.
    if (currentState != State::Recording) return;
    HideTooltips();
    SetUserAudio();
    const ClipRef& clip = AudioClip();
    // Goes straight to the verdict without the backend, and tries doesn't rise. A clip of 0.4
    // seconds ends here, while one of 0.5 is sent.
    if (!clip || clip->Seconds() < shortestClip) {
        SetState(State::Result);
        return ResultUnclear();
    }
    // Kept in a member, so that VokonRequest can send the same recording again after a connection
    // problem.
    sent = {.clip = clip,
            .item = Make(Model::SpeakingItemData{.speakingItemId = speakingItemId,
                                                 .speakingItemIndex = speakingItemIndex}),
            .context = exerciseState->GetItemMetaData(data.item),
            .recognition = GatherModeSpecificMetaData()};
    VokonRequest();
}

Model::Ref<Model::SpeechRecognitionMeta> ScreenExerciseRecordingBase::GatherModeSpecificMetaData() const {
    return Make(Model::SpeechRecognitionMeta{
        .speechRecognitionService = Model::SpeechRecognitionService::Asr,
        .asrMeta = Make(Model::SpeechRecognitionAsrMeta{.target = SpokenText()})});
}

void ScreenExerciseRecordingBase::VokonRequest() {
    // Set here and not in Evaluating, because a repeated request from the popup starts here as
    // well.
    SetState(State::Evaluating);
    // Bound to the attempt: if the learner postpones before the answer comes, neither callback
    // runs.
    speechUpload->Assess(sent).Subscribe(
        attempt.life,
        [this](const Model::Ref<Model::VokonResponse>& answer) { attempt.Keep(HandleResult(answer)); },
        [this](const std::exception_ptr& error) {
            log.Error("The recording wasn't judged: {problem}", error);
            ResultError();
        });
}

// Takes the answer by value, since the routine waits before it reads most of it, and a reference
// could be gone by then.
Routine ScreenExerciseRecordingBase::HandleResult(Model::Ref<Model::VokonResponse> answer) {
    if (answer && answer->errorClass) log.Information("Uploaded {x}", Name(*answer->errorClass));
    // The learner may listen to something meanwhile.
    co_await Until([this] { return !sessionItemAudioController->IsPlaying(); });
    tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::SpeakingSpeakOutLoud);
    // An answer without a judgement doesn't count as a try and leaves the state at Evaluating.
    if (!IsJudged(answer)) {
        ResultMissing();
        co_return;
    }
    // Raised before the verdict is passed on, so that TryAgainAfter already sees this try in the
    // count.
    ++tries;
    SetState(State::Result);
    OnHandleResult(answer);
}

// Reads the answer without a check, so an IsJudged of a mode must refuse null as the default does.
// A missing or unknown class is treated like a failed request.
void ScreenExerciseRecordingBase::OnHandleResult(const Model::Ref<Model::VokonResponse>& answer) {
    if (answer->errorClass == Model::ErrorClass::Correct) return ResultCorrect();
    if (answer->errorClass == Model::ErrorClass::MisRecognized) return ResultIncorrect(answer);
    if (answer->errorClass == Model::ErrorClass::NotRecognized) return ResultUnclear();
    ResultError();
}

void ScreenExerciseRecordingBase::ResultError() {
    // The first choice sends the stored recording again, and the second goes back to Waiting for a
    // new one.
    retryPopup.ShowConnectionProblem(
        attempt, [this] { VokonRequest(); }, [this] { Waiting(); });
}

// Notes the result and plays the sound but doesn't move on. A mode that continues after it has to
// do so in its override.
void ScreenExerciseRecordingBase::ResultCorrect() {
    results->exercisingDurationMs = exerciseDuration.Now();
    results->resultCode = SessionItemResultCode::Correct;
    audioEffectController->PlayCorrect();
}

void ScreenExerciseRecordingBase::ResultNiceTry() {
    results->exercisingDurationMs = exerciseDuration.Now();
    results->resultCode = SessionItemResultCode::Incorrect;
}

void ScreenExerciseRecordingBase::TryAgainAfter(float seconds) {
    // With three judged failures: at tries 1, mistake is still false and a retry follows; at 2
    // another one; at 3 the sentence ends with ResultNiceTry. While mistake is false a retry
    // follows whatever tries says.
    if (mistake && tries >= mostTries) return attempt.After(seconds, [this] { ResultNiceTry(); });
    mistake = true;
    ShowControls(); // they depend on it
    StartSkipButtonTipRoutine();
    attempt.After(seconds, [this] { OnRetry(); });
}

void ScreenExerciseRecordingBase::OnPostponeSpeaking(Node& hintTarget) {
    // Ends the try first, so that no pending answer or timer can change the state after Postponed.
    attempt.End();
    PostponeSpeaking(hintTarget);
    SetState(State::Postponed);
}

// ---- Listening

ListenButton::Data ScreenExerciseRecordingBase::ModelAudio(std::shared_ptr<AudioHandle> audio,
                                                           Model::ListeningType type,
                                                           Model::ListeningTrigger trigger) {
    // showingResults is read at the tap, not when the button is set up, so the event tells what
    // was on the screen then.
    return {.audio = std::move(audio), .onListen = [this, type, trigger] {
                Log(studyItemEvents.EventListened(type, trigger, showingResults));
                Tag(Model::SessionItemResultTag::Listened);
                ResetTooltips();
            }};
}

// Called on entering Waiting and on releasing the button, so the button follows the newest clip.
// Without a clip it gets no audio.
void ScreenExerciseRecordingBase::SetUserAudio() {
    userAudioButton->SetData(
        {.audio = AudioClip() ? sessionItemAudioController->HandleFromClip(AudioClip()) : nullptr,
         .onListen = [this] {
             Log(studyItemEvents.EventListened(Model::ListeningType::ListenedOwnRecording,
                                               Model::ListeningTrigger::PrimaryButton, showingResults));
             ResetTooltips();
         }});
}

} // namespace Tavro::UI
