/*
 * Runs a branching dialogue in which the learner reads some lines aloud and the partner says the
 * others. One routine, Converse, walks through the talk: it adds a bubble for a line, then waits
 * for the partner's line or for Recite. Recite in turn waits for lineIsOver, which EndLine sets
 * some seconds after the base has called one of the verdict methods. EndLine also stores the
 * outcome in failed, which Converse hands to the talk to choose the next step. The whole talk is
 * one attempt of the base, so postponing stops it wherever it stands, and a judged line isn't
 * asked for again.
 */
#include "exercises/speaking/ScreenExerciseRecitedConversation.h"

#include "core/preferences/TutorialTracker.h"
#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "exercises/Faults.h"
#include "exercises/speaking/TaggedTarget.h"

namespace Tavro::UI {

using Model::ListeningTrigger;
using Model::ListeningType;
using Model::SessionItemMicResultCode;
using Model::SessionItemResultCode;

static constexpr float scrollSeconds = 0.1f;
// The free height between the learner's line and the record button above which a hint goes below
// the line.
static constexpr float roomForHint = 80;
static constexpr float timeToListen = 4; ///< for who reads for the first time that they can

void ScreenExerciseRecitedConversation::Look(Build b) {
    dialogue = b.At(0, 102, 375, 458, Hold::TopCentre).Add<DialogueView>();
    answerRevealer = dialogue->Lines().Add<AnswerRevealerRecited>();
    AddRecordRow(b);
    // AddRecordRow makes no timer, and this screen doesn't call AddSoundBars. The base uses the
    // timer without a check, unlike audioVisualizer, so it has to be made here.
    timer = b.At(247, 607, 96, 30, Hold::Centre).Text(Type::h1.Centred()); // within the row
    replayButton = b.At(165.5f, 567.5f, 44, 44, Hold::Centre)
                       .Named("Replay")
                       .Add<IconButtonBase>(IconButtonStyle{.icon = Icons::replay});
}

void ScreenExerciseRecitedConversation::OnQuestion() {
    BeginSpeaking(question->speakingItemId);
    talk = BranchingTalk(question->steps);
    // Which of the two items of a step is spoken depends on how the learner does, so both are
    // loaded. The alternative may be null.
    for (auto& step : question->steps)
        for (auto& line : {step->item, step->alternativeItem})
            if (line) sessionItemAudioController->Preload(line->answerAudio);
    answerRevealer->node.SetActive(false);
    // Takes the audio of an earlier question off the buttons. Recite offers the next one.
    OfferListening(nullptr);
    dialogue->Begin(question->profileImage);
    // Who taps a line has found out by themselves what ShowLinesHint would tell, so the hint is
    // marked as shown. The answer of the call isn't needed.
    dialogue->onLineTapped = [this](size_t) {
        LogListened(ListeningType::ListenedModel, ListeningTrigger::SecondaryButton);
        tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::RecitedConversationBubbleAudioTutorial);
    };
    dialogue->ReplayBy(*replayButton, run, [this] {
        LogListened(ListeningType::ListenedAll, ListeningTrigger::PrimaryButton);
        Tag(Model::SessionItemResultTag::Listened);
    });
}

// ---- What can be used

SpeakingControls ScreenExerciseRecitedConversation::ControlsFor(State state, bool hidesListening,
                                                                bool hidesCannotSpeak) {
    using enum SpeakingControls::Use;
    // Gives the three controls the same use, except that a hidden one stays hidden. With
    // hidesListening alone, Waiting yields record On, listen Hidden and cannotSpeak On.
    auto atWork = [&](SpeakingControls::Use use) {
        return SpeakingControls{.record = use,
                                .listen = hidesListening ? Hidden : use,
                                .cannotSpeak = hidesCannotSpeak ? Hidden : use};
    };
    switch (state) {
    case State::Playing: return atWork(Off);
    case State::Waiting: return atWork(On);
    // The controls not named here stay Hidden, so listening can't be started from the row during a
    // recording.
    case State::Recording: return {.record = On};
    case State::Evaluating: return {};
    case State::Result: { // what was said can be heard at once
        SpeakingControls controls = atWork(Off);
        if (!hidesListening) controls.listen = On;
        return controls;
    }
    // Both states leave just the button to go on, since nothing more is recorded here.
    case State::Ended:
    case State::Postponed: return {.goOn = On};
    }
    return {};
}

