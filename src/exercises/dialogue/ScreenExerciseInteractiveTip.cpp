/*
 * Lets the learner fill the gaps of a whole text from one set of words and then plays the text.
 * The lines are made first, since their gaps, counted on from line to line, give the size of the
 * word order. Taps change the order, ShowWords copies it into answers, and the lines draw from
 * that copy. The last gap leads to Check and, after a short pause, to ShowVerdict, which ends in
 * the replay of the text, in a retry or in the right words. showingResults tells the sound methods
 * which of these phases they are in.
 */
#include "exercises/dialogue/ScreenExerciseInteractiveTip.h"

#include "core/preferences/TutorialTracker.h"
#include "core/text/TextUtilities.h"
#include "engine/text/Label.h"
#include "engine/text/Markup.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconButtons.h"

namespace Tavro::UI {

using Model::ListeningTrigger;
using Model::SessionItemResultCode;

namespace {

// In seconds.
constexpr float untilVerdict = 0.3f;
// How long the learner sees which words were wrong before the right ones replace them.
constexpr float untilGivenAway = 2;
constexpr float betweenLines = 0.4f;

constexpr float fewWrong = 0.3f; // of all words

} // namespace

void ScreenExerciseInteractiveTip::Look(Build b) {
    // From the drawn place of the text down to the edge: the board says where it ends.
    Build place = b.At(0, 112, 375, 700, Hold::TopBottom).Box();
    page = place.Inset({}).Add<SoftScroll>(SoftScroll::Style{.column = {.padding = {20, 0, 20, 14}}});
    Build text = page->Column().Column({.plate = Plate::textPanel, .padding = {20, 24, 20, 8}});
    title = text.Column({.padding = {0, 0, 0, 8}}).Text(Type{13, 16, 600}.In(Colours::blue));
    textOfLines = text.Column();

    board = b.At(20, 567.5f, 335, 158.5f, Hold::Centre).Add<WordBoard>(page->node);
    Build buttons = board->Buttons();
    hintButton = buttons.Named("Hint").Add<IconButtonBasicSmallHint>();
    listenButton = buttons.Named("ListenButton").Add<IconButtonBasicSmallListen>();
    replayButton = buttons.Named("Replay").Add<IconButtonBasicSmallListen>();
    undoButton = buttons.Named("Undo").Add<IconButtonBasicSmallUndo>();
    mainButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
}

void ScreenExerciseInteractiveTip::OnQuestion() {
    skipped = false;
    wrongOnes = 0;
    std::string titleText = question->title.OrEmpty();
    TextUtilities::ReplaceAll(titleText, "<", Engine::EscapeMarkup("<")); // bracket tags keep their meaning
    title->SetText(TipTitleMarkup(titleText));
    CreateLines();
    // The last line's end is the number of gaps in the text. There has to be a line for this, and
    // FaultInInteractiveTip reports a text without one.
    order = WordOrder(question->options, lines.back()->EndOfGaps());
    answers = order.InGaps();

    board->SetWords(question->options, [this](size_t index) { SelectedButton(index); });
    // An order that is full before the first tap has no gaps, so there are no words to offer.
    board->Words().node.SetActive(!order.IsFull());
    tip.SetTip(data.popupParent, question->tip, [this] { tip.CloseBy(run, *hintButton); });
    hintButton->SetData({.onPointerClicked = [this] { ShowTip(); }});
    hintButton->SetInteractable(true);
    hintButton->node.SetActive(tip.HasTip());
    listenButton->SetData(
        {.onPointerClicked = [this] { Hear(ActiveLine(), ListeningTrigger::PrimaryButton); }});
    listenButton->node.SetActive(!order.IsFull() && !data.useSltV4Variant);
    sessionItemAudioController->IsAnyAudioPlaying().Subscribe(run.life, [this](bool) { AllowListening(); });
    undoButton->SetData({.onPointerClicked = [this] { Undo(); }});
    undoButton->node.SetActive(false);
    replayButton->SetData({.onPointerClicked = [this] { HearAll(ListeningTrigger::PrimaryButton); }});
    replayButton->node.SetActive(false);
    mainButton->node.SetActive(false);
    ScrollToValueVertical(page->Area(), 1, -1);
}

// Each line starts counting where the one before it ends, so that one has to have its data
// already. Lines with 2, 0 and 3 gaps begin at 0, 2 and 2, and the text has 5.
void ScreenExerciseInteractiveTip::CreateLines() {
    textOfLines->DestroyChildren();
    lines.clear();
    for (auto& step : question->steps) {
        size_t index = lines.size();
        auto& line = Build(*textOfLines).Add<InteractiveTipStep>();
        line.SetData({.step = step,
                      .firstGap = lines.empty() ? 0 : lines.back()->EndOfGaps(),
                      .isFirst = index == 0,
                      .isLast = index + 1 == question->steps.size(),
                      .showsTranslation = !data.useSltV4Variant,
                      .audio = sessionItemAudioController->Preload(step->answerAudio),
                      .onTapped = [this, index] {
                          // In this variant a tap on a line is silent, just as the listen button
                          // is hidden and the translation left out.
                          if (!data.useSltV4Variant) Hear(index, ListeningTrigger::SecondaryButton);
                      }});
        lines.emplace_back(line);
    }
}

void ScreenExerciseInteractiveTip::OnAnimatingIn() {
    ScreenExercise::OnAnimatingIn();
    ShowWords();
}

void ScreenExerciseInteractiveTip::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    ShowTipUnasked();
    // Without gaps Check is never reached, so its part is done here: results are showing, the
    // progress is full and the end comes at once.
    if (!order.IsFull()) return; // a text without gaps is only heard
    showingResults = true;
    Progress(1);
    ShowEnd();
}

