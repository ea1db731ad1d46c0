#include "exercises/Faults.h"

#include "core/log/Logger.h"
#include "model/content/Shared.h"

#include <algorithm>

namespace Tavro::UI::Faults {

static constexpr Logger log("Faults");

const char* InAnswer(const Model::Ref<Model::TranslatedString>& answer) {
    return answer && !answer->target.OrEmpty().empty() ? nullptr : "no answer text";
}

const char* InOptions(const Model::List<Model::Ref<Model::SessionItemOption>>& options) {
    if (options.empty()) return "no options";
    auto hasText = [](auto& option) { return option && !option->text.OrEmpty().empty(); };
    if (!std::ranges::all_of(options, hasText)) return "an empty option";
    if (std::ranges::none_of(options, [](auto& option) { return option->correct; }))
        log.Warning("An item without a right option"); // it can be played all the same
    return nullptr;
}

} // namespace Tavro::UI::Faults
