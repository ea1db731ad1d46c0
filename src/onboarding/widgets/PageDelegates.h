#pragma once

#include "model/record/Ref.h"
#include "model/record/Text.h"

#include <functional>
#include <string>

namespace Tavro::Model {
struct QuestionnaireRequirement;
}

namespace Tavro::UI {

// What the parts of a questionnaire's page ask of it.
using ReplaceTags = std::function<std::string(const Model::Text&)>;
using CheckRequirements = std::function<bool(const Model::Ref<Model::QuestionnaireRequirement>&)>;

} // namespace Tavro::UI
