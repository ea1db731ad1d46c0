/*
 * Declares the screen that takes a learner from a spoken dialogue to its results, and the function
 * that describes this exercise as a mode.
 */
#pragma once

#include "exercises/reacting/ReactBySpeakingResultsSubview.h"
#include "exercises/reacting/ReactBySpeakingSpeakSubview.h"
#include "lesson/ExerciseModes.h"
#include "lesson/ScreenExerciseBase.h"

namespace Tavro::UI {

/// The learner talks with somebody, and then sees what was said.
class ScreenExerciseReactBySpeaking : public ScreenExercise<Model::SessionItemReactBySpeaking> {
public:
    void OnAnimatedIn() override;
    void OnAnimatedOut() override;

private:
    void Look(Build b) override;
    void OnQuestion() override;
    void Skip() override;
    float GetSkipButtonTooltipWaitTime() const override {
        return FlowTutorialController::WaitUntilSkipItemTipReactBySpeaking;
    }
    // Reached through the speaking subview's conversationFinished; the history may be missing and
    // is handed on like that.
    void MoveToResults(std::optional<ReactBySpeakingHistory> history);

    Handle<ReactBySpeakingSpeakSubview> speakingSubview;
    Handle<ReactBySpeakingResultsSubview> resultsSubview;
    // Reset by each question; while it is true, Skip records an incorrect result.
    bool isSkipEnabledAfterNotRecognized = false; ///< offered to who isn't understood
};

ExerciseMode ReactBySpeakingMode();

} // namespace Tavro::UI
