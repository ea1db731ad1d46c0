/*
 * Handles picks among answer options: a wrong one is marked and switched off while the rest stay
 * open, the right one hides what wasn't picked, and both are reported to onQuestionAnswered.
 */
#include "exercises/comprehension/MultipleChoiceQuestionOptionButtons.h"

namespace Tavro::UI {

void MultipleChoiceQuestionOptionButtons::SetData(Data next) {
    data = std::move(next);
    OptionButtons::SetData({data.options, [this](size_t index) { Pick(index); }});
    // Pick switches a button off right after its verdict, and that must not change the verdict's
    // colour.
    for (size_t i = 0; i < data.options.size(); ++i)
        At(i).DisableColorChangeWhenNonInteractable();
}

void MultipleChoiceQuestionOptionButtons::Pick(size_t index) {
    bool correct = IsRight(index);
    // A button takes its verdict only while it works.
    At(index).SetCorrectness(correct ? OptionButton::Correct : OptionButton::Incorrect);
    At(index).SetInteractable(false);
    // With options A, B and C, of which C is right, picking A and then C hides B.
    if (correct) {
        for (size_t i = 0; i < data.options.size(); ++i)
            if (!At(i).HasBeenSelected()) At(i).SetHidden(true);
    }
    data.onQuestionAnswered(correct, data.options[index]->text);
}

} // namespace Tavro::UI
