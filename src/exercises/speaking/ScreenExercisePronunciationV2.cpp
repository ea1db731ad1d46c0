/*
 * Runs the pronunciation exercise: the sentence is shown, recorded and judged, and then tells how
 * its sounds went. OnQuestion resets what belongs to one question, Present chooses how a try
 * begins, and OnHandleResult sends the backend's answer to one of three verdicts, which end the
 * exercise or lead to another try. The flags introduced, isCurrentError and showingResults carry
 * the outcome of one try into the next. Leave hands on the last answer and, for who gives up, the
 * attempts.
 */
#include "exercises/speaking/ScreenExercisePronunciationV2.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/preferences/TutorialTracker.h"
#include "core/text/HoleText.h"
#include "engine/layout/SizeListener.h"
#include "engine/text/Label.h"
#include "exercises/Faults.h"
#include "exercises/speaking/ScreenExerciseSpeaking.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {

using Model::ListeningTrigger;
using Model::ListeningType;
using Model::SessionItemMicResultCode;
using Model::SessionItemResultCode;

static constexpr float untilSentence = 0.5f;
static constexpr float tipSeconds = 0.3f;
static constexpr float untilHintAtWord = 3;
static constexpr float roomAboveBars = 182;
static constexpr float roomForButtons = 52; // at the end, when they stand higher

void ScreenExercisePronunciationV2::Look(Build b) {
    AddInstruction(b);
    Build bars = b.Box();
    soundBars = bars;
    AddSoundBars(bars);
    Build window = b.At(0, 180, 375, 388, Hold::Centre).Box();
    page = window.Inset({}).Add<SoftScroll>(
        SoftScroll::Style{.column = {.padding = {32, 12.5f, 32, 10}, .gap = 10}, .edge = 20});
    answerRevealer = page->Column().Add<AnswerRevealerPronunciation>();
    pronunciationTip = page->Column().Add<PronunciationTip>();
    // The sentence can change its height after its text is set, and the bars depend on that
    // height, so a new size asks again.
    answerRevealer->node.Add<SizeListener>().resized.Subscribe(life, [this] { ShowSoundBars(); });
    AddRecordRow(b);
}

void ScreenExercisePronunciationV2::OnQuestion() {
    BeginSpeaking(question->exerciseItemId);
    // Present, the tip's playback and Leave read these, so a value left from the question before
    // would give the wrong beginning or report the wrong answer.
    lastResponse = nullptr;
    attemptResults = std::vector<Model::Ref<Model::SessionItemAttemptResult>>();
    introduced = false;
    isCurrentError = false;

    answerAudio = sessionItemAudioController->Preload(question->answerAudio);
    listenButton->SetData(
        ModelAudio(answerAudio, ListeningType::ListenedModel, ListeningTrigger::PrimaryButton));
    answerRevealer->speechBubbleButton->SetData(
        ModelAudio(answerAudio, ListeningType::ListenedModel, ListeningTrigger::SecondaryButton));
    answerRevealer->slowAudioButton->SetData(
        ModelAudio(sessionItemAudioController->Preload(question->slowAnswerAudio),
                   ListeningType::ListenedModelSlower, ListeningTrigger::PrimaryButton));
    answerRevealer->slowAudioButton->node.SetActive(question->slowAnswerAudio != nullptr);
    answerRevealer->onUnderlineClick = [this] { Log(studyItemEvents.AttemptedInteraction()); };

    ShrinkTip();
    answerRevealer->SetAnswerPronunciation(*question->answer, !question->multipleTargets);
    Instruct(Tr("Let's focus on..."));
}

std::string ScreenExercisePronunciationV2::SpokenText() const {
    auto sentence = HoleText::FromBraces(*question->answer->target);
    // Each hole is filled with the text it already holds, which leaves the sentence as it is
    // spoken, without its marks.
    return sentence.Fill([&](size_t sound) { return sentence.Inner(sound); });
}

// ---- What can be used

/// In the starting-level test nobody listens, or only once it is over.
static bool HidesModel(ScreenExerciseRecordingBase::State state, const ScreenExerciseBase::Data& variant) {
    bool isOver = state == ScreenExerciseRecordingBase::State::Ended;
    // V4 alone hides the model in every state, V4 with V5 until the end, and V5 alone hides
    // nothing.
    return variant.useSltV4Variant && !(variant.useSltV5Variant && isOver);
}

