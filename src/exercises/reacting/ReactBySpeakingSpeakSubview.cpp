/*
 * Runs a spoken dialogue step by step. One routine, Talk, plays the opening line, waits for a
 * recording, has it judged and lets the partner reply, until the last step is done or the learner
 * gives up. Recorder callbacks and buttons don't steer it directly: they fire `recorded` or
 * `decided`, which the routine awaits. Progress is kept in `history`, `verdict`, the counters and
 * `phase`, and what can be touched is worked out anew from the phase and the audio. SetData has to
 * come before BeginExercise, since the dialogue reads the item and its first step.
 */
#include "exercises/reacting/ReactBySpeakingSpeakSubview.h"

#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "lesson/PlayAndWait.h"
#include "ui/UIExtensions.h"
#include "ui/controls/SpinningRing.h"

namespace Tavro::UI {

using Model::ListeningTrigger;
using Model::ListeningType;
using Model::SpeechResultType;
using VoiceLineState = ReactBySpeakingInterlocutorGraphic::VoiceLineState;

static constexpr float stepSeconds = 0.4f;
static constexpr float untilHint = 7;
// Also the distance that listenText is set off by in SetData, so that the slide in Open ends at
// exactly 0.
static constexpr float messageWay = 46; // one leaves to the left, the next comes from the right

/// The partner's picture answers the touch, though only a small disc on it looks like a button.
class ReplayPictureButton : public IconButtonBase {
public:
    ReplayPictureButton() : IconButtonBase({.size = 36, .iconSize = 20}) {}

    // Target for the "Try listening" tooltip, which thus points at the small disc and not at the
    // whole picture.
    Node& Disc() const { return disc->node; }
    /// Not while the picture is large.
    void ShowDisc(bool shown) { Change(fade, DOFade(*disc, shown ? 1 : 0, 0.2f)); }

private:
    // The clear disc fills the button's whole area, so the picture around the visible disc can be
    // touched too. The visible one sits at the lower right: 77.5 + 36 = 113.5, a little past the
    // picture's 110, and 74 + 36 = 110, level with its lower edge. It starts with alpha 0 until
    // ShowDisc is called.
    void Look(Build b) override {
        b.Disc(Colours::clear);
        Build place = b.At(77.5f, 74, 36, 36).Box();
        disc = place.Target().Add<Engine::Group>(0.f);
        IconButtonBase::Look(place);
    }