// ---- Words

void ScreenExerciseInteractiveTip::SelectedButton(size_t index) {
    HideTooltips();
    // The learner has moved on, so a line still being heard is cut off.
    Silence();
    order.Place(index);
    board->Words().At(index).SetHidden(true);
    // Before Check, so that the last word is seen in its gap during the pause until the verdict.
    ShowWords();
    if (order.IsFull()) return Check();
    ScrollTo(ActiveLine());
    undoButton->node.SetActive(true);
    audioEffectController->PlayClickExercise(true);
    StartSkipButtonTipRoutine();
}

void ScreenExerciseInteractiveTip::Undo() {
    HideTooltips();
    Log(studyItemEvents.EventUndo());
    // ActiveLine below needs an open gap, so nothing is drawn or scrolled unless TakeBack returns
    // true.
    if (!board->TakeBack(order, *undoButton)) return;
    ShowWords();
    ScrollTo(ActiveLine());
    StartSkipButtonTipRoutine();
}

void ScreenExerciseInteractiveTip::ShowWords() {
    answers = order.InGaps();
    // Each line gets the whole list and the same open gap. The line that has this gap marks it and
    // the others find it isn't theirs.
    for (auto& line : lines)
        line->ShowWords(answers, order.FirstOpen());
}

/// The one with the gap that takes the next word.
size_t ScreenExerciseInteractiveTip::ActiveLine() const {
    // A full order has no open gap and value() would throw, which is why SelectedButton leaves for
    // Check before it scrolls here. A line without gaps is passed over, since HasGap is false for
    // it whatever the number.
    size_t gap = order.FirstOpen().value();
    auto active = std::ranges::find_if(lines, [gap](auto& line) { return line->HasGap(gap); });
    return size_t(active - lines.begin());
}

void ScreenExerciseInteractiveTip::ScrollTo(size_t line) const {
    constexpr float scrollSeconds = 0.1f;
    ScrollToBottom(page->Area(), lines[line]->node, scrollSeconds);
}

// ---- The answer

void ScreenExerciseInteractiveTip::Check() {
    // Set before the pause: a sound that ends meanwhile calls AllowListening, which would
    // otherwise switch the listen button on.
    showingResults = true;
    DisableExerciseInput();
    StopSkipButtonTipRoutine();
    undoButton->node.SetActive(false);
    order.LockRightOnes();
    // Kept as a number because Redo takes the wrong words out of the order, while ShowVerdict and
    // CalculateScore still need the count.
    wrongOnes = order.CountWrongOnes();
    if (wrongOnes == 0)
        Progress(1);
    else
        results->resultCode = SessionItemResultCode::NearCorrect;
    run.After(untilVerdict, [this] { ShowVerdict(); });
}