SpeakingControls ScreenExercisePronunciationV2::ControlsFor(State state, bool failedOnce, bool hasClip,
                                                            const Data& variant) {
    bool isTest = variant.useSltV4Variant;
    auto controls =
        ScreenExerciseSpeaking::ControlsFor(state, failedOnce, hasClip, variant.hideCannotButtons || isTest);
    if (isTest) controls.skip = controls.retry = SpeakingControls::Hidden;
    if (HidesModel(state, variant)) controls.listen = controls.own = SpeakingControls::Hidden;
    return controls;
}

SpeakingControls ScreenExercisePronunciationV2::Controls() const {
    return ControlsFor(CurrentState(), mistake, AudioClip() != nullptr, data);
}

void ScreenExercisePronunciationV2::OnStateChanged() {
    bool postponed = CurrentState() == State::Postponed;
    instructionTop->node.SetActive(CurrentState() != State::Evaluating && !postponed);
    answerRevealer->Discs().SetActive(!HidesModel(CurrentState(), data));
    SetBottom(page->node, CurrentState() == State::Ended || postponed ? roomForButtons : 0);
    ShowSoundBars();
    // Whatever an earlier verdict left, such as an open tip, gives way to the plain sentence in
    // these two states.
    if (CurrentState() == State::Recording || postponed) ShowSentence();
}

void ScreenExercisePronunciationV2::ShowSoundBars() {
    // A sentence 182 high still leaves room, one of 183 doesn't. An open tip takes the room too,
    // but while recording the bars are shown in any case.
    bool haveRoom = !pronunciationTip->node.ActiveSelf() && answerRevealer->Height() <= roomAboveBars;
    soundBars->SetActive(haveRoom || CurrentState() == State::Recording); // the time is lower
}

// ---- A try begins

void ScreenExercisePronunciationV2::Present() {
    // The first try introduces the sentence. After a wrong sound the tip opens first, if the item
    // has one; after an unclear try isCurrentError is false, and the plain sentence comes back.
    if (!introduced)
        attempt.Keep(Introduce());
    else if (isCurrentError && !pronunciationTip->IsEmpty())
        attempt.Keep(RecordAgain());
    else
        ReadOutLoud();
}

void ScreenExercisePronunciationV2::ShowSentence() {
    Instruct(Tr("Read this out loud"));
    ShrinkTip();
    answerRevealer->SetAnswerPronunciation(*question->answer);
}

void ScreenExercisePronunciationV2::ReadOutLoud() {
    ShowSentence();
    Waiting();
}

Routine ScreenExercisePronunciationV2::Introduce() {
    if (!question->multipleTargets) {
        co_await Seconds(untilSentence);
        co_await answerRevealer->ShowSentence();
    }
    // Set after the waits, so that an introduction that is cut short plays again.
    introduced = true;
    ReadOutLoud();
    if (tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::SpeakingRecord))
        TooShort();
    else if (!data.useSltV4Variant)
        HintLater(HintAtListening());
}

Routine ScreenExercisePronunciationV2::RecordAgain() {
    Log(studyItemEvents.EventPronunciationTip(true));
    Instruct(Tr("Pay attention to the tip and record again!"));
    // Both ways open the tip before Waiting is called; the tutorial goes on until both words were
    // heard, the other way takes 0.3 seconds.
    if (ShouldShowTipTutorial()) {
        co_await attempt.Keep(TipTutorial());
    } else {
        ExpandTip();
        co_await Seconds(tipSeconds);
    }
    Waiting();
    HintLater(HintAtRecording());
}

void ScreenExercisePronunciationV2::OnRetry() {
    // Asked before the flag is cleared: a retry from the final screen forgets the mistake, so
    // Present skips the tip, while a retry in between keeps it.
    if (showingResults) isCurrentError = false; // who wants another try at the end begins anew
    showingResults = false;
    ResetTooltips();
    Playing();
}

void ScreenExercisePronunciationV2::Cancelled() {
    Log(studyItemEvents.EventMicCancelled());
    ScreenExerciseRecordingBase::Cancelled();
}

// ---- The verdict

static Model::List<Model::Ref<Model::Target>> TargetsOf(const Model::SessionItemPronunciation& item) {
    Model::List<Model::Ref<Model::Target>> targets;
    for (auto& target : item.targets)
        targets.Add(Make(Model::Target{.word = target->word, .phoneme = target->phoneme}));
    return targets;
}