    Handle<Engine::Group> disc;
    TweenSlot fade;
};

// ---- The look

void ReactBySpeakingSpeakSubview::Look(Build b) {
    Build picture = b.At(132.5f, 165, 110, 110, Hold::Centre).Box();
    interlocutorImage = picture.Pin({0.5f, 0.5f}, {110, 110}).Add<ReactBySpeakingInterlocutorGraphic>();
    // Same rectangle as the picture and added after it, so a touch anywhere on the picture is a
    // replay.
    replayReplyButton = b.At(132.5f, 165, 110, 110, Hold::Centre).Named("Replay").Add<ReplayPictureButton>();

    // The group goes on the inner box, and its x counts within the outer one. So 0 is the resting
    // place, and Open can slide the text without knowing where the message stands on the screen.
    auto message = [b](const char* text) {
        Build place = b.At(32, 308, 311, 52, Hold::Centre).Box().Box();
        place.Translated(Type::h2.Centred(), text).SetPlace(TextPlace::Top);
        return Handle<Engine::Group>(place.Target().Add<Engine::Group>(0.f));
    };
    waitForListenText = message(Tr("Get ready to listen"));
    listenText = message(Tr("Listen carefully"));

    Build judging = b.At(32, 312, 311, 98, Hold::Centre).Box();
    analyzingItems = judging.Target().Add<Engine::Group>(0.f);
    judging.At(127.5f, 0, 56, 56).Add<SpinningRing>();
    judging.At(0, 72, 311, 24)
        .Translated(Type::body.In(Colours::slate).Centred(), Tr("Listening to what you said"));
    resultDisplay = b.At(32, 312, 311, 98, Hold::Centre).Add<ReactBySpeakingResultDisplay>();

    // The prompt, the help and the choice fade and block touches as one group. The recording
    // widget stays outside it, so it remains visible while the task gives way to other things.
    Build assists = b.At(32, 308, 311, 258, Hold::Centre).Box();
    task = assists.Target().Add<Engine::Group>(0.f);
    userAssists = assists.Inset({}).Add<ReactBySpeakingUserAssists>();
    recordingWidget = b.At(8, 574, 359, 96, Hold::Centre).Add<RecordingWidget>();
}

/// Whatever was there before leaves. All have the same place, so it is nearly gone before the next can be
/// read.
void ReactBySpeakingSpeakSubview::ShowBelow(const Handle<Engine::Group>& shown, float seconds) {
    // The shown part is made active before its fade begins. With a null handle no part matches, so
    // all four fade out and the result display is left alone, which is how Reply makes room for
    // the verdict.
    Sequence change;
    for (auto& part : {waitForListenText, listenText, analyzingItems, task}) {
        if (part == shown) part->node.SetActive(true);
        change.Join(part == shown ? DOFade(*part, 1, seconds).Ease(Easing::InQuart)
                                  : DOFade(*part, 0, seconds).Ease(Easing::OutQuart));
    }
    if (shown) change.Join(resultDisplay->HideResult(seconds).Ease(Easing::OutQuart));
    // Goes by the alpha that was reached: parts that have faded out are switched off, and so take
    // no part in touches or drawing.
    change.OnComplete([this] {
        for (auto& part : {waitForListenText, listenText, analyzingItems, task})
            part->node.SetActive(part->Alpha() > 0);
    });
    Change(below, change);
}

// ---- A new item

void ReactBySpeakingSpeakSubview::SetData(Data next) {
    // The order matters: SetStep reads `conversation`, and SetPhase reads `history` through
    // ShowTouches. The item needs at least one step, as step 0 is set at once.
    data = std::move(next);
    conversation = data.item.As<Model::SessionItemReactBySpeaking>();
    // An empty history means that nothing has been said yet. No history at all means that the
    // learner gave up, so one has to exist before Talk starts.
    history.emplace();
    verdict = nullptr;
    replaying = false;
    notRecognizedAttempts = 0;
    tipUsageCounter = 0;
    eventStartTime = 0;

    SetStep(0);
    interlocutorImage->SetData(conversation->InterlocutorImage);
    resultDisplay->Initialize();
    // Lets go of an earlier slide before the texts are put back at their starting places, or it
    // could go on moving them.
    messages = Tween();
    waitForListenText->node.rect.SetX(0);
    listenText->node.rect.SetX(messageWay);
    ShowBelow(waitForListenText, 0);
    replayReplyButton->SetData({.onPointerClicked = [this] { data.run->Keep(ReplayLastReply()); }});
    SetPhase(TalkPhase::Opening);
    // What can be touched depends on whether audio is playing, so it is worked out again whenever
    // that changes, for as long as the run lives.
    sessionItemAudioController->IsAnyAudioPlaying().Subscribe(data.run->life,
                                                              [this](bool) { ShowTouches(); });
}

// Begins a step with fresh counters; the count of unrecognised answers in a row is not among them,
// as Reply clears it. Continue fires false and Try again fires true on the same event that the
// connection popup uses, so whichever routine is waiting gets the choice.
void ReactBySpeakingSpeakSubview::SetStep(size_t index) {
    currentStep = index;
    attemptsInCurrentStep = 0;
    answersInCurrentStep = 0;
    userAssists->SetData({.step = conversation->steps[index],
                          .playAnswerAudio = [this] { PlayAnswerAudio(); },
                          .onContinueButtonPressed = [this] { decided.Fire(false); },
                          .onTryAgainButtonPressed = [this] { decided.Fire(true); },
                          .onTipButtonPressed = [this](bool before) { TrackTipButton(before); }});
}

// Phase changes go through here, so that the touches follow at once. Code that changes `replaying`
// has to call ShowTouches itself.
void ReactBySpeakingSpeakSubview::SetPhase(TalkPhase next) {
    phase = next;
    ShowTouches();
}

// Puts the decision of TouchesIn into effect. It is cheap to repeat and keeps nothing of its own,
// so it can be called after any change of phase, replay or audio.
void ReactBySpeakingSpeakSubview::ShowTouches() {
    TalkTouches touches = TouchesIn(phase, replaying, sessionItemAudioController->IsPlaying());
    recordingWidget->SetInteractable(touches.record);
    auto lastLine = history ? history->LatestInterlocutorAudio() : nullptr;
    // A line may be missing or have no sound, and then there is nothing to replay and the button
    // goes away.
    replayReplyButton->node.SetActive(lastLine && lastLine->HasSound());
    replayReplyButton->SetInteractable(touches.replay);
    replayReplyButton->ShowDisc(!replaying && phase != TalkPhase::Opening && phase != TalkPhase::Replying);
    // The assists ask whether audio is playing, so the permission is turned round: whatever
    // forbids the example counts as playing.
    userAssists->AudioPlayingChanged(!touches.example);
    // Help and choice share one group. Either of them is enough to let touches through, and
    // ShowNotRecognized takes care that only the right one is visible.
    task->blocksTouches = touches.help || touches.choice;
}

void ReactBySpeakingSpeakSubview::OnDeactivated() {
    history.reset(); // the learner's recordings
    recorder->Clear();
}

// ---- The dialogue

void ReactBySpeakingSpeakSubview::BeginExercise() {
    // The recorder needs its callbacks before recording is attempted. The dialogue starts from the
    // attempt's callback, and both the callback and the routine are bound to the run.
    SetUpRecorder();
    recorder->AttemptConstantRecording(data.run->Guard([this] { data.run->Keep(Talk()); }));
}

// Each turn awaits a recording and then a verdict. Three ways lead on: no verdict starts the wait
// again, an unrecognised answer is asked for once more, and any other gets a reply. Both ways out
// of the loop reach End.
Routine ReactBySpeakingSpeakSubview::Talk() {
    if (conversation->openingLine) co_await data.run->Keep(Open());
    for (;;) {
        AwaitAnswer();
        co_await First<Done>(recorded, [](auto&) { return true; });
        co_await data.run->Keep(Judge());
        if (!verdict) continue; // as if nothing had been said

        if (verdict->resultType == SpeechResultType::NotRecognized) {
            co_await data.run->Keep(AskToRepeat());
            // AskToRepeat has no return value; the missing history tells that the learner chose to
            // stop.
            if (!history) break;
        } else {
            co_await data.run->Keep(Reply());
            // Reply has already counted this answer, so the first answer in a step is judged here
            // with a count of 1.
            bool isDone = IsStepDone(verdict->resultType, answersInCurrentStep);
            if (isDone && IsLastStep()) {
                co_await Seconds(0.5f);
                break;
            }
            isDone ? SetStep(currentStep + 1) : userAssists->ShowAfterMistake();
        }
        // The next microphone event counts from here. A turn without a verdict skips this line, so
        // the following event still counts from the earlier start.
        eventStartTime = data.studyItemEvents->GetTimeStamp();
    }
    End();
}

// The line goes into the history first, because Say plays whatever is latest there. Then the two
// messages change places in 0.4 seconds, one moving from 0 to -46 and the other from 46 to 0,
// while ShowBelow fades them over the same time.
Routine ReactBySpeakingSpeakSubview::Open() {
    AddLine(conversation->openingLine);
    co_await interlocutorImage->PlayInitialAnimation();
    ShowBelow(listenText, stepSeconds);
    Sequence moving;
    moving.Join(DOMoveX(waitForListenText->node, -messageWay, stepSeconds));
    moving.Join(DOMoveX(listenText->node, 0, stepSeconds));
    Change(messages, moving);
    co_await Say(VoiceLineState::Initial);
}

// The routine is kept in `saying` as well as returned: the slot lets Silence end the line, and the
// caller can wait for it.
Routine ReactBySpeakingSpeakSubview::Say(VoiceLineState state) {
    Routine line = data.run->Keep(SayLine(state));
    saying = line;
    return line;
}

Routine ReactBySpeakingSpeakSubview::SayLine(VoiceLineState state) {
    // Taken before the first wait, so a line added to the history while the picture grows doesn't
    // change what is played.
    auto voice = history->LatestInterlocutorAudio();
    co_await interlocutorImage->ScaleLarger(state, stepSeconds);
    interlocutorImage->Follow(*voice);
    co_await PlayAndWait(*data.run, voice);
    interlocutorImage->ScaleForIdle();
}

// The routine is dropped first, so it can't go on to play its line. As it then no longer reaches
// its own last step, the picture is brought back to its idle size here.
void ReactBySpeakingSpeakSubview::Silence() {
    saying = Routine();
    sessionItemAudioController->StopAudio();
    interlocutorImage->ScaleForIdle();
}

void ReactBySpeakingSpeakSubview::AwaitAnswer() {
    ShowBelow(task, stepSeconds);
    AwaitRecording();
}

// Gathers the clip and all that it is to be judged against in the current step. `attempts` is the
// number of earlier answers with a verdict: 0 for the first, and still 0 if that one has to be
// sent again after a connection problem.
SpeechUpload::Recording ReactBySpeakingSpeakSubview::LastAnswer() const {
    return {.clip = recorder->AudioClip(),
            .item = Make(Model::SpeakingItemData{.speakingItemId = conversation->speakingItemId,
                                                 .speakingItemIndex = int(currentStep),
                                                 .attempts = attemptsInCurrentStep}),
            .context = exerciseState->GetItemMetaData(data.item),
            .recognition = Make(Model::SpeechRecognitionMeta{
                .speechRecognitionService = Model::SpeechRecognitionService::Rbs,
                .rbsMeta = Make(Model::RbsMeta{.target = Step().exampleExpectedAnswer->text,
                                               .modelAnswers = Step().modelAnswers,
                                               .forbiddenAnswers = Step().forbiddenAnswers,
                                               .semanticThreshold = Step().semanticThreshold})})};
}

/// Ends with a verdict, or without one when the learner gives up sending it.
Routine ReactBySpeakingSpeakSubview::Judge() {
    SetPhase(TalkPhase::Judging);
    // Cleared first, so that giving up can't leave the verdict of an earlier answer for Talk to
    // act on.
    verdict = nullptr;
    for (;;) {
        ShowBelow(analyzingItems, 0.1f);
        try {
            auto answer = co_await speechUpload->Assess(LastAnswer());
            // An empty response and an exception end alike: the verdict stays null and the learner
            // is asked whether to send the same recording again.
            if (answer && *answer) verdict = (*answer)->reactBySpeakingResponse;
            if (!verdict) log.Error("The answer to a recording has no verdict");
        } catch (...) {
            log.Error("Error from VOKON upload {problem}", std::current_exception());
        }
        if (verdict) break;
        retryPopup.ShowConnectionProblem(
            *data.run, [this] { decided.Fire(true); }, [this] { decided.Fire(false); });
        bool again = *co_await First<bool>(decided, [](bool) { return true; });
        if (!again) co_return;
    }
    log.Debug("Uploaded {result}", Name(verdict->resultType));
    // Counted only once there is a verdict, so failed uploads don't add to the attempts.
    ++attemptsInCurrentStep;
    Log(data.studyItemEvents->EventMicDetailed(verdict->resultType, Step().exampleExpectedAnswer->text,
                                               eventStartTime, verdict->userTextEstimate, 0));
    // Written again after every verdict, so the value that remains is the time of the last judged
    // answer.
    data.results->exercisingDurationMs = data.studyItemEvents->GetTimeStamp();
}

/// Nobody understood the answer. After the third time in a row the learner may end the dialogue, which leaves
/// no history.
Routine ReactBySpeakingSpeakSubview::AskToRepeat() {
    // The count rises before it is used: the first failure shows the advice for 1. Only Reply and
    // SetData set it back to 0, so someone who tries again after the third failure and isn't
    // understood gets the choice again at 4.
    userAssists->ShowNotRecognized(++notRecognizedAttempts);
    ShowBelow(task, stepSeconds);
    RestartHints();
    if (notRecognizedAttempts > 2) {
        // The choice is itself a way on, so the skip button isn't needed beside it.
        data.toggleSkip(false);
        SetPhase(TalkPhase::OfferingEnd);
        bool again = *co_await First<bool>(decided, [](bool) { return true; });
        if (!again) {
            history.reset();
            co_return;
        }
    } else {
        // The advice can be read for 1.25 + 1.75 = 3 seconds, with the way on appearing partway
        // through. Then it fades out for 0.4 seconds, so that the prompt replaces it unseen.
        SetPhase(TalkPhase::Pausing);
        co_await Seconds(1.25f);
        data.toggleSkip(true);
        co_await Seconds(1.75f);
        ShowBelow({}, stepSeconds);
        co_await Seconds(stepSeconds);
    }
    userAssists->ShowPromptAgain();
}

Routine ReactBySpeakingSpeakSubview::Reply() {
    SpeechResultType result = verdict->resultType;
    // ReplyTo gets the count of earlier answers in this step, while everything below sees this one
    // included. For a first answer that is 0 here and 1 from then on, so ShowResult is still told
    // that it is the first.
    auto line = ReplyTo(result, answersInCurrentStep++, Step());
    AddToHistory(line);
    data.setProgress(ProgressOfTalk(result, answersInCurrentStep, currentStep, conversation->steps.size()));
    // An answer that was understood, right or wrong, ends the row of failures and takes away the
    // skip button that came with it.
    notRecognizedAttempts = 0;
    data.toggleSkip(false);

    Silence(); // the learner may be listening to the last line
    SetPhase(TalkPhase::Replying);
    ShowBelow({}, 0.1f);
    // Not awaited: the verdict appears while the picture's borders fade in.
    Play(resultDisplay->ShowResult(result, IsLastStep(), answersInCurrentStep < 2, stepSeconds));
    auto state = VoiceLineState::Incorrect;
    if (IsPass(result)) state = VoiceLineState::Correct;
    co_await interlocutorImage->FadeInBorders(state, stepSeconds);
    // Without this check Say would repeat the partner's previous line, since that would still be
    // the latest in the history.
    if (line) co_await Say(state);
}

void ReactBySpeakingSpeakSubview::AddToHistory(const Line& reply) {
    Model::ReactBySpeakingResultText text;
    if (verdict->resultText) text = *verdict->resultText;
    // Falls back to the plain estimate of what was said. The whole text is replaced, so no text
    // operations remain that belong to another string.
    if (text.fullResultString.OrEmpty().empty()) text = {.fullResultString = verdict->userTextEstimate};
    std::string said = text.fullResultString.OrEmpty();
    // An estimate may be empty too, and an ellipsis then stands for the answer. The learner's line
    // is added before the partner's reply to keep the order of the talk.
    history->AddUserLine(said.empty() ? "…" : said, verdict->resultType,
                         sessionItemAudioController->HandleFromClip(recorder->AudioClip()),
                         text.textOperationsToReachModelAnswer);
    AddLine(reply);
}

/// Some lines may be missing in an item.
void ReactBySpeakingSpeakSubview::AddLine(const Line& line) {
    if (line)
        history->AddInterlocutorLine(line->text.OrEmpty(), sessionItemAudioController->Preload(line->audio));
}

// The result code is worked out from the history, so that comes before the history is handed over.
// When the learner gave up, the receiver gets none.
void ReactBySpeakingSpeakSubview::End() {
    data.hideTooltips();
    Silence();
    SetPhase(TalkPhase::Over);
    auto code = CodeOfTalk(history, tipUsageCounter, conversation->steps.size());
    data.results->resultCode = code;
    Log(data.studyItemEvents->EventResult(code));
    recorder->RemoveMicChangeCallback();
    data.conversationFinished(std::move(history));
    data.setProgress(1);
}

// ---- The learner speaks

void ReactBySpeakingSpeakSubview::SetUpRecorder() {
    auto& run = *data.run;
    recorder->SetData({
        .owner = this,
        .onAttemptRecording = run.Guard([this] {
            log.Information("Recstuff: User attempted Recording");
            data.hideTooltips();
            Silence();
            if (microphoneRequest->GetMicrophoneAccess() == MicrophoneRequest::MicrophoneAccess::NoAccess)
                data.offerSkip(); // the popup that follows has no way on
        }),
        .onRecordingStart = run.Guard([this] { SetPhase(TalkPhase::Recording); }),
        .onCancel = run.Guard([this] {
            log.Debug("Recording cancelled");
            Log(data.studyItemEvents->EventMicCancelled());
            AwaitRecording();
        }),
        .onTooShort = run.Guard([this] { TooShort(); }),
        .onRecordingDone = run.Guard([this] {
            data.hideTooltips();
            recorded.Fire({});
        }),
        .skip = run.Guard([this] {
            if (phase != TalkPhase::Over) data.skip(); // else all was said while the learner was asked
        }),
        .returnToDashboardWhenNoMic = data.returnToDashboard,
        .popupParent = data.popupParent,
    });
    recordingWidget->SetData({recorder.Shared()});
    ShowTouches();
    // Holds the recorder itself and not this view, so that recording can still be stopped when the
    // run ends.
    run.life.Add([recorder = recorder.Shared()] {
        recorder->RemoveMicChangeCallback();
        recorder->StopRecording();
    });
}

void ReactBySpeakingSpeakSubview::TooShort() {
    log.Debug("Recording was too short");
    Log(data.studyItemEvents->EventMicRecordingTooShort());
    // Has to come before the tooltip: it restarts the hints, which takes away any tooltip on the
    // screen.
    AwaitRecording();
    tutorialController->ShowTooltipTop(
        {.text = localizationContext->GetString("Press and hold the recording button"),
         .target = recordingWidget->node,
         .offset = {0, 15},
         .setTargetAsParent = true});
}

// Used for the first wait as well as after a cancelled or too short recording, so the time until a
// hint starts over in each case.
void ReactBySpeakingSpeakSubview::AwaitRecording() {
    SetPhase(TalkPhase::Answering);
    RestartHints();
}

// ---- The learner listens, or wants help

Routine ReactBySpeakingSpeakSubview::ReplayLastReply() {
    RestartHints();
    // The number logged is the place of the last history entry: with only the opening line there,
    // 1 - 1 = 0.
    Log(data.studyItemEvents->EventListened(ListeningType::ListenedOther, ListeningTrigger::PrimaryButton,
                                            false, int(history->HistoryEntries().size()) - 1));
    // From now on the "Try listening" hint is no longer due, as the learner has found the button.
    tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::ReactBySpeakingTryListening);
    // The phase stays as it is during a replay, so this flag tells ShowTouches that the picture is
    // large, and the touches are refreshed by hand before and after.
    replaying = true;
    ShowTouches();
    co_await Say(VoiceLineState::Initial);
    replaying = false;
    ShowTouches();
}