void ScreenExerciseInteractiveTip::ShowVerdict() {
    bool right = wrongOnes == 0;
    // Off since Check, and needed again for the button that leads on.
    EnableExerciseInput();
    IgnoreDoubleTap();
    board->Words().Leave();
    AllowListening();
    MarkWords();
    // Back to the top, since the last gap may have left the text scrolled down and the verdicts
    // begin at the first line.
    ScrollTo(0);
    if (right) {
        audioEffectController->PlayCorrect();
        ShowEnd();
    } else {
        audioEffectController->PlayIncorrect();
        data.useSltV4Variant ? GiveAnswersAway() : OfferRedo();
    }
    LogAnswer(right ? SessionItemResultCode::Correct : SessionItemResultCode::Incorrect, {}, order.Choice());
}

void ScreenExerciseInteractiveTip::MarkWords() {
    for (auto& line : lines)
        line->ShowVerdict(answers);
}

/// In the starting-level test there is no second try.
void ScreenExerciseInteractiveTip::GiveAnswersAway() {
    DisableSkip();
    HideTooltips();
    run.After(untilGivenAway, [this] {
        // Replaces what the lines show, while order and wrongOnes keep what the learner did. The
        // errors therefore still count in CalculateScore.
        answers = order.RightOnes();
        ShowEnd();
    });
}

void ScreenExerciseInteractiveTip::OfferRedo() {
    ShowWayOn(*mainButton, Tr("Try again"), [this] { Redo(); });
    StartSkipButtonTipRoutine();
}

void ScreenExerciseInteractiveTip::Redo() {
    // Has to be false before AllowListening below, which keeps the button off as long as results
    // are showing.
    showingResults = false;
    ResetTooltips();
    IgnoreDoubleTap();
    Log(studyItemEvents.EventRetry());
    // Opens at least one gap again, since a retry is offered when something was wrong. ActiveLine
    // at the end relies on that.
    order.TakeWrongOnes();
    board->Return(order);
    mainButton->node.SetActive(false);
    AllowListening();
    ShowWords();
    ScrollTo(ActiveLine());
}

/// All is right: the text is heard, and the learner goes on when they like.
void ScreenExerciseInteractiveTip::ShowEnd() {
    DisableSkip();
    HideTooltips();
    listenButton->node.SetActive(false);
    replayButton->node.SetActive(true);
    ShowWayOn(*mainButton, Tr("Continue"), [this] { Finish(); });
    // Comes last, as it starts the sound and switches the hint button off until the replay ends.
    HearAll(ListeningTrigger::Autoplay);
}

void ScreenExerciseInteractiveTip::Skip() {
    // Set before the base class goes on, so that a score asked for from there is already 0.
    skipped = true;
    tip.Hide();
    ScreenExercise::Skip();
}

// The score is all or nothing. wrongOnes comes from the latest Check, so a right second try counts
// as no errors.
float ScreenExerciseInteractiveTip::CalculateScore() const {
    static constexpr Logger log("ScreenExerciseInteractiveTip");
    if (skipped) {
        log.Information("Interactive tip score 0 because of skipping");
        return 0;
    }
    // A text without gaps would divide by zero and counts as having nothing wrong.
    float wrong = answers.empty() ? 0 : float(wrongOnes) / float(answers.size());
    log.Information("Interactive tip incorrect percentage: {wrong}", wrong);
    // Exactly the limit still passes: 3 wrong of 10 is 0.3 and scores 1, while 4 of 10 scores 0.
    float score = wrong > fewWrong ? 0 : 1;
    log.Information("Interactive tip score {score}", score);
    return score;
}

// ---- Sound

