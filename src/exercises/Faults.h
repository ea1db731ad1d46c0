#pragma once

#include "model/content/ChoiceItems.h"

/// What several modes can't do without in an item. Null when it is there.
namespace Tavro::UI::Faults {

const char* InAnswer(const Model::Ref<Model::TranslatedString>& answer);
const char* InOptions(const Model::List<Model::Ref<Model::SessionItemOption>>& options);

} // namespace Tavro::UI::Faults