SpeakingControls ScreenExerciseRecitedConversation::Controls() const {
    return ControlsFor(CurrentState(), data.useSltV4Variant, data.useSltV4Variant || data.hideCannotButtons);
}

// SetState calls this after ShowControls, and the order matters: listen is Hidden when postponed,
// so ShowControls has just turned off touches on the learner's line, and they are turned on again
// here. ShowControls has also added the Group that is fetched without a check. In a Group,
// blocksTouches = true means that its content can be tapped.
void ScreenExerciseRecitedConversation::OnStateChanged() {
    replayButton->node.SetActive(CurrentState() == State::Ended);
    // Nothing may sound into a recording.
    dialogue->node.GetOrAdd<Engine::Group>().blocksTouches = CurrentState() != State::Recording;
    // The line that wasn't said stays, and can still be heard.
    if (CurrentState() == State::Postponed) answerRevealer->node.Get<Engine::Group>()->blocksTouches = true;
}

// ---- The talk, line by line

Routine ScreenExerciseRecitedConversation::Converse() {
    DisableExerciseInput(); // until it is the learner's turn
    co_await Seconds(DialogueView::beforeLine);
    // GoOn reads failed before the next round resets it. Without the reset, a line that the
    // learner failed would count again for the partner's line after it: failed stays true at step
    // 1, and GoOn would get it at step 2 as well.
    for (; !talk.IsOver(); talk.GoOn(failed)) {
        AddLine();
        failed = false;
        if (talk.Current().isUser)
            co_await attempt.Keep(Recite());
        else
            co_await dialogue->Say(attempt, dialogue->Size() - 1);
    }
    ShowEnd();
}

// Adds the bubble that Bubble() returns from now on. The translation stays hidden until ShowEnd,
// so that the learner works with the English text.
void ScreenExerciseRecitedConversation::AddLine() {
    auto& line = talk.Current();
    dialogue
        ->AddLine({.translatedText = line.answer->translation.OrEmpty(),
                   .correctText = *line.answer->target,
                   .isUser = line.isUser,
                   .audio = sessionItemAudioController->Preload(line.answerAudio)})
        .HideTranslation(true);
}

Routine ScreenExerciseRecitedConversation::Recite() {
    ResetTooltips();
    // Sent along with the recording to tell which sentence of the item was spoken.
    speakingItemIndex = int(talk.Index());
    // Must come before the wait below. The previous line of the learner has left it true, and the
    // wait would end at once.
    lineIsOver.Set(false);
    OfferListening(Bubble().GetData().audio);
    ShowLine(SessionItemResultCode::NearCorrect);
    answerRevealer->SetFolded(data.useSltV4Variant ? 1 : 0); // without its button
    // One revealer serves all lines of the learner. Bubbles have been added since its last use, so
    // its place among them has to be renewed.
    answerRevealer->node.MoveToFront();
    co_await Seconds(DialogueView::beforeLine);
    co_await dialogue->SwingIn(answerRevealer->node, true);

    EnableExerciseInput();
    // Until the state is Waiting, the base ignores a press on the record button.
    Waiting();
    if (tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::RecitedConversationFirstTimeTutorial))
        ShowHint(TutorialType::RecitedConversationFirstTimeTutorial,
                 Tr("Read this line out loud in English and record it."));
    // Cancelling, recording too briefly or repeating a failed upload leads back to an earlier
    // state while this wait goes on. It ends when the timer of EndLine fires.
    co_await First<bool>(lineIsOver, [](bool over) { return over; });

    DisableExerciseInput();
    HideTooltips();
    // Turns the controls off again before the line folds, so that no second recording begins for
    // it.
    SetState(State::Playing);
    // Replaces the marked words of the verdict, or the "?", by the plain sentence before it folds
    // into the bubble.
    ShowLine(failed ? SessionItemResultCode::NearCorrect : SessionItemResultCode::Correct);
    co_await Play(answerRevealer->Fold(animationParams->exerciseRecitedRevealerFade));
    TurnIntoBubble();
    Progress(talk.ShareDone());
    co_await Seconds(DialogueView::afterLine);
}

void ScreenExerciseRecitedConversation::ShowLine(SessionItemResultCode code) {
    // The sentence is shown as markup, so it is escaped: a "<" in it has to appear as a character
    // and not begin a tag.
    answerRevealer->SetAnswer(code, EscapeMarkup(SpokenText()), "");
}

