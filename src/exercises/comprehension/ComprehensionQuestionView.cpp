/*
 * Stacks a question, a panel and the answer buttons, and passes the question's text and options on
 * to them.
 */
#include "exercises/comprehension/ComprehensionQuestionView.h"

#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "lesson/QuestionLabel.h"

namespace Tavro::UI {

void ComprehensionQuestionView::Look(Build b) {
    labelQuestion = QuestionLabel(b);
    // Stays empty here. A derived Look has to call this one before it fills the panel, as the
    // handle is not set until then.
    panel = b.At(20, 182.5f, 335, 196, Hold::Centre).Plate(Plate::panel);
    answerOptionButtons =
        b.At(20, 410.5f, 335, roomForOptions, Hold::Centre).Add<MultipleChoiceQuestionOptionButtons>();
}

void ComprehensionQuestionView::SetQuestion(const Model::Text& question,
                                            MultipleChoiceQuestionOptionButtons::Data answers) {
    labelQuestion->SetPlainText(question.OrEmpty());
    answerOptionButtons->SetData(std::move(answers));
}

} // namespace Tavro::UI
