#include "exercises/comprehension/ScreenExerciseReadingComprehension.h"

#include "core/preferences/TutorialTracker.h"
#include "exercises/Faults.h"

namespace Tavro::UI {

using Model::TranscriptTrigger;
using Model::VisibilityState;

static constexpr float untilHint = 7;
static constexpr float mistakeToHint = 0.2f;

void ScreenExerciseReadingComprehension::Look(Build b) {
    introduction = AddPanel<ReadingComprehensionIntroView>(b);
    AddQuestionViews<ReadingComprehensionQuestionView>(b);
    readView = AddPanel<ReadingComprehensionReadingView>(b);
}

void ScreenExerciseReadingComprehension::OnQuestion() {
    hasRevisitedText = false;
    hasShownMistakeHint = false;
    tip.ForceHide();
    introduction->SetData({question, [this] { LeaveIntroduction(); }});
    readView->SetData({.text = question->text,
                       .onContinueFromReadingView = [this] { LeaveIntroduction(); },
                       .onReadingViewClosed =
                           [this] {
                               LogText(VisibilityState::Dismissed);
                               BackToQuestion();
                           }});
    Begin(*introduction, question->steps);
}

void ScreenExerciseReadingComprehension::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    run.Keep(AwaitPicture(introduction->Picture(), TavroAnalytics::EventImageLoadingFailedReadingComp));
}

// ---- The text

void ScreenExerciseReadingComprehension::LeaveIntroduction() {
    if (IsShown(*introduction)) return OpenText(ReadType::InitialRead);
    LogText(VisibilityState::Dismissed);
    BeginQuestions();
}

void ScreenExerciseReadingComprehension::OpenText(ReadType type) {
    readViewOpenTrigger =
        type == ReadType::InitialRead ? TranscriptTrigger::PrimaryButton : TranscriptTrigger::SecondaryButton;
    LogText(VisibilityState::Shown);
    readView->SetReadType(type);
    SlideTo(*readView);
}

void ScreenExerciseReadingComprehension::LogText(VisibilityState state) {
    Log(studyItemEvents.EventTranscriptView(state, readViewOpenTrigger));
}

// ---- The questions

void ScreenExerciseReadingComprehension::OnStep() {
    if (IsShown(*readView)) LogText(VisibilityState::Dismissed); // skipped while the learner read again
    hasRevisitedTextDuringStep = false;
    Question().SetData({.pictureUrl = introduction->Picture().Url(),
                        .onTextViewSelected =
                            [this] {
                                hasRevisitedText = hasRevisitedTextDuringStep = true;
                                OpenText(ReadType::ReRead);
                            },
                        .onContinue = [this] { GoOn(); }});
}

void ScreenExerciseReadingComprehension::OnQuestionShown() {
    if (hasRevisitedText) return;
    if (tutorialTracker->ShouldShowTutorial(TutorialType::ReadingComprehensionFirstTimeQuestionTutorial))
        HintLater(HelpWhoHesitates());
}

Routine ScreenExerciseReadingComprehension::HelpWhoHesitates() {
    co_await Seconds(untilHint);
    PointAtText(localizationContext->GetString("Tap here to return to the text"));
    tutorialTracker->ShouldShowTutorialMarkAsShown(
        TutorialType::ReadingComprehensionFirstTimeQuestionTutorial);
}

void ScreenExerciseReadingComprehension::OnMistake() {
    if (hasRevisitedTextDuringStep || std::exchange(hasShownMistakeHint, true)) return;
    HintLater(HelpAfterMistake());
}

Routine ScreenExerciseReadingComprehension::HelpAfterMistake() {
    co_await Seconds(mistakeToHint);
    PointAtText(localizationContext->GetString("Revisit the text and try again"));
}

void ScreenExerciseReadingComprehension::PointAtText(const std::string& advice) {
    tutorialController->ShowTooltipTop({.text = advice,
                                        .target = Question().OpenTextViewButton(),
                                        .offset = {0, -5},
                                        .showPrimaryClickIndicator = true});
}

bool ScreenExerciseReadingComprehension::ExplainMistake() {
    auto gotIt = [this] {
        tip.Hide();
        GoOn();
    };
    auto justClosed = [this] {
        tip.Hide();
        Question().ShowContinueButton();
        IgnoreDoubleTap();
    };
    tip.SetTip(data.popupParent, question->steps[StepIndex()]->tip, run.Guard(gotIt), run.Guard(justClosed));
    if (!tip.HasTip()) return false;
    Log(studyItemEvents.EventLanguageTip(true));
    tip.Show();
    return true;
}

void ScreenExerciseReadingComprehension::OnSkipped() {
    Log(studyItemEvents.EventSkipped());
    tip.Hide();
}

// ---- The mode

static const char* FaultInReading(const Model::IModeSessionItem& item) {
    return Faults::InSteps(item.As<Model::SessionItemReadingComprehension>()->steps);
}

ExerciseMode ReadingComprehensionMode() {
    return {.type = Model::ExerciseModeType::ReadingComprehension,
            .makeScreen = MakeScreen<ScreenExerciseReadingComprehension>,
            .faultIn = FaultInReading,
            .intro = IntroScreenDataEntry{
                TutorialType::IntroReadingComprehension, "lesson-book", Tr("Read and understand"),
                Tr("Read the text to its end, then answer the questions. You can go back to it at any "
                   "time.")}};
}

} // namespace Tavro::UI
