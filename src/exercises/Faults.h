#pragma once

#include "model/content/Shared.h"

#include <algorithm>

/// What several modes can't do without in an item. Null when it is there.
namespace Tavro::UI::Faults {

inline const char* InAnswer(const Model::Ref<Model::TranslatedString>& answer) {
    return answer && !answer->target.OrEmpty().empty() ? nullptr : "no answer text";
}

template<class Option>
const char* InOptions(const Model::List<Model::Ref<Option>>& options) {
    if (options.empty()) return "no options";
    bool complete = std::all_of(options.begin(), options.end(),
                                [](auto& option) { return option && !option->text.OrEmpty().empty(); });
    return complete ? nullptr : "an empty option";
}

} // namespace Tavro::UI::Faults
