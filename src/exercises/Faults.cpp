/*
 * Looks for what would keep an item from being played, and returns the reason as a fixed text, or
 * null. A missing right option is a fault in InQuestion, but only a warning in InOptions.
 */
#include "exercises/Faults.h"

#include "core/log/Logger.h"
#include "core/text/TextUtilities.h"
#include "model/content/Shared.h"

#include <algorithm>

namespace Tavro::UI::Faults {

static constexpr Logger log("Faults");

bool IsBlank(const Model::Text& text) {
    return TextUtilities::CleanAnswer(text.OrEmpty()).empty();
}

const char* InAnswer(const Model::Ref<Model::TranslatedString>& answer) {
    return answer && !IsBlank(answer->target) ? nullptr : "no answer text";
}

static bool HasRightOne(const Model::List<Model::Ref<Model::SessionItemOption>>& options) {
    return std::ranges::any_of(options, [](auto& option) { return option && option->correct; });
}

const char* InOptions(const Model::List<Model::Ref<Model::SessionItemOption>>& options) {
    // Must come first: all_of is true for an empty list.
    if (options.empty()) return "no options";
    auto hasText = [](auto& option) { return option && !IsBlank(option->text); };
    if (!std::ranges::all_of(options, hasText)) return "an empty option";
    if (!HasRightOne(options)) log.Warning("An item without a right option"); // it can be played all the same
    return nullptr;
}

// The right option is looked for first, so an empty list is reported as "no right option", and the
// warning in InOptions isn't reached from here.
const char* InQuestion(const Model::List<Model::Ref<Model::SessionItemOption>>& options) {
    return HasRightOne(options) ? InOptions(options) : "no right option";
}

} // namespace Tavro::UI::Faults
