/*
 * Shows a graded text with its score, its mistakes and advice, behind a skeleton until the grade
 * is there. SetData resets the view and passes callbacks and language to its children; SetResults
 * then fills them and uncovers the page. ShowScore plays the score once it has arrived, the view
 * has moved in, the skeleton has gone and AllowPlayScoreAnimation was called, in whatever order
 * the last three happen.
 */
#include "exercises/writing/NlpWritingResultsView.h"

#include "engine/layout/ScrollArea.h"
#include "engine/text/Label.h"
#include "exercises/clickable/NlpWritingCorrectionTooltip.h"
#include "exercises/writing/NlpWritingFeedback.h"
#include "exercises/writing/NlpWritingHighlightedUserInput.h"
#include "exercises/writing/NlpWritingScoreBar.h"
#include "lesson/screens/ScreenSkeleton.h"
#include "ui/controls/ButtonText.h"
#include "ui/widgets/Listeners.h"
#include "ui/widgets/SoftScroll.h"
#include "ui/widgets/SwipeIndicator.h"

namespace Tavro::UI {
namespace {

constexpr Vec2 swipeStart{0, -60};
constexpr Vec2 swipeEnd{0, 60};

// Each bound belongs to the better title: 0.5 is already "Nice job!" and only a full 1 is
// "Perfect!".
const char* TitleFor(double score) {
    if (score < 0.5) return Tr("Good effort!");
    if (score < 0.7f) return Tr("Nice job!");
    if (score < 1) return Tr("Great job!");
    return Tr("Perfect!");
}

} // namespace

void NlpWritingResultsView::Look(Build b) {
    scroll =
        b.At(0, 96, 375, 576, Hold::TopBottom)
            .Add<SoftScroll>(SoftScroll::Style{
                .column = {.padding = {Space::cardMargin, 16, Space::cardMargin, 44}, .gap = Space::blocks}});
    // The hint has done its work once the page is dragged. swipe is created further down, but the
    // lambda reads it only when called.
    scroll->Area().node.Add<DragListener>().SetData({.onBegin = [this] { swipe->FadeOut(); }});

    Build page = scroll->Column();
    Build head = page.Sized(Space::cardWidth, 126).Box();
    titleFeedback = head.At(0, 0, 335, 35).Text(Type::title);
    scoreCategoryText = head.At(0, 38, 335, 20).Text(Type::small.In(Colours::slate));
    scoreBar = head.At(0, 70, 335, 40).Add<NlpWritingScoreBar>();
    highlightedUserInput = page.Column({.plate = Plate::textPanel, .padding = Edges::Sides(20, 24)})
                               .Add<NlpWritingHighlightedUserInput>();
    writingFeedback = page.Add<NlpWritingFeedback>();
    correctionTooltip = page.Add<NlpWritingCorrectionTooltip>();

    continueButton = b.At(32, 700, 311, 52, Hold::Bottom).Add<ButtonText>();
    swipe = b.At(87.5f, 460, 200, 200, Hold::Bottom).Box().Add<SwipeIndicator>();
    skeleton = b.Add<ScreenSkeleton>();
    skeleton->SetData(ScreenSkeleton::Style::GradedText);
}

void NlpWritingResultsView::SetData(Data next) {
    data = std::move(next);
    // Drops a score that never got to play, so the former text's number can't turn up with this
    // one.
    score.reset();
    isInView = isUncovered = isAllowed = false;
    bool useEnglish = data.shouldUseEnglishAndShowDetailedFeedback;

    skeleton->Show();
    scroll->ShowBeginning();
    swipe->Hide();
    scoreBar->SetScoreAndFill(0);
    scoreCategoryText->SetText(
        localizationContext->GetString("Grammar, spelling, and readability", useEnglish));
    correctionTooltip->SetData(scroll->Area().Viewport());
    highlightedUserInput->SetData({.tooltip = correctionTooltip,
                                   .onHighlightedWordPressed = data.onHighlightedWordSelected,
                                   .onAttemptedWallOfTextInteraction = data.onAttemptedWallOfTextInteraction,
                                   .shouldUseEnglish = useEnglish});
    writingFeedback->SetData(useEnglish);
    continueButton->SetData(
        {.text = localizationContext->GetString(data.isSlt ? Tr("See my level") : Tr("Continue")),
         .onPointerClicked = data.onContinue});
    continueButton->SetInteractable(false);
}

void NlpWritingResultsView::SetResults(const Model::Ref<Model::NlpWritingResponse>& response) {
    const Model::GrammarAndSpellingResponse& grade = *response->grammarAndSpelling;
    score = float(grade.score);
    // This and the calls below use the language and tooltip from SetData, so that has to run
    // before SetResults.
    titleFeedback->SetText(
        localizationContext->GetString(TitleFor(grade.score), data.shouldUseEnglishAndShowDetailedFeedback));
    highlightedUserInput->SetTextWithCorrections(grade);
    writingFeedback->CreateFeedbackList(grade);
    continueButton->SetInteractable(true);
    // The score waits for this callback, so it doesn't count up unseen beneath the skeleton.
    skeleton->Hide([this] {
        isUncovered = true;
        ShowScore();
    });
    node.RebuildLayout(); // only now it is known how long the text is
    // Reads the new layout, so it has to follow the rebuild; a text that fits whole gets no hint.
    if (!scroll->ShowsEnd().Get()) swipe->ShowLooping(swipeStart, swipeEnd);
}

// ---- The score

void NlpWritingResultsView::AllowPlayScoreAnimation() {
    isAllowed = true;
    ShowScore();
}

void NlpWritingResultsView::OnMovedInView() {
    isInView = true;
    ShowScore();
}

void NlpWritingResultsView::ShowScore() {
    // Each caller sets its own condition first, so whichever comes last gets past this line.
    if (!score || !isInView || !isUncovered || !isAllowed) return;
    scoreBar->SetAndAnimateScore(*score);
    // Emptied so that it counts up once per SetResults, though OnMovedInView may come again.
    score.reset();
}

} // namespace Tavro::UI
