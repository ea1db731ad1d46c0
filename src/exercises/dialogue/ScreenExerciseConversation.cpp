/*
 * Runs a conversation line by line and stops at each of the learner's lines that has gaps the
 * offered words can fill. Talk is the thread through it all: it adds a line, has it said or waits
 * for words, and moves lineIndex on. Taps on the board fill the word order, and the last gap leads
 * straight to Check. A right answer sets lineIsRight, which lets Talk go on, while a wrong one
 * offers a retry and leaves Talk waiting. After the last line the learner can replay the dialogue
 * or continue.
 */
#include "exercises/dialogue/ScreenExerciseConversation.h"

#include "core/preferences/TutorialTracker.h"
#include "exercises/Faults.h"
#include "exercises/dialogue/Turns.h"
#include "ui/controls/IconButtons.h"

#include <algorithm>

namespace Tavro::UI {

using Model::ListeningTrigger;
using Model::ListeningType;
using Model::SessionItemResultCode;
using Step = Model::SessionItemConversationStep;

static constexpr float scrollSeconds = 0.1f;

// One place for each gap between braces in the step's text, to be filled from the step's options.
static WordOrder WordsFor(const Step& step) {
    return WordOrder(step.options, HoleText::FromBraces(step.placeholder.OrEmpty()).Count());
}

static bool HasGaps(const Step& step) {
    return HoleText::FromBraces(step.placeholder.OrEmpty()).Count() > 0;
}

/// What nobody could answer would end the talk: it is only said.
static bool AsksForWords(const Model::Ref<Step>& step) {
    return step->isUser && HasGaps(*step) && WordsFor(*step).CanBeCompleted();
}

void ScreenExerciseConversation::Look(Build b) {
    Build aboveWords = b.At(0, 102, 375, 624, Hold::TopCentre).Box().Box();
    dialogue = aboveWords.Inset({.bottom = -8}).Add<DialogueView>(); // its own margin comes closer
    board = b.At(20, 567.5f, 335, 158.5f, Hold::Centre).Add<WordBoard>(aboveWords);
    Build buttons = board->Buttons();
    hintButton = buttons.Named("Hint").Add<IconButtonBasicSmallHint>();
    listenButton = buttons.Named("ListenButton").Add<IconButtonBasicSmallListen>();
    undoButton = buttons.Named("Undo").Add<IconButtonBasicSmallUndo>();
    replayButton = buttons.Named("Replay").Add<IconButtonBase>(IconButtonStyle{.icon = Icons::replay});
    mainButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenExerciseConversation::OnQuestion() {
    // Back to the first line before anything below asks for the current one, as OfferListening
    // does.
    lineIndex = 0;
    voices.clear();
    for (auto& step : question->steps)
        voices.push_back(sessionItemAudioController->Preload(step->answerAudio));
    dialogue->Begin(question->profileImage);
    dialogue->onLineTapped = [this](size_t) { LogListened(ListeningTrigger::SecondaryButton); };

    hintButton->SetData({.onPointerClicked = [this] { tip.ShowBy(*hintButton); }});
    hintButton->SetInteractable(true);
    tip.SetTip(data.popupParent, question->tip, [this] { tip.CloseBy(run, *hintButton); });
    hintButton->node.SetActive(tip.HasTip());
    listenButton->SetData({.onPointerClicked = [this] { Listen(); }});
    OfferListening();
    // Follows any sound, whichever control started it: the button is off as long as something
    // plays.
    sessionItemAudioController->IsAnyAudioPlaying().Subscribe(
        run.life, [this](bool playing) { listenButton->SetInteractable(!playing); });
    undoButton->SetData({.onPointerClicked = [this] { Undo(); }});
    undoButton->node.SetActive(false);
    dialogue->ReplayBy(*replayButton, run, [this] {
        Log(studyItemEvents.EventListened(ListeningType::ListenedAll, ListeningTrigger::PrimaryButton,
                                          false));
    });
    replayButton->node.SetActive(false);
    mainButton->node.SetActive(false);

    // The board gets the words of the first line that will ask, hidden at once, so their places
    // are there while the lines before it are said. If no line asks, the board stays empty.
    auto first = std::ranges::find_if(question->steps, AsksForWords);
    SetWords(first == question->steps.end() ? Options() : (*first)->options);
    BlankWords();
    DisableExerciseInput(); // until there is something to answer
}

// ---- The dialogue

void ScreenExerciseConversation::OnAnimatingIn() {
    ScreenExercise::OnAnimatingIn();
    tip.ForceHide();
}

void ScreenExerciseConversation::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    // The talk starts when the screen has come in, and the item's run keeps the routine.
    run.Keep(Talk());
}

// Goes through the lines once. lineIndex is a member because the handlers for taps, undo and
// listening read it to find the line that is being asked. For a partner's line, an own line with
// gaps and another partner's line, it says the first, waits at the second until it is right and
// then has it heard, says the third and shows the result.
Routine ScreenExerciseConversation::Talk() {
    co_await Seconds(DialogueView::beforeLine);
    for (; lineIndex < question->steps.size(); ++lineIndex) {
        bool asks = AsksForWords(question->steps[lineIndex]);
        AddLine(asks);
        if (!asks) {
            co_await dialogue->Say(run, lineIndex);
            continue;
        }
        // The words appear while the line is still on its way, but input has been off since
        // OnQuestion or the last Check. AwaitWords turns it on when the line lies in its place.
        OfferWords();
        co_await Seconds(DialogueView::beforeLine);
        co_await dialogue->SwingIn(Line().node, Step().isUser);
        co_await Seconds(DialogueView::afterLine);
        AwaitWords();
        // A wrong answer doesn't end this wait. The same line stays current through as many tries
        // as it takes.
        co_await First<bool>(lineIsRight, [](bool right) { return right; });
        co_await dialogue->Hear(run, lineIndex);
        co_await Seconds(DialogueView::afterLine);
    }
    // lineIndex is now one past the last line, so ShowResult has to do without Step and Line.
    ShowResult();
}

void ScreenExerciseConversation::AddLine(bool asks) {
    // A line with gaps that doesn't ask, be it the partner's or one its options can't fill, is
    // said in full.
    if (!asks && HasGaps(Step())) log.Warning("No words for the gaps of line {line}", lineIndex);
    // The placeholder is read without a check for it because asks is true only when gaps were
    // found in it.
    dialogue->AddLine({.targetText = asks ? *Step().placeholder : "",
                       .translatedText = Step().answer->translation.OrEmpty(),
                       .correctText = *Step().answer->target,
                       .isUser = Step().isUser,
                       .audio = voices[lineIndex]});
}

void ScreenExerciseConversation::OfferWords() {
    // Has to be cleared before Talk waits again: the true from the line before could end the new
    // wait at once.
    lineIsRight.Set(false);
    order = WordsFor(Step());
    SetWords(Step().options);
    OfferListening();
}

void ScreenExerciseConversation::AwaitWords() {
    EnableExerciseInput();
    // The start time that Check passes on with the answer. OnWrong sets it anew, so each try is
    // timed from its own beginning.
    eventStartTime = exerciseDuration.Now();
    if (tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::ConversationFirstTimeTutorial))
        HintLater(ShowWordHint());
}