void ReactBySpeakingSpeakSubview::PlayAnswerAudio() {
    RestartHints();
    Log(data.studyItemEvents->EventListened(ListeningType::ListenedModel, ListeningTrigger::PrimaryButton,
                                            false, int(currentStep)));
    data.results->tags.Add(Model::SessionItemResultTag::Listened);
    tutorialController->IncreaseListeningCount();
    sessionItemAudioController->PlayAudio(Step().exampleExpectedAnswer->audio);
}

void ReactBySpeakingSpeakSubview::TrackTipButton(bool hasPressedPreviously) {
    // Adds up over the whole dialogue, not per step, and goes into the result code in End.
    ++tipUsageCounter;
    Log(data.studyItemEvents->EventTooltip(Model::TipState::Shown, 0, hasPressedPreviously));
    tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::ReactBySpeakingNeedHelp);
    RestartHints();
}

// ---- Hints

void ReactBySpeakingSpeakSubview::RestartHints() {
    data.resetTooltips();
    data.hintLater(AwaitHints());
}

// Looks twice, after 7 and after 14 seconds, and HintDue picks a hint by the number of the wait.
// The phase is checked after each wait, since the learner may have begun to record meanwhile; the
// routine then ends without a hint.
Routine ReactBySpeakingSpeakSubview::AwaitHints() {
    for (int waits = 1; waits <= 2; ++waits) {
        co_await Seconds(untilHint);
        if (phase != TalkPhase::Answering) co_return;
        using enum TutorialType;
        // A hint to listen makes sense only while there is a line with sound, which is when the
        // button is active.
        bool replayIsNew =
            replayReplyButton->Active() && tutorialTracker->ShouldShowTutorial(ReactBySpeakingTryListening);
        ShowHint(HintDue(waits, replayIsNew, tutorialTracker->ShouldShowTutorial(ReactBySpeakingNeedHelp)));
    }
}

void ReactBySpeakingSpeakSubview::ShowHint(TalkHint hint) {
    if (hint == TalkHint::None) return;
    if (hint == TalkHint::TryListening) // until they have done so once
        return tutorialController->ShowTooltipRight_ArrowLeftBottom(
            {.text = localizationContext->GetString("Try listening"),
             .target = replayReplyButton->Disc(),
             .offset = {12, 16},
             .showPrimaryClickIndicator = true,
             .animate = true});
    // This hint counts as seen once it is shown. "Try listening" isn't marked here but in
    // ReplayLastReply, so it can come back until the learner has used it.
    tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::ReactBySpeakingNeedHelp);
    tutorialController->ShowTooltipBottom({.text = localizationContext->GetString("Need help?"),
                                           .target = userAssists->TipButtonRect(),
                                           .offset = {0, -10},
                                           .showPrimaryClickIndicator = true});
}

} // namespace Tavro::UI
