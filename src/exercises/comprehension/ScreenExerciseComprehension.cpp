/*
 * Runs a comprehension item from its introduction through its questions to the result. Begin sets
 * up the first step, and BeginQuestions slides to it; after that, Answer keeps a question open
 * until the right option is picked, and GoOn moves to the next step or to End. SlideTo brings in
 * the panels and blocks input while they move. The state that ties this together is stepIndex,
 * which also selects the question view, atRest, which guards Skip, and mistakes, which decides the
 * result.
 */
#include "exercises/comprehension/ScreenExerciseComprehension.h"

#include <cmath>

namespace Tavro::UI {

using Model::SessionItemResultCode;

static constexpr float shareOfIntroduction = 1 / 3.f;
static constexpr float shareOfMistakesThatFails = 0.34f;

// ---- The item's course

void ScreenExerciseComprehension::Begin(ScreenSubViewBase& introduction) {
    ClosePanels();
    introduction.SetPositionToMiddle();
    introduction.Activate();
    shown = introduction;
    atRest = true;

    questionsBegun = false;
    mistakes = 0;
    SetStep(0);
    // Whatever way the item is left: the next one can be closed.
    run.life.Add([change = data.changeBackInteractability] {
        if (change) change(true);
    });
}

void ScreenExerciseComprehension::ClosePanels() {
    for (auto& panel : panels)
        panel->Deactivate();
}

void ScreenExerciseComprehension::SetStep(size_t index) {
    // Must be set before QuestionView() is called, which picks the view by stepIndex % 2. Steps 0,
    // 1 and 2 use views 0, 1 and 0, so a new question can slide in while the old one slides out.
    stepIndex = index;
    mistake = false;
    Step& step = steps.at(index);
    QuestionView().SetQuestion(step.question, {step.options, [this](bool correct, const Model::Text& answer) {
                                                   Answer(correct, answer);
                                               }});
    OnStep();
}

void ScreenExerciseComprehension::OnAnimatedIn() {
    ScreenExerciseBase::OnAnimatedIn();
    if (data.useSltV4Variant) StopSkipButtonTipRoutine();
}

void ScreenExerciseComprehension::OnAnimatedOut() {
    ClosePanels();
    ScreenExerciseBase::OnAnimatedOut();
}

void ScreenExerciseComprehension::BeginQuestions() {
    // A further call does nothing, so the questions can't be started twice.
    if (std::exchange(questionsBegun, true)) return;
    Progress(shareOfIntroduction);
    SlideTo(QuestionView());
}

void ScreenExerciseComprehension::GoOn(const Ending& ending) {
    // Runs before SetStep, while stepIndex and mistake still belong to the question that is left.
    OnStepLeft();
    if (stepIndex + 1 == steps.size()) return End(ending);
    SetStep(stepIndex + 1);
    SlideTo(QuestionView());
}

void ScreenExerciseComprehension::ReportProgress() const {
    // The questions share what the introduction leaves. With four of them, the first one done
    // gives 1/3 + 2/3 * 1/4 = 0.5.
    Progress(std::lerp(shareOfIntroduction, 1.f, float(stepIndex + 1) / float(steps.size())));
}

void ScreenExerciseComprehension::End(const Ending& ending) {
    float share = float(mistakes) / float(steps.size());
    log.Debug("Amount of incorrect answers {amount}, percentage {share}", mistakes, share);
    // One mistake in three questions is 0.333 and still passes; one in two is 0.5 and fails.
    results->resultCode =
        share < shareOfMistakesThatFails ? SessionItemResultCode::Correct : SessionItemResultCode::Incorrect;
    Progress(1);
    Finish(ending);
}

// ---- The answer

void ScreenExerciseComprehension::Answer(bool correct, const Model::Text& answer) {
    HideTooltips();
    sessionItemAudioController->FadeOutAudio();
    Log(studyItemEvents.EventResult(correct ? SessionItemResultCode::Correct
                                            : SessionItemResultCode::Incorrect,
                                    answer, {}, int(stepIndex) + 1));
    if (correct) {
        audioEffectController->PlayCorrect();
        run.Keep(GoOnAfterRightAnswer());
        return;
    }
    // Several wrong answers to the same question count as one mistake.
    if (!std::exchange(mistake, true)) ++mistakes;
    audioEffectController->PlayIncorrect();
    OnMistake();
}

Routine ScreenExerciseComprehension::GoOnAfterRightAnswer() {
    SetAtRest(false);
    co_await Seconds(animationParams->listeningComprehensionAfterAnswerDelay);
    EnableExerciseInput(); // the skip button waits for the next panel
    // Set directly and not through SetAtRest, which would switch skip on again as well.
    atRest = true;
    ReportProgress();
    // ExplainMistake is asked only after a mistake. If it opens something, that calls GoOn later;
    // calling it here, too, would pass over a question.
    if (!mistake || !ExplainMistake()) GoOn();
}

void ScreenExerciseComprehension::Skip() {
    if (!atRest || showingResults) return;
    results->resultCode = SessionItemResultCode::Correct; // so far; the end decides
    OnSkipped();
    if (!questionsBegun) return LeaveIntroduction();
    // Comes on top of a wrong answer already counted for this question, so the two together add 2.
    ++mistakes;
    ReportProgress();
    GoOn(Endings::skipped);
}

// ---- Panels

Routine ScreenExerciseComprehension::SlideTo(ScreenSubViewBase& panel, Way way) {
    // Comes first, so that no tap or skip can start another slide while this one is under way.
    SetAtRest(false);
    HideTooltips();
    sessionItemAudioController->FadeOutAudio();
    bool besideQuestion = questionsBegun && &panel != &QuestionView();
    if (data.changeBackInteractability) data.changeBackInteractability(!besideQuestion);
    return run.Keep(Slide(panel, way));
}

// Takes a handle by value, because the routine goes on after the caller's reference may be gone.
Routine ScreenExerciseComprehension::Slide(Handle<ScreenSubViewBase> next, Way way) {
    shown->SetPositionToMiddle();
    shown->MoveOutOfView(way == Way::Forward);
    // Set before the wait, so IsShown already holds for a panel that is still on its way in.
    shown = next;
    co_await next->MoveToView(way == Way::Back);
    SetAtRest(true);
    if (IsShown(QuestionView())) OnQuestionShown();
}

/// The top bar switches skip off with each press, so it is on again with every panel that has arrived.
void ScreenExerciseComprehension::SetAtRest(bool now) {
    atRest = now;
    now ? EnableExerciseInput() : DisableExerciseInput();
    now ? EnableSkip() : DisableSkip();
}

} // namespace Tavro::UI
