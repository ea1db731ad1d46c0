#pragma once

#include "exercises/comprehension/MultipleChoiceQuestionOptionButtons.h"
#include "lesson/ScreenSubViewBase.h"

namespace Tavro::UI {

/// A question and its options. Modes derive from it and fill the panel between them with the way back to what
/// the question is about:
///
///     void Look(Build b) override {
///         ComprehensionQuestionView::Look(b);
///         Build(*panel).At(131.5f, 104, 72, 72).Add<ListenButtonLarge>();
///     }
class ComprehensionQuestionView : public ScreenSubViewBase {
public:
    explicit ComprehensionQuestionView(float roomForOptions = 268) : roomForOptions(roomForOptions) {}

    void SetQuestion(const Model::Text& question, MultipleChoiceQuestionOptionButtons::Data answers);

protected:
    void Look(Build b) override;

    Handle<Node> panel; ///< 335 × 196
    Handle<MultipleChoiceQuestionOptionButtons> answerOptionButtons;

private:
    float roomForOptions;
    Handle<Label> labelQuestion;
};

} // namespace Tavro::UI
