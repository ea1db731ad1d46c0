/*
 * Leads a learner through a spoken exercise with two subviews that share the screen, first the
 * talk and then its results. OnQuestion gives the speaking subview callbacks into this screen, and
 * through them the talk reports progress, shows or hides the skip button and finally hands over
 * its history. The exercise ends through Finish, called either when the learner continues from the
 * results or when they skip. The functions at the end describe the mode and reject items that
 * can't be played.
 */
#include "exercises/reacting/ScreenExerciseReactBySpeaking.h"

#include "exercises/Faults.h"

namespace Tavro::UI {

using Model::SessionItemResultCode;

void ScreenExerciseReactBySpeaking::Look(Build b) {
    speakingSubview = b.Inset({}).Add<ReactBySpeakingSpeakSubview>();
    resultsSubview = b.Inset({}).Add<ReactBySpeakingResultsSubview>();
}

void ScreenExerciseReactBySpeaking::OnQuestion() {
    // Cleared for each question, or an offer left from an earlier one would make Skip mark this
    // one as incorrect.
    isSkipEnabledAfterNotRecognized = false;
    speakingSubview->SetData({
        .run = &run,
        .item = data.item,
        .results = results,
        .studyItemEvents = &studyItemEvents,
        .popupParent = data.popupParent,
        .conversationFinished = [this](auto history) { MoveToResults(std::move(history)); },
        .setProgress = [this](float done) { Progress(done, SessionItemResultCode::Correct); },
        .skip = [this] { Skip(); },
        .returnToDashboard = data.returnToDashboard,
        .toggleSkip =
            [this](bool offered) {
                // Only this callback sets the flag; offerSkip shows the same button without it.
                // Skip later tells the two offers apart by it.
                isSkipEnabledAfterNotRecognized = offered;
                ChangeSkipVisibility(offered);
            },
        .offerSkip = [this] { ChangeSkipVisibility(true); },
        .hintLater = [this](Routine hint) { HintLater(std::move(hint)); },
        .hideTooltips = [this] { HideTooltips(); },
        .resetTooltips = [this] { ResetTooltips(); },
    });
    speakingSubview->SetPositionToMiddle();
    speakingSubview->Activate();
    resultsSubview->Deactivate();
}

void ScreenExerciseReactBySpeaking::OnAnimatedIn() {
    ScreenExercise::OnAnimatedIn();
    // The talk starts here and not in OnQuestion, which only prepares the subview, so nothing
    // begins before the screen has arrived.
    speakingSubview->BeginExercise();
}

void ScreenExerciseReactBySpeaking::OnAnimatedOut() {
    ScreenExercise::OnAnimatedOut();
    // Either may be showing, depending on whether MoveToResults was reached, so both are switched
    // off.
    speakingSubview->Deactivate();
    resultsSubview->Deactivate();
}

void ScreenExerciseReactBySpeaking::MoveToResults(std::optional<ReactBySpeakingHistory> history) {
    DisableSkip();
    showingResults = true;
    resultsSubview->SetData({.run = &run,
                             .results = results,
                             .studyItemEvents = &studyItemEvents,
                             .conversationData = question,
                             .history = std::move(history),
                             .onContinueSelected =
                                 [this] {
                                     ChangeSkipVisibility(false);
                                     Finish();
                                 },
                             .isInSLT = data.useSltV4Variant});
    speakingSubview->MoveOutOfView(true);
    resultsSubview->MoveToView(false);
}

void ScreenExerciseReactBySpeaking::Skip() {
    // After an offer through toggleSkip the result is written as incorrect. After a plain
    // offerSkip the code in the results stays as it was.
    if (isSkipEnabledAfterNotRecognized) results->resultCode = SessionItemResultCode::Incorrect;
    ChangeSkipVisibility(false);
    Finish(Endings::talkSkipped);
}

// ---- The mode

static const char* FaultInReactBySpeaking(const Model::IModeSessionItem& item) {
    auto talk = item.As<Model::SessionItemReactBySpeaking>();
    // A missing step, a missing example and a blank one all give the same message. An empty list
    // passes through this loop unnoticed, which is why the last line asks for it; nullptr means
    // that no fault was found.
    for (auto& step : talk->steps)
        if (!step || !step->exampleExpectedAnswer || Faults::IsBlank(step->exampleExpectedAnswer->text))
            return "a step without an example answer";
    return talk->steps.empty() ? "no steps" : nullptr;
}

ExerciseMode ReactBySpeakingMode() {
    return {.type = Model::ExerciseModeType::ReactBySpeaking,
            .makeScreen = MakeScreen<ScreenExerciseReactBySpeaking>,
            .faultIn = FaultInReactBySpeaking,
            .intro = IntroScreenDataEntry{
                TutorialType::IntroReactBySpeaking, "lesson-market", Tr("Answer aloud"),
                Tr("Somebody talks to you. Listen, then say your answer in English: they reply to what you "
                   "say.")}};
}

} // namespace Tavro::UI