Model::Ref<Model::SpeechRecognitionMeta> ScreenExercisePronunciationV2::GatherModeSpecificMetaData() const {
    // The transcript keeps its marks here, unlike SpokenText, and so still says which letters
    // count.
    return Make(Model::SpeechRecognitionMeta{
        .speechRecognitionService = Model::SpeechRecognitionService::Talpen,
        .talpenMeta = Make(Model::TalpenMeta{.taggedTranscript = question->answer->target,
                                             .targets = TargetsOf(*question)})});
}

bool ScreenExercisePronunciationV2::IsJudged(const Model::Ref<Model::VokonResponse>& answer) const {
    // OnHandleResult reads talpenResponse without a check, so an answer lacking it has to count as
    // not judged.
    return answer && answer->talpenResponse;
}

void ScreenExercisePronunciationV2::ResultMissing() {
    auto goOn = [this] { ResultUnclear(); };
    retryPopup.Show(attempt,
                    localizationContext->GetString(
                        "Something went wrong. If the problem persists, please contact our support team."),
                    goOn, goOn);
}

void ScreenExercisePronunciationV2::OnHandleResult(const Model::Ref<Model::VokonResponse>& answer) {
    lastResponse = answer;
    // The tip needs its data before the verdict, because the paths after a wrong sound ask it
    // whether it is empty and whether it has buttons.
    pronunciationTip->SetData(
        {.item = question,
         .response = answer->talpenResponse,
         .onClickedUserMistake = [this] { listening = run.Keep(PlayPartial(Voice::Own)); },
         .onClickedExample = [this] { listening = run.Keep(PlayPartial(Voice::Model)); }});

    auto isCorrect = [](auto& prediction) { return prediction == "Correct"; };
    // Unrecognised answers have to be sorted out first: all_of is true for an empty list, so one
    // without predictions would otherwise pass as correct.
    if (answer->talpenResponse->utteranceNotRecognized)
        ResultUnclear();
    else if (std::ranges::all_of(answer->talpenResponse->predictions, isCorrect))
        ResultCorrect();
    else
        ResultIncorrect(answer);
}

void ScreenExercisePronunciationV2::LogMic(SessionItemMicResultCode code) {
    Log(studyItemEvents.EventMic(code, question->answer->target, eventStartTime, 0, false));
}

void ScreenExercisePronunciationV2::AddAttempt(SessionItemResultCode code) {
    attemptResults.Add(Make(Model::SessionItemAttemptResult{.resultCode = code}));
}

void ScreenExercisePronunciationV2::ResultCorrect() {
    DisableSkip();
    isCurrentError = false;
    showingResults = true;
    AddAttempt(SessionItemResultCode::Correct);
    LogMic(SessionItemMicResultCode::Correct);
    // Named with its class, as a plain call would come back to this override without end.
    ScreenExerciseRecordingBase::ResultCorrect();
    Instruct(Tr("Very good!"));
    answerRevealer->SetAnswerPronunciation(SessionItemResultCode::Correct, *question->answer);
    // OnStateChanged brings the plain sentence back for Recording and Postponed alone, so the
    // judged answer stays through Ended.
    SetState(State::Ended);
    answerAudio->Play();
}

/// Whether it was a mistake that is known, and not just something else.
static bool IsKnownMistake(const Model::SessionItemPronunciation& item,
                           const Model::List<Model::Text>& predictions) {
    // An incorrect verdict needs at least one prediction that isn't "Correct", so the first
    // exists. With one target the mistake is known unless it is "Unclear"; with several, one name
    // containing "Error" is enough, even beside a "Correct".
    if (!item.multipleTargets) return predictions[0] != "Unclear";
    return std::ranges::any_of(
        predictions, [](auto& sound) { return sound.OrEmpty().find("Error") != std::string::npos; });
}

void ScreenExercisePronunciationV2::ResultIncorrect(const Model::Ref<Model::VokonResponse>& answer) {
    // Set before the branches below, as both Present and EndWithNiceTry decide by it whether the
    // tip is shown.
    isCurrentError = true;
    AddAttempt(SessionItemResultCode::Incorrect);
    audioEffectController->PlayIncorrect();
    LogMic(SessionItemMicResultCode::Misrecognized);
    auto& predictions = answer->talpenResponse->predictions;
    answerRevealer->SetAnswerPronunciation(predictions, *question->answer);
    Instruct(IsKnownMistake(*question, predictions) ? Tr("Nice try!")
                                                    : Tr("That sounded like something else"));
    if (data.useSltV4Variant) return ResultNiceTry();
    TryAgainAfter(animationParams->exerciseSpeakingIncorrectAnswerDelay);
}