// Swaps the revealer for the bubble of the same line. A failed line gets no mark of correctness.
// The layout is rebuilt before scrolling because the swap moves the lines, and the scroll needs
// the new position.
void ScreenExerciseRecitedConversation::TurnIntoBubble() {
    answerRevealer->node.SetActive(false);
    if (!failed) Bubble().SetCorrectness(ConversationBubble::Correct);
    Bubble().node.SetActive(true);
    dialogue->node.RebuildLayout();
    dialogue->ScrollTo(Bubble().node, scrollSeconds);
}

void ScreenExerciseRecitedConversation::ShowEnd() {
    showingResults = true;
    // Reveals the translations that were hidden during the talk. A line with an empty one keeps it
    // hidden, so no blank row appears.
    for (size_t i = 0; i < dialogue->Size(); ++i) {
        auto& line = dialogue->Line(i);
        line.HideTranslation(line.GetData().translatedText.empty());
    }
    // The translations make bubbles higher, so the layout comes before the scroll. Bubble() needs
    // at least one line, and FaultInRecitedConversation reports a question without steps.
    dialogue->node.RebuildLayout();
    dialogue->ScrollTo(Bubble().node, scrollSeconds);
    SetState(State::Ended);
    // Converse and Recite have turned input off, and the replay and continue buttons need it.
    EnableExerciseInput();
}

// ---- The verdict

void ScreenExerciseRecitedConversation::LogMic(SessionItemMicResultCode code, const Model::Text& heard) {
    // The index is that of the newest line: with three bubbles it is 2.
    Log(studyItemEvents.EventMic(code, SpokenText(), eventStartTime, int(dialogue->Size()) - 1, false,
                                 heard));
}

void ScreenExerciseRecitedConversation::ResultCorrect() {
    LogMic(SessionItemMicResultCode::Correct);
    ScreenExerciseRecordingBase::ResultCorrect();
    ShowLine(SessionItemResultCode::Correct);
    EndLine(false, animationParams->exerciseRecitedCorrectAnswerDelay);
}

// Shows the best account of the mistake that the answer allows: the target with its tagged parts,
// else what was heard, marked as wrong, else the plain sentence. If there are no tags and "a cat"
// was heard, the learner sees "a cat" as wrong.
void ScreenExerciseRecitedConversation::ResultIncorrect(const Model::Ref<Model::VokonResponse>& answer) {
    LogMic(SessionItemMicResultCode::Misrecognized, answer->asrResultString);
    audioEffectController->PlayIncorrect();
    auto& tagged = answer->taggedTargetString;
    answerRevealer->SetAnswer(SessionItemResultCode::Incorrect,
                              tagged                    ? MarkupOfTagged("<green>" + *tagged + "</green>")
                              : answer->asrResultString ? MarkupOfWrong(*answer->asrResultString)
                                                        : EscapeMarkup(SpokenText()),
                              "");
    EndLine(true, animationParams->exerciseRecitedIncorrectAnswerDelay);
}

// Also called by the base without any answer from the backend, when the clip is missing or too
// short.
void ScreenExerciseRecitedConversation::ResultUnclear() {
    LogMic(SessionItemMicResultCode::NotRecognized);
    answerRevealer->SetAnswer(SessionItemResultCode::NearCorrect, "?", "");
    float seconds = animationParams->exerciseRecitedMisrecognizedAnswerDelay;
    constexpr auto tutorial = TutorialType::RecitedConversationBubbleAudioUnclearTutorial;
    // The clip is looked at first, so that the hint isn't marked as shown when there is no
    // recording to listen to.
    if (AudioClip() && tutorialTracker->ShouldShowTutorialMarkAsShown(tutorial)) {
        float before = animationParams->exerciseRecitedMisrecognizedTutorialDelay;
        HintLater(ShowHintAfter(before, tutorial, Tr("Tap to listen to your recording.")));
        // Keeps the line open while the hint appears and can be followed. With delays of 2 and 1
        // seconds the line would end after 2 + 1 + 4 = 7.
        seconds += before + timeToListen;
    }
    EndLine(true, seconds);
}

// Common end of the three verdicts. failed is set first, since IsNearlyOver depends on it here and
// Converse reads it later. The timer belongs to the attempt, so after postponing it no longer
// resumes the talk.
void ScreenExerciseRecitedConversation::EndLine(bool hasFailed, float seconds) {
    failed = hasFailed;
    // From now on the line sounds as the learner said it.
    auto own = sessionItemAudioController->HandleFromClip(AudioClip());
    Bubble().SetAudio(own);
    OfferListening(own);
    if (talk.IsNearlyOver(failed)) DisableSkip();
    StartSkipButtonTipRoutine();
    attempt.After(seconds, [this] { lineIsOver.Set(true); });
}