// ---- Words

void ScreenExerciseConversation::SetWords(const Options& options) {
    board->SetWords(options, [this](size_t index) { SelectedButton(index); });
}

void ScreenExerciseConversation::BlankWords() {
    for (size_t i = 0; i < board->Words().Count(); ++i)
        board->Words().At(i).SetHidden(true);
}

// With two gaps, the first tap shows its word and brings up the undo button. The second fills the
// order and goes to Check, without the click sound and with no chance to undo.
void ScreenExerciseConversation::SelectedButton(size_t index) {
    ResetTooltips();
    order.Place(index);
    board->Words().At(index).SetHidden(true);
    if (order.IsFull()) return Check();
    ShowWords();
    undoButton->node.SetActive(true);
    audioEffectController->PlayClickExercise(true);
}

void ScreenExerciseConversation::Undo() {
    ResetTooltips();
    Log(studyItemEvents.EventUndo());
    if (board->TakeBack(order, *undoButton)) ShowWords();
}

/// The line may get longer.
void ScreenExerciseConversation::ShowWords() {
    Line().AnswerRevealer().SetAnswer(order.InGaps());
    dialogue->ScrollTo(Line().node, scrollSeconds);
}

void ScreenExerciseConversation::Check() {
    // Off before the answer is judged, so that no further tap changes the order meanwhile.
    DisableExerciseInput();
    undoButton->node.SetActive(false);
    BlankWords();
    Line().AnswerRevealer().CheckAnswers(order.InGaps());
    // Fixes the words that are right, so that a retry takes back just the wrong ones.
    order.LockRightOnes();
    // Reads the verdict of the CheckAnswers call above, which therefore has to come first.
    bool right = Line().AnswerRevealer().Correct();
    LogAnswer(right ? SessionItemResultCode::Correct : SessionItemResultCode::Incorrect, {}, order.Choice(),
              int(lineIndex), eventStartTime);
    Line().SetCorrectness(right ? ConversationBubble::Correct : ConversationBubble::Incorrect);
    dialogue->ScrollTo(Line().node, scrollSeconds);
    right ? OnRight() : OnWrong();
}

// Input stays off here: Talk has the line heard and goes on, and input comes back with the next
// line that asks or with the result.
void ScreenExerciseConversation::OnRight() {
    audioEffectController->PlayCorrect();
    Progress(TurnsDone(question->steps, lineIndex));
    // Comes last because it lets Talk go on, and Talk will raise lineIndex, which the progress
    // above is counted from.
    lineIsRight.Set(true);
}

