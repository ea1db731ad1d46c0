/*
 * Fills a sentence gap by gap, each step with options of its own, which the learner tries until
 * the right one is found. ShowStep puts the options of the present step on the board, and
 * SelectedButton judges a tap. OnRight writes the word into the gap and, after a delay, goes on to
 * the next step or to ShowResult; OnWrong leaves the step open. A mistake is noted twice, for the
 * step in `usedWrongAnswer` and for the item in the result code, from which ShowResult chooses the
 * verdict and the way to the tip.
 */
#include "exercises/sentence/ScreenExerciseSentenceMedium.h"

#include "core/preferences/TutorialTracker.h"
#include "exercises/Faults.h"
#include "ui/controls/IconButtons.h"

#include <algorithm>

namespace Tavro::UI {

using Model::SessionItemResultCode;

// Turns the step's own options into the kind the board takes, with nothing but `correct` and
// `text` carried over. Their order is kept, so an index on the board is also an index into
// `step.options`. No option may be null, as each one is dereferenced.
static Model::List<Model::Ref<Model::SessionItemOption>>
OptionsOf(const Model::SessionItemSentenceMediumOptionStep& step) {
    Model::List<Model::Ref<Model::SessionItemOption>> options;
    for (auto& option : step.options)
        options.Add(Make(Model::SessionItemOption{.correct = option->correct, .text = option->text}));
    return options;
}

void ScreenExerciseSentenceMedium::Look(Build b) {
    panel = b.At(32, 149.5f, 311, 576.5f, Hold::Centre).Box().Inset({.bottom = 222.5f}).Add<SentencePanel>();
    board = b.At(20, 567.5f, 335, 158.5f, Hold::Centre).Add<WordBoard>(panel->node);
    hintButton = board->Buttons().Named("Hint").Add<IconButtonBasicSmallHint>();
    listenButton = board->Buttons().Add<ListenButton>(IconButtonStyle{});
    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenExerciseSentenceMedium::OnQuestion() {
    // ShowStep picks its options by this index, which the last question left at its final step.
    stepIndex = 0;
    // The V4 variant goes without the translation even where there is one; the panel hides an
    // empty text.
    bool hasTranslation = question->answer && !data.useSltV4Variant;
    panel->SetData(question->placeholder.OrEmpty(),
                   hasTranslation ? question->answer->translation.OrEmpty() : "");
    ShowStep();

    answerAudio = sessionItemAudioController->Preload(question->answerAudio);
    listenButton->SetData({.audio = answerAudio, .onListen = [this] {
                               LogListened();
                               if (!showingResults) StartSkipButtonTipRoutine();
                           }});
    ActivateButtonDependingOnSltState(*listenButton);
    hintButton->SetData({.onPointerClicked = [this] { OpenTip(); }});
    hintButton->SetInteractable(true);
    // The hint button waits for ShowResult, so the tip can't be opened while gaps are still open.
    hintButton->node.SetActive(false);
    continueButton->node.SetActive(false);
    tip.SetTip(
        data.popupParent, question->tip,
        [this] {
            tip.SlideOut();
            Finish();
        },
        [this] { tip.CloseBy(run, *hintButton); });
}

// ---- A step

void ScreenExerciseSentenceMedium::ShowStep() {
    // A mistake in one gap must not mark the next one. The result code still remembers it for the
    // item.
    usedWrongAnswer = false;
    board->SetWords(
        {OptionsOf(*question->steps[stepIndex]), [this](size_t index) { SelectedButton(index); }});
    board->ShowMoreToCome(!IsLastStep());
}

void ScreenExerciseSentenceMedium::SelectedButton(size_t index) {
    HideTooltips();
    bool right = board->Words().IsRight(index);
    // OnRight sets `eventStartTime` anew for each further step, so the time logged belongs to the
    // step and not to the whole item.
    LogAnswer(right ? SessionItemResultCode::Correct : SessionItemResultCode::Incorrect,
              question->steps[stepIndex]->options[index]->text, {}, 0, eventStartTime);
    board->Words().At(index).SetCorrectness(right ? OptionButton::Correct : OptionButton::Incorrect);
    right ? OnRight(index) : OnWrong();
}

void ScreenExerciseSentenceMedium::OnRight(size_t index) {
    // Without this, another tap during the delay could run OnRight twice and so jump over a step.
    DisableExerciseInput();
    if (IsLastStep()) {
        DisableSkip();
        audioEffectController->PlayCorrect();
    } else {
        audioEffectController->PlayClickExercise(true);
    }
    auto& step = *question->steps[stepIndex];
    // The gap may show something other than the button. With the option "go" and the reveal
    // "goes", the sentence gets "goes"; without a reveal it gets "go".
    const Model::Text& word = step.reveal.OrEmpty().empty() ? step.options[index]->text : step.reveal;
    // The step's index serves as the gap's index, so the steps have to follow the order of the
    // gaps.
    panel->Sentence().SetAnswerMedium(stepIndex, *word, usedWrongAnswer);
    run.After(animationParams->exerciseSentenceMediumCorrectAnswerDelay, [this] {
        EnableExerciseInput();
        IgnoreDoubleTap();
        // Asked before the index moves on. With three steps, 0 and 1 lead to the next one and 2 to
        // the result.
        if (IsLastStep()) return ShowResult();
        ++stepIndex;
        eventStartTime = exerciseDuration.Now();
        ShowStep();
    });
}

void ScreenExerciseSentenceMedium::OnWrong() {
    // Input stays on and the step stays the same, so the learner can try another word at once.
    usedWrongAnswer = true;
    results->resultCode = SessionItemResultCode::Incorrect;
    audioEffectController->PlayIncorrect();
    StartSkipButtonTipRoutine();
}

// ---- The end

void ScreenExerciseSentenceMedium::ShowResult() {
    showingResults = true;
    bool right = results->resultCode == SessionItemResultCode::Correct;
    // After a mistake no verdict is shown at all: the panel keeps the None it got with its data.
    if (right) panel->ShowVerdict(VerdictDisc::Correct);
    Progress(1);
    answerAudio->Play();
    board->Words().Leave();

    // After a mistake the tip opens by itself and the main button brings it back, so the hint
    // button isn't needed. After a faultless item the hint button offers the tip and the main
    // button says Continue. Without a tip, Continue is all there is.
    bool mustSeeTip = !right && tip.HasTip();
    hintButton->node.SetActive(tip.HasTip() && !mustSeeTip);
    // `mustSeeTip` is copied, for the tap comes after this method has returned. While the button
    // says See the tip it never finishes the exercise; that is left to the tip's own callback.
    continueButton->SetData(
        {.text = localizationContext->GetString(mustSeeTip ? Tr("See the tip") : Tr("Continue")),
         .onPointerClicked = [this, mustSeeTip] { mustSeeTip ? tip.Show() : Finish(); }});
    continueButton->node.SetActive(true);
    if (!mustSeeTip) return;
    Log(studyItemEvents.EventLanguageTip(true));
    tip.Show();
}

void ScreenExerciseSentenceMedium::OpenTip() {
    Log(studyItemEvents.EventLanguageTip(false));
    // Only a tip the learner asked for is tagged; the one ShowResult opens is logged with true and
    // gets no tag.
    Tag(Model::SessionItemResultTag::CheckedTip);
    tip.ShowBy(*hintButton);
}

// ---- Hints

void ScreenExerciseSentenceMedium::OnAnimatingIn() {
    ScreenExercise::OnAnimatingIn();
    // A tip still open from before must not come in with the screen.
    tip.ForceHide();
    auto firstTime = TutorialType::MediumSentenceFirstTimeTutorial;
    if (!tutorialTracker->ShouldShowTutorialMarkAsShown(firstTime)) return;
    tavroAnalytics->ShowTutorial(firstTime);
    HintLater(ShowHints());
}

Routine ScreenExerciseSentenceMedium::ShowHints() {
    constexpr float untilSeen = 0.8f;
    co_await Seconds(untilSeen);
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    tutorialController->ShowTooltipTopBubble(
        {.text = localizationContext->GetString("Fill in the blank by selecting the correct alternative."),
         .target = panel->node,
         .worldAnchorPoint = panel->Sentence().FirstGap()});

    // The wait already spent is taken off, so the second hint keeps its time from the start. With
    // a WaitUntilTapTip of 3 s, 2.2 s would be left.
    co_await Seconds(FlowTutorialController::WaitUntilTapTip - untilSeen);
    tutorialController->HideTooltips();
    co_await Seconds(0.3f);
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    // The board is asked only now, so the hint points at a right word among the options it shows
    // at this moment.
    ShowTryThis(board->Words().At(*board->Words().FirstRight()).node);
}

// ---- The mode

static const char* FaultInSentenceMedium(const Model::IModeSessionItem& item) {
    auto question = item.As<Model::SessionItemSentenceMedium>();
    if (const char* fault = FaultInSentence(question->placeholder, question->answer)) return fault;
    // Each gap needs its step: two steps for three gaps are refused.
    if (question->steps.size() < HoleText::FromBraces(*question->placeholder).Count())
        return "a gap without a step";
    for (auto& step : question->steps) {
        // Null options have to be caught before OptionsOf, which dereferences them.
        if (!step || !std::ranges::all_of(step->options, [](auto& option) { return bool(option); }))
            return "an empty step";
        if (const char* fault = Faults::InQuestion(OptionsOf(*step))) return fault;
    }
    return nullptr;
}

ExerciseMode SentenceMediumMode() {
    return {.type = Model::ExerciseModeType::SentenceMedium,
            .makeScreen = MakeScreen<ScreenExerciseSentenceMedium>,
            .faultIn = FaultInSentenceMedium,
            .intro = IntroScreenDataEntry{
                TutorialType::IntroMediumSentence, "lesson-train", Tr("Complete the sentence"),
                Tr("Choose the word that fits each gap. If one doesn't, try another.")}};
}

} // namespace Tavro::UI
