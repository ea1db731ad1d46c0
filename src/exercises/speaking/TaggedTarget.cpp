/*
 * Turns the backend's colour tags into the app's own markup and escapes all other text, so that it
 * can't act as markup.
 */
#include "exercises/speaking/TaggedTarget.h"

#include "core/text/TagReplacer.h"
#include "engine/text/Markup.h"

namespace Tavro::UI {

static constexpr Tag colourTags[] = {
    {"<red>", "[wrong]"}, {"</red>", "[/wrong]"}, {"<green>", "[highlight]"}, {"</green>", "[/highlight]"}};

static std::string MarkupOfTag(std::string_view tag) {
    return TagReplacer().Replace(tag);
}

std::string MarkupOfTagged(std::string_view tagged) {
    std::string markup;
    size_t plain = 0;
    for (size_t at = tagged.find('<'); at != tagged.npos; at = tagged.find('<', at + 1)) {
        for (auto& [placeholder, replacement] : colourTags) {
            if (!tagged.substr(at).starts_with(placeholder)) continue;
            markup += Engine::EscapeMarkup(tagged.substr(plain, at - plain)) + MarkupOfTag(replacement);
            plain = at + placeholder.size();
        }
    }
    return markup + Engine::EscapeMarkup(tagged.substr(plain));
}

std::string MarkupOfWrong(std::string_view heard) {
    return MarkupOfTag("[wrong]") + Engine::EscapeMarkup(heard) + MarkupOfTag("[/wrong]");
}

} // namespace Tavro::UI
