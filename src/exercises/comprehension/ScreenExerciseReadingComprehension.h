#pragma once

#include "exercises/comprehension/ReadingComprehensionIntroView.h"
#include "exercises/comprehension/ReadingComprehensionQuestionView.h"
#include "exercises/comprehension/ReadingComprehensionReadingView.h"
#include "exercises/comprehension/ScreenExerciseComprehension.h"
#include "lesson/ExerciseModes.h"
#include "lesson/TipSheet.h"

namespace Tavro::UI {

/// A text is read to its end, then come questions about it. From each of them the learner can go back to it.
class ScreenExerciseReadingComprehension
    : public ScreenExercise<Model::SessionItemReadingComprehension, ScreenExerciseComprehension> {
public:
    void OnAnimatedIn() override;

private:
    using ReadType = ReadingComprehensionReadingView::ReadType;

    void Look(Build b) override;
    void OnQuestion() override;

    // ---- The text
    void LeaveIntroduction() override;
    void OpenText(ReadType type);
    void LogText(Model::VisibilityState state);

    // ---- The questions
    void OnStep() override;
    void OnQuestionShown() override;
    void OnMistake() override;
    bool ExplainMistake() override;
    void OnSkipped() override;
    Routine HelpWhoHesitates();
    Routine HelpAfterMistake();
    void PointAtText(const std::string& advice);
    ReadingComprehensionQuestionView& Question() const {
        return static_cast<ReadingComprehensionQuestionView&>(QuestionView());
    }

    Handle<ReadingComprehensionIntroView> introduction;
    Handle<ReadingComprehensionReadingView> readView;
    TipSheet tip;

    Model::TranscriptTrigger readViewOpenTrigger{}; ///< the last time
    bool hasRevisitedText = false;
    bool hasRevisitedTextDuringStep = false;
    bool hasShownMistakeHint = false;
};

ExerciseMode ReadingComprehensionMode();

} // namespace Tavro::UI