void ScreenExerciseConversation::OnWrong() {
    audioEffectController->PlayIncorrect();
    eventStartTime = exerciseDuration.Now();
    board->Words().Leave();
    listenButton->node.SetActive(false);
    ShowWayOn(*mainButton, Tr("Try again"), [this] { Redo(); });
    // Check has turned input off, and the button to try again needs it.
    EnableExerciseInput();
    // The second tap of a quick double tap on the last word must not press the button that has
    // just come up.
    IgnoreDoubleTap();
}

void ScreenExerciseConversation::Redo() {
    ResetTooltips();
    IgnoreDoubleTap();
    // One retry lowers the result of the whole item, and a right answer later on doesn't raise it
    // again in this class.
    results->resultCode = SessionItemResultCode::NearCorrect;
    mainButton->node.SetActive(false);
    OfferListening();
    Line().SetCorrectness(ConversationBubble::Neutral);
    // Comes before ShowWords and Return, which both work from the order: the line is drawn with
    // the gaps that are open again, and the board takes back the words that left them.
    order.TakeWrongOnes();
    ShowWords();
    board->Return(order);
}

// ---- The end

void ScreenExerciseConversation::ShowResult() {
    showingResults = true;
    EnableExerciseInput();
    // An empty list clears the board of the last line's words.
    SetWords({});
    listenButton->node.SetActive(false);
    replayButton->node.SetActive(true);
    ShowWayOn(*mainButton, Tr("Continue"), [this] { Finish(); });
}

// ---- Listening

void ScreenExerciseConversation::LogListened(ListeningTrigger trigger) {
    tutorialController->HideTooltips(); // the one at a word still comes
    StartSkipButtonTipRoutine();
    Log(studyItemEvents.EventListened(ListeningType::ListenedModel, trigger, false, int(lineIndex)));
}

// Reads the voice of the current line, so lineIndex has to be in range. In OnQuestion it is 0,
// which holds because FaultInConversation reports an item without steps.
void ScreenExerciseConversation::OfferListening() {
    listenButton->node.SetActive(voices[lineIndex]->HasSound());
}

void ScreenExerciseConversation::Listen() {
    LogListened(ListeningTrigger::PrimaryButton);
    Tag(Model::SessionItemResultTag::Listened);
    dialogue->PlayLine(lineIndex);
    // This asks and marks in one call, so the hint comes up once.
    if (tutorialTracker->ShouldShowTutorialMarkAsShown(TutorialType::ConversationBubbleAudioTutorial))
        run.Keep(ShowBubbleHint()); // takes no other hint's place
}

// ---- Hints

Routine ScreenExerciseConversation::ShowWordHint() {
    co_await Seconds(FlowTutorialController::WaitUntilTapTip);
    auto& options = Step().options;
    // Looks for the option that belongs in the first gap, index 0. Its position among the options
    // is also its position on the board, since SetWords got the same list: if the third option
    // fits, the tip points at word 2.
    auto first = std::ranges::find_if(
        options, [](auto& option) { return std::ranges::find(option->indices, 0) != option->indices.end(); });
    tutorialController->HideTooltips();
    co_await Seconds(0.3f);
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    ShowTryThis(board->Words().At(size_t(first - options.begin())).node);
}

Routine ScreenExerciseConversation::ShowBubbleHint() {
    auto tutorial = TutorialType::ConversationBubbleAudioTutorial;
    co_await Seconds(0.3f);
    tavroAnalytics->ShowTutorial(tutorial);
    Log(studyItemEvents.EventTooltip(Model::TipState::Shown));
    tutorialController->ShowTooltipTopBubble(
        localizationContext->GetString("You can also tap the lines to listen to them."),
        Line().AnswerRevealer().node);
}

// ---- The mode

static const char* FaultInConversation(const Model::IModeSessionItem& item) {
    auto question = item.As<Model::SessionItemConversation>();
    for (auto& step : question->steps) {
        // Has to come before the next test, which reads the step's answer.
        if (!step) return "an empty step";
        if (const char* fault = Faults::InAnswer(step->answer)) return fault;
        if (!std::ranges::all_of(step->options, [](auto& option) { return bool(option); }))
            return "an empty word";
    }
    // An empty list passes the loop untouched and is caught here. No fault is a null pointer.
    return question->steps.empty() ? "no steps" : nullptr;
}

ExerciseMode ConversationMode() {
    return {.type = Model::ExerciseModeType::Conversation,
            .makeScreen = MakeScreen<ScreenExerciseConversation>,
            .faultIn = FaultInConversation,
            .intro = IntroScreenDataEntry{
                TutorialType::IntroConversation, "lesson-coffee", Tr("Join the conversation"),
                Tr("Listen to the other person. When it's your turn, tap the words you are missing.")}};
}

} // namespace Tavro::UI