void ScreenExercisePronunciationV2::ResultUnclear() {
    isCurrentError = false;
    AddAttempt(SessionItemResultCode::NearCorrect);
    LogMic(SessionItemMicResultCode::NotRecognized);
    Instruct(Tr("Sorry, we didn't understand."));
    answerRevealer->SetAnswer(SessionItemResultCode::NearCorrect, "?", "");
    SetState(State::Result);
    TryAgainAfter(animationParams->exerciseSpeakingMisrecognizedAnswerDelay);
}

Routine ScreenExercisePronunciationV2::EndWithNiceTry() {
    DisableSkip();
    showingResults = true;
    if (ShouldShowTipTutorial()) {
        co_await attempt.Keep(TipTutorial());
        co_await Seconds(1);
    }
    // ResultNiceTry of this class starts this very routine, so the base version has to be named.
    ScreenExerciseRecordingBase::ResultNiceTry();
    Instruct(Tr("Nice try, let’s continue."));
    answerRevealer->SetAnswerPronunciation(SessionItemResultCode::NearCorrect, *question->answer);
    if (isCurrentError && !pronunciationTip->IsEmpty()) {
        Log(studyItemEvents.EventPronunciationTip(true));
        ExpandTip();
    }
    SetState(State::Ended);
    answerAudio->Play();
}

// ---- The tip

void ScreenExercisePronunciationV2::ExpandTip() {
    // In a test the tip stays closed and the sentence keeps its size, whoever calls.
    if (data.useSltV4Variant) return;
    answerRevealer->Shrink(tipSeconds);
    // The tutorial has already opened the tip with its first part; another Expand would restart
    // the fade and show the second part too early.
    if (!pronunciationTip->node.ActiveSelf()) pronunciationTip->Expand(tipSeconds);
    ShowSoundBars();
}

void ScreenExercisePronunciationV2::ShrinkTip() {
    pronunciationTip->Shrink();
    answerRevealer->Expand();
    // PointAtWord may have scrolled down to a word of the tip, so the page returns to its
    // beginning once the tip is gone.
    page->ShowBeginning();
    ShowSoundBars();
}

bool ScreenExercisePronunciationV2::ShouldShowTipTutorial() {
    // The tracker is asked last: going by its name, the call also marks the tutorial as shown, and
    // asked earlier it would use it up in a try without words to tap.
    return !data.useSltV4Variant && isCurrentError && pronunciationTip->ShowButtons() &&
           tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::PronunciationTipTutorialV2);
}

Routine ScreenExercisePronunciationV2::TipTutorial() {
    tavroAnalytics->ShowTutorial(TutorialType::PronunciationTipTutorialV2);
    // ShowFirstPart comes before ExpandTip, which then finds the tip open and leaves the second
    // part hidden until the learner has heard the first word.
    pronunciationTip->ShowFirstPart(tipSeconds);
    ExpandTip();
    co_await attempt.Keep(LetHear(Voice::Own));
    co_await Seconds(0.3f);
    pronunciationTip->ShowSecondPart();
    co_await attempt.Keep(LetHear(Voice::Model));
    co_await Seconds(0.1f);
}

Routine ScreenExercisePronunciationV2::LetHear(Voice voice) {
    std::optional<Voice> last;
    // last starts empty, so at least one word has to be heard. Tapping the learner's word while
    // the model is awaited starts the hint over and waits again.
    while (last != voice) {
        HintLater(PointAtWord(voice));
        last = co_await First<Voice>(heard, [](Voice) { return true; });
    }
}

Routine ScreenExercisePronunciationV2::PointAtWord(Voice voice) {
    co_await Seconds(tipSeconds); // until it has its place
    ScrollToBottomIfOutsideBounds(page->Area(), WordOf(voice), tipSeconds);
    // The 0.3 seconds above count towards the 3, so the bubble comes after 0.3 + 2.7 = 3 seconds
    // in all.
    co_await Seconds(untilHintAtWord - tipSeconds);
    tutorialController->ShowTooltipTopBubble(
        localizationContext->GetString(voice == Voice::Own ? Tr("Tap to listen to what you said")
                                                           : Tr("Tap to listen to the model")),
        WordOf(voice));
}

