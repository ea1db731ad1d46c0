#pragma once

#include "model/content/ChoiceItems.h"

/// What several modes can't do without in an item. Null when it is there.
namespace Tavro::UI::Faults {

/// Whether nothing would be left of it to show or to type.
bool IsBlank(const Model::Text& text);

const char* InAnswer(const Model::Ref<Model::TranslatedString>& answer);
const char* InOptions(const Model::List<Model::Ref<Model::SessionItemOption>>& options);
/// Where only a right option leads on.
const char* InQuestion(const Model::List<Model::Ref<Model::SessionItemOption>>& options);

/// Steps that are such questions.
template<class Step>
const char* InSteps(const Model::List<Model::Ref<Step>>& steps) {
    for (auto& step : steps)
        if (const char* fault = step ? InQuestion(step->options) : "an empty step") return fault;
    return steps.empty() ? "no steps" : nullptr;
}

} // namespace Tavro::UI::Faults
