#pragma once

#include "exercises/comprehension/ComprehensionIntroView.h"
#include "exercises/comprehension/ComprehensionQuestionView.h"
#include "lesson/ScreenExerciseBase.h"

namespace Tavro::UI {

/// The course of a comprehension exercise: an introduction, then question after question, each until it is
/// answered right. What the modes add opens in between: what there is to read or to hear, and what explains a
/// mistake.
///
///     class ScreenExerciseReadingComprehension
///         : public ScreenExercise<Model::SessionItemReadingComprehension, ScreenExerciseComprehension>
///
/// Panels slide in one after the other. Meanwhile neither they nor the skip button take taps.
class ScreenExerciseComprehension : public ScreenExerciseBase {
public:
    void OnAnimatedIn() override;
    void OnAnimatedOut() override;

protected:
    enum class Way { Forward, Back };

    // ---- For the look
    template<class Panel>
    Panel& AddPanel(Build b) {
        auto& panel = b.Inset({}).template Add<Panel>();
        panels.push_back(panel);
        return panel;
    }
    /// They take turns.
    template<class View>
    void AddQuestionViews(Build b) {
        for (auto& view : questionViews)
            view = AddPanel<View>(b);
    }

    // ---- The item's course
    /// Shows the introduction and gets the first question ready. The last thing to do in `OnQuestion`.
    template<class Step>
    void Begin(ScreenSubViewBase& introduction, const Model::List<Model::Ref<Step>>& itemSteps) {
        steps.clear();
        for (auto& step : itemSteps)
            steps.push_back({step->question, step->options});
        Begin(introduction);
    }
    /// What there is to know was heard or read.
    void BeginQuestions();
    /// To the next question, or to the end.
    void GoOn(const Ending& ending = Endings::continued);

    /// Ends when the panel has arrived. The top bar's way back is off while something is open beside a
    /// question.
    Routine SlideTo(ScreenSubViewBase& panel, Way way = Way::Forward);
    Routine BackToQuestion() { return SlideTo(QuestionView(), Way::Back); }

    /// Nothing slides, and no right answer is shown.
    bool IsAtRest() const { return atRest; }
    /// Of the present question; before the questions, of the first one.
    size_t StepIndex() const { return stepIndex; }
    ComprehensionQuestionView& QuestionView() const { return *questionViews[stepIndex % 2]; }
    bool IsShown(const ScreenSubViewBase& panel) const { return shown.Get() == &panel; }
    /// Whether there was a wrong answer to the present question.
    bool HasMistake() const { return mistake; }

    // ---- For the modes to fill
    /// `QuestionView()` has a new question, which isn't to be seen yet.
    virtual void OnStep() {}
    /// A question has arrived, for the first time or again.
    virtual void OnQuestionShown() {}
    /// The answer was wrong; the question stays.
    virtual void OnMistake() {}
    /// After the right answer to a question that had a wrong one. Opens what helps, which calls `GoOn` at its
    /// end; false if there is nothing.
    virtual bool ExplainMistake() = 0;
    /// The question is left for good, by whatever way.
    virtual void OnStepLeft() {}
    /// The learner skips what is shown.
    virtual void OnSkipped() {}
    /// From a panel before the questions to the next one.
    virtual void LeaveIntroduction() = 0;

private:
    void Begin(ScreenSubViewBase& introduction);
    void ClosePanels();
    void SetStep(size_t index);
    void ReportProgress() const;
    void End(const Ending& ending);

    void Answer(bool correct, const Model::Text& answer);
    Routine GoOnAfterRightAnswer();
    void Skip() final;

    Routine Slide(Handle<ScreenSubViewBase> next, Way way);
    void SetAtRest(bool now);

    struct Step {
        Model::Text question;
        Model::List<Model::Ref<Model::SessionItemOption>> options;
    };

    static constexpr Logger log = LogFactory::Create<ScreenExerciseComprehension>();
    Inject<AudioEffectController> audioEffectController;

    std::vector<Handle<ScreenSubViewBase>> panels;
    Handle<ComprehensionQuestionView> questionViews[2];
    Handle<ScreenSubViewBase> shown; ///< or on its way in
    bool atRest = true;

    std::vector<Step> steps;
    size_t stepIndex = 0;
    bool questionsBegun = false;
    bool mistake = false;
    int mistakes = 0; ///< questions with a mistake; a skip counts as one more
};

} // namespace Tavro::UI