Node& ScreenExercisePronunciationV2::WordOf(Voice voice) const {
    return voice == Voice::Own ? pronunciationTip->UserMistake().node : pronunciationTip->Example().node;
}

Routine ScreenExercisePronunciationV2::PlayPartial(Voice voice) {
    HideTooltips();
    bool own = voice == Voice::Own;
    Log(studyItemEvents.EventListened(own ? ListeningType::ListenedOwnRecordingPartial
                                          : ListeningType::ListenedModelPartial,
                                      ListeningTrigger::PrimaryButton, false));
    // Words that can be tapped need feedback, and that needs a first target, so the list isn't
    // empty here.
    auto& target = *question->targets[0];
    auto& spoken = lastResponse->talpenResponse->firstTargetWordTiming;
    // The model's times come from the item, the learner's from the backend's answer; without a
    // timing both of the latter are 0.
    if (!own)
        co_await PlayAndWait(run, answerAudio, float(target.startTime), float(target.endTime));
    else
        co_await PlayAndWait(run, sessionItemAudioController->HandleFromClip(AudioClip()),
                             spoken ? float(spoken->startTime) : 0, spoken ? float(spoken->endTime) : 0);
    // Fired after the wait, so the tutorial moves on once the playing is over and not at the tap.
    heard.Fire(voice);
}

// ---- Hints

Routine ScreenExercisePronunciationV2::HintAtListening() {
    co_await Seconds(FlowTutorialController::WaitUntilTapPronunciationTip);
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    tutorialController->ShowTooltipLeft_ArrowRightBottom(
        {.text = localizationContext->GetString("Try listening"),
         .target = listenButton->node,
         .offset = {0, 10},
         .showPrimaryClickIndicator = true,
         .pivotY = TooltipPivot::Top});
}

Routine ScreenExercisePronunciationV2::HintAtRecording() {
    constexpr auto once = TutorialType::PronunciationTipDelayedRecordButtonTutorial;
    if (tries > 2 || !tutorialTracker->ShouldShowTutorialMarkAsShown(once)) co_return;
    co_await Seconds(2 * FlowTutorialController::WaitUntilTapPronunciationTip);
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    TooShort();
}

// ---- The end

void ScreenExercisePronunciationV2::Leave(const Ending& ending) {
    // A call after the run has ended must not hand on another result.
    if (!run.Running()) return;
    if (!ending.resultCode) results->attemptResults = attemptResults; // who gives up is judged by that alone
    if (data.addVokonResult) {
        // Used when no answer came for this question: the report then says NotRecognized, with the
        // item's targets, instead of being left out.
        auto skipped = [this] {
            auto meta =
                Make(Model::TalpenMeta{.taggedTranscript = "skipped", .targets = TargetsOf(*question)});
            return Make(
                Model::VokonResponse{.errorClass = Model::ErrorClass::NotRecognized,
                                     .talpenResponse = Make(Model::TalpenResponse{.talpenMeta = meta})});
        };
        data.addVokonResult(lastResponse ? lastResponse : skipped());
    }
    // The base comes last, as the attempts have to be in results before it goes on.
    ScreenExerciseRecordingBase::Leave(ending);
}

// ---- The mode

static const char* FaultInPronunciation(const Model::IModeSessionItem& item) {
    auto exercise = item.As<Model::SessionItemPronunciation>();
    // Has to come first, since the next check reads the answer and its target.
    if (const char* fault = Faults::InAnswer(exercise->answer)) return fault;
    if (HoleText::FromBraces(*exercise->answer->target).Count() == 0) return "no marked sound";
    auto isWhole = [](auto& target) {
        return target && !target->word.OrEmpty().empty() && !target->phoneme.OrEmpty().empty();
    };
    // all_of is true for an empty list, so that case is tested on its own; playing a word of the
    // tip counts on a first target.
    bool known = !exercise->targets.empty() && std::ranges::all_of(exercise->targets, isWhole);
    return known ? nullptr : "a sound without its word or phoneme";
}

ExerciseMode PronunciationMode() {
    return {.type = Model::ExerciseModeType::Pronunciation,
            .makeScreen = MakeScreen<ScreenExercisePronunciationV2>,
            .faultIn = FaultInPronunciation,
            .intro = IntroScreenDataEntry{TutorialType::IntroPronunciation, "lesson-music",
                                          Tr("One sound at a time"),
                                          Tr("Read the sentence aloud. We'll tell you how the blue letters "
                                             "sounded.")}};
}

} // namespace Tavro::UI