void ScreenExerciseRecitedConversation::OnPostponeSpeaking() {
    // Ends the attempt, and with it Converse, which would otherwise have turned input on again.
    // That is why it is done here. The hint points at the continue button instead of the sentence.
    ScreenExerciseRecordingBase::OnPostponeSpeaking(continueButton->node);
    EnableExerciseInput(); // it may come while the partner talks
}

// ---- Listening

void ScreenExerciseRecitedConversation::OfferListening(const std::shared_ptr<AudioHandle>& audio) {
    // Shared by the revealer and the round button, which log the same event. The button then adds
    // a hint, and it must do so after listen, because LogListened resets the tooltips.
    auto listen = [this] {
        LogListened(ListeningType::ListenedModel, ListeningTrigger::PrimaryButton);
        Tag(Model::SessionItemResultTag::Listened);
    };
    answerRevealer->SetListening({audio, listen});
    listenButton->SetData({audio, [this, listen] {
                               listen();
                               ShowLinesHint();
                           }});
    ShowControls(); // the buttons are new
}

void ScreenExerciseRecitedConversation::ShowLinesHint() {
    constexpr auto tutorial = TutorialType::RecitedConversationBubbleAudioTutorial;
    // Marks the hint at once and not when it appears, so a second tap within the delay doesn't
    // start another.
    if (!tutorialTracker->ShouldShowTutorialMarkAsShown(tutorial)) return;
    HintLater(ShowHintAfter(0.3f, tutorial, Tr("You can also tap the lines to listen to them.")));
}

void ScreenExerciseRecitedConversation::LogListened(ListeningType type, ListeningTrigger trigger) {
    Log(studyItemEvents.EventListened(type, trigger, false, int(dialogue->Size()) - 1));
    ResetTooltips();
}

// A routine keeps the pointer, not the characters, while it waits. The text must outlive the
// delay, as the literals passed here do.
Routine ScreenExerciseRecitedConversation::ShowHintAfter(float seconds, TutorialType tutorial,
                                                         const char* text) {
    co_await Seconds(seconds);
    ShowHint(tutorial, text);
}

void ScreenExerciseRecitedConversation::ShowHint(TutorialType tutorial, const char* text) {
    tavroAnalytics->ShowTutorial(tutorial);
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    TooltipTopOrBottom::Data data{.text = localizationContext->GetString(text),
                                  .target = answerRevealer->node};
    auto& line = answerRevealer->node.rect;
    auto& below = recordingButton->node.rect;
    // Measures from the lower edge of the line to the upper edge of the record button, with y
    // growing upwards. Edges at 220 and 120 leave 100, more than 80, and the hint goes below; 190
    // and 120 leave 70, and it goes above.
    if (line.ToCanvas({0, line.Box().y}).y - below.ToCanvas({0, below.Box().Top()}).y > roomForHint)
        tutorialController->ShowTooltipBottom(std::move(data));
    else
        tutorialController->ShowTooltipTop(std::move(data));
}

// ---- The mode

static const char* FaultInRecitedConversation(const Model::IModeSessionItem& item) {
    // Returns the first fault found, or null if there is none. OnQuestion reads each step and its
    // item without checks of its own, so null ones are reported here. An alternative may be
    // missing, but a present one is checked like the main item.
    auto question = item.As<Model::SessionItemRecitedConversation>();
    for (auto& step : question->steps) {
        if (!step || !step->item) return "an empty step";
        if (const char* fault = Faults::InAnswer(step->item->answer)) return fault;
        if (!step->alternativeItem) continue;
        if (const char* fault = Faults::InAnswer(step->alternativeItem->answer)) return fault;
    }
    return question->steps.empty() ? "no steps" : nullptr;
}

ExerciseMode RecitedConversationMode() {
    return {.type = Model::ExerciseModeType::RecitedConversation,
            .makeScreen = MakeScreen<ScreenExerciseRecitedConversation>,
            .faultIn = FaultInRecitedConversation,
            .intro = IntroScreenDataEntry{TutorialType::IntroRecitedConversation, "lesson-family",
                                          Tr("Read your part"),
                                          Tr("Listen to the other person. When it's your turn, hold the blue "
                                             "button and read your line out loud.")}};
}

} // namespace Tavro::UI