void ScreenExerciseInteractiveTip::Hear(size_t line, ListeningTrigger trigger) {
    Log(studyItemEvents.EventListened(Model::ListeningType::ListenedModel, trigger, showingResults,
                                      int(line)));
    Tag(Model::SessionItemResultTag::Listened);
    HideTooltips();
    Silence();
    // HearAll switches the hint button off for its replay. If Silence has just cut that replay
    // short, the button has to come back here.
    hintButton->SetInteractable(true);
    lines[line]->Audio()->Play();
    // A replay that was cut off leaves its look on the lines, and the verdicts take its place.
    // Before the answer there is no verdict to show.
    if (showingResults)
        MarkWords();
    else
        StartSkipButtonTipRoutine();
}

void ScreenExerciseInteractiveTip::Silence() {
    replay.Stop(); // first: it would go on with the next line
    sessionItemAudioController->StopAudio();
}

/// While an answer is wrong, the text isn't heard from this button.
void ScreenExerciseInteractiveTip::AllowListening() {
    listenButton->SetInteractable(!showingResults && !sessionItemAudioController->IsPlaying());
}

// Plays the lines in their order. As each one starts, the text marks it as heard and scrolls to
// it, and after the last the view returns to the top.
void ScreenExerciseInteractiveTip::HearAll(ListeningTrigger trigger) {
    Log(studyItemEvents.EventListened(Model::ListeningType::ListenedAll, trigger, showingResults));
    // Ends a replay or a single line that is still running, so that two voices don't overlap.
    Silence();
    hintButton->SetInteractable(false);
    std::vector<LineReplay::Line> spoken;
    for (size_t i = 0; i < lines.size(); ++i)
        spoken.push_back({lines[i]->Audio(), [this, i] {
                              ShowHeard(i);
                              ScrollTo(i);
                          }});
    auto end = [this] {
        hintButton->SetInteractable(true);
        // In the variant the given answers stay, with no line marked as heard. Otherwise the lines
        // go back to their verdicts.
        data.useSltV4Variant ? ShowHeard(std::nullopt) : MarkWords();
        ScrollTo(0);
    };
    replay.Play(run, std::move(spoken), betweenLines, end, LineReplay::Unheard::End);
}

void ScreenExerciseInteractiveTip::ShowHeard(std::optional<size_t> current) {
    // An empty current equals no index, so then no line is shown as being heard.
    for (size_t i = 0; i < lines.size(); ++i)
        lines[i]->ShowReplay(answers, i == current);
}

// ---- The tip

void ScreenExerciseInteractiveTip::ShowTipUnasked() {
    // Comes first because the question below also marks the tip as shown: an item without a tip
    // must not use up the first time.
    if (!tip.HasTip()) return;
    auto firstTime = TutorialType::InteractiveTipFirstTimeTip;
    // The tracker is asked before IsForced, so a forced tip counts as shown too.
    if (!tutorialTracker->ShouldShowTutorialMarkAsShown(firstTime) && !tip.IsForced()) return;
    tavroAnalytics->ShowTutorial(firstTime);
    tip.Show();
}

void ScreenExerciseInteractiveTip::ShowTip() {
    Log(studyItemEvents.EventLanguageTip(false));
    Tag(Model::SessionItemResultTag::CheckedTip);
    tip.ShowBy(*hintButton);
}

// ---- The mode

static const char* FaultInInteractiveTip(const Model::IModeSessionItem& item) {
    auto question = item.As<Model::SessionItemInteractiveTip>();
    if (question->steps.empty()) return "no steps";
    // Counted over all lines, because one set of words serves the whole text. Two lines with 2 and
    // 3 gaps need words for 5.
    size_t gaps = 0;
    for (auto& step : question->steps) {
        // A missing step is tested before its text is read, and past this line the placeholder is
        // known to be there.
        if (!step || step->placeholder.OrEmpty().empty()) return "a line without its text";
        gaps += HoleText::FromBraces(*step->placeholder).Count();
    }
    return FaultInWords(question->options, gaps);
}

ExerciseMode InteractiveTipMode() {
    return {.type = Model::ExerciseModeType::InteractiveTip,
            .makeScreen = MakeScreen<ScreenExerciseInteractiveTip>,
            .faultIn = FaultInInteractiveTip};
}

} // namespace Tavro::UI
