#pragma once

#include "lesson/OptionButtons.h"

namespace Tavro::UI {

/// Answers from which the learner picks until one is right. Every wrong pick stays marked.
class MultipleChoiceQuestionOptionButtons : public OptionButtons {
public:
    MultipleChoiceQuestionOptionButtons() : OptionButtons(Rows::Single) {}

    struct Data {
        Model::List<Model::Ref<Model::SessionItemOption>> options;
        std::function<void(bool correct, const Model::Text& answer)> onQuestionAnswered;
    };
    void SetData(Data next);

private:
    void Pick(size_t index);

    Data data;
};

} // namespace Tavro::UI
