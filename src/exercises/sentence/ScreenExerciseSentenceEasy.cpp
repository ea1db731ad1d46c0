/*
 * Lets the learner fill the gaps of a sentence by tapping words, and checks them once the last gap
 * is full. `order` holds the words placed so far, and the panel and the board are brought into
 * line with it after each change. A tap goes through SelectedButton; the last one leads to Check
 * and, after a delay, to ShowVerdict. A wrong sentence goes on to Redo and back to tapping, a
 * right one to the tip, if there is one, or to Finish.
 */
#include "exercises/sentence/ScreenExerciseSentenceEasy.h"

#include "core/preferences/TutorialTracker.h"
#include "ui/controls/IconButtons.h"

#include <algorithm>

namespace Tavro::UI {

using Model::SessionItemResultCode;

void ScreenExerciseSentenceEasy::Look(Build b) {
    panel = b.At(32, 149.5f, 311, 576.5f, Hold::Centre).Box().Inset({.bottom = 222.5f}).Add<SentencePanel>();
    // The board takes the panel's node, so the panel has to be made first.
    board = b.At(20, 567.5f, 335, 158.5f, Hold::Centre).Add<WordBoard>(panel->node);
    listenButton = board->Buttons().Add<ListenButton>(IconButtonStyle{});
    undoButton = board->Buttons().Named("Undo").Add<IconButtonBasicSmallUndo>();
    mainButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenExerciseSentenceEasy::OnQuestion() {
    panel->SetData(question->placeholder.OrEmpty(),
                   question->answer ? question->answer->translation.OrEmpty() : "");
    // The target comes from the placeholder the panel has just been given. Built before SetData,
    // the order would belong to the last question.
    order = WordOrder(question->options, panel->Sentence().Target());

    board->SetWords(question->options, [this](size_t index) { SelectedButton(index); });

    answerAudio = sessionItemAudioController->Preload(question->answerAudio);
    // Listening brings up the skip tip only after a mistake. Once Redo has set NearCorrect and
    // cleared `showingResults`, a tap on the button starts it; while the code is still Correct it
    // doesn't.
    listenButton->SetData({.audio = answerAudio, .onListen = [this] {
                               LogListened();
                               bool afterMistake = results->resultCode != SessionItemResultCode::Correct;
                               if (!showingResults && afterMistake) StartSkipButtonTipRoutine();
                           }});
    listenButton->node.SetActive(true);
    undoButton->SetData({.onPointerClicked = [this] { Undo(); }});
    undoButton->node.SetActive(false);
    mainButton->node.SetActive(false);
    // The first callback closes the tip and ends the exercise. The second only hides it, and the
    // main button can then open it again.
    tip.SetTip(
        data.popupParent, question->tip,
        [this] {
            tip.SlideOut();
            Finish();
        },
        [this] { tip.Hide(); });
}

// ---- Words

void ScreenExerciseSentenceEasy::SelectedButton(size_t index) {
    HideTooltips();
    order.Place(index);
    // The word is hidden and not removed, so the indices of the others go on matching
    // `question->options`.
    board->Words().At(index).SetHidden(true);
    // The last word goes straight to Check, which hands the full sentence to the panel itself.
    // With three gaps, the first two taps reach the lines below and the third doesn't.
    if (order.IsFull()) return Check();
    panel->Sentence().SetAnswer(order.InGaps());
    undoButton->node.SetActive(true);
    audioEffectController->PlayClickExercise(true);
    StartSkipButtonTipRoutine();
}

void ScreenExerciseSentenceEasy::Undo() {
    HideTooltips();
    Log(studyItemEvents.EventUndo());
    // On false the sentence is left as it stands, though the undo has been logged by then.
    if (!board->TakeBack(order, *undoButton)) return;
    panel->Sentence().SetAnswer(order.InGaps());
    StartSkipButtonTipRoutine();
}

// ---- The answer

void ScreenExerciseSentenceEasy::Check() {
    showingResults = true;
    // Input stays off until ShowVerdict, so no tap can change `order` while the check is on show.
    DisableExerciseInput();
    undoButton->node.SetActive(false);
    panel->Sentence().CheckAnswers(order.InGaps());
    // The right words are locked now, so that Redo takes out only the wrong ones.
    order.LockRightOnes();
    // Correct() rests on the CheckAnswers above, here and again in ShowVerdict.
    if (panel->Sentence().Correct())
        Autoplay(*answerAudio);
    else
        StartSkipButtonTipRoutine();
    run.After(animationParams->exerciseSentenceEasyAnswerDelay, [this] { ShowVerdict(); });
}

void ScreenExerciseSentenceEasy::ShowVerdict() {
    bool right = panel->Sentence().Correct();
    board->Words().Leave();
    EnableExerciseInput();
    // The main button is about to appear under the learner's finger; a hasty second tap must not
    // press it.
    IgnoreDoubleTap();
    LogAnswer(right ? SessionItemResultCode::Correct : SessionItemResultCode::Incorrect, {}, order.Choice());
    panel->ShowVerdict(right ? VerdictDisc::Correct : VerdictDisc::Incorrect);
    right ? audioEffectController->PlayCorrect() : audioEffectController->PlayIncorrect();

    // A wrong sentence returns early, so progress is filled only by a right one. Listening is put
    // away until Redo.
    if (!right) {
        listenButton->node.SetActive(false);
        ShowWayOn(*mainButton, Tr("Try again"), [this] { Redo(); });
        return;
    }
    if (tip.HasTip())
        ShowWayOn(*mainButton, Tr("See the tip"), [this] { tip.Show(); });
    else
        ShowWayOn(*mainButton, Tr("Continue"), [this] { Finish(); });
    Progress(1);
}

void ScreenExerciseSentenceEasy::Redo() {
    ResetTooltips();
    IgnoreDoubleTap();
    showingResults = false;
    Log(studyItemEvents.EventRetry());
    results->resultCode = SessionItemResultCode::NearCorrect;
    mainButton->node.SetActive(false);
    listenButton->node.SetActive(true);

    // This comes first, for both calls below that take `order` need what it leaves. If the second
    // of three words was wrong, the first and third stay in their gaps and the second goes back to
    // the board.
    order.TakeWrongOnes();
    panel->Sentence().SetAnswer(order.InGaps());
    panel->ShowVerdict(VerdictDisc::None);
    board->Return(order);
}

// ---- Hints

void ScreenExerciseSentenceEasy::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    auto firstTime = TutorialType::EasySentenceFirstTimeTutorial;
    // Asking also marks the tutorial as shown, so ask only where the hints will follow.
    if (!tutorialTracker->ShouldShowTutorialMarkAsShown(firstTime)) return;
    tavroAnalytics->ShowTutorial(firstTime);
    HintLater(ShowHints());
}

Routine ScreenExerciseSentenceEasy::ShowHints() {
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    tutorialController->ShowTooltipTop(
        {.text = localizationContext->GetString("Tap to arrange the words"), .target = board->Words().node});
    co_await Seconds(FlowTutorialController::WaitUntilTapTip);

    auto& options = question->options;
    // `indices` names the gaps an option fits, and the hint wants a word for gap 0. With options
    // of {2}, {0} and {1} the second is found, and the hint points at button 1.
    auto first = std::ranges::find_if(
        options, [](auto& option) { return std::ranges::find(option->indices, 0) != option->indices.end(); });
    tutorialController->HideTooltips();
    co_await Seconds(0.3f);
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    ShowTryThis(board->Words().At(size_t(first - options.begin())).node);
}

// ---- The mode

static const char* FaultInSentenceEasy(const Model::IModeSessionItem& item) {
    auto question = item.As<Model::SessionItemSentenceEasy>();
    // The sentence is checked first: once it has passed, the placeholder is known to have text and
    // can be dereferenced to count its gaps.
    if (const char* fault = FaultInSentence(question->placeholder, question->answer)) return fault;
    return FaultInWords(question->options, HoleText::FromBraces(*question->placeholder).Count());
}

ExerciseMode SentenceEasyMode() {
    return {.type = Model::ExerciseModeType::SentenceEasy,
            .makeScreen = MakeScreen<ScreenExerciseSentenceEasy>,
            .faultIn = FaultInSentenceEasy,
            .intro =
                IntroScreenDataEntry{TutorialType::IntroEasySentence, "lesson-book", Tr("Build the sentence"),
                                     Tr("Tap the words in the right order, and each one takes its place.")}};
}

} // namespace Tavro::UI
