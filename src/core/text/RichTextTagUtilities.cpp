/*
 * Works on markup by plain substring search, without parsing it. A place found by one function can
 * be the `from` of another; `npos` as `from` finds nothing and changes nothing.
 */
#include "core/text/RichTextTagUtilities.h"

namespace Tavro::RichTextTagUtilities {

std::size_t FindIndexOfLinkTag(std::string_view text, std::string_view linkId) {
    return text.find("<link=" + std::string(linkId) + ">");
}

// The name is matched as a prefix, so "color" finds `<color=red>`.
std::size_t FindIndexOfFirstOccurringTagFromIndex(std::string_view text, std::string_view tagName,
                                                  std::size_t from) {
    return text.find("<" + std::string(tagName), from);
}

void ChangeFirstOccurrenceOfAttributeValue(std::string& text, std::string_view name, std::string_view value,
                                           std::size_t from) {
    const auto at = text.find(name, from);
    if (at == npos) return;
    auto begin = at + name.size() + 1; // behind the "="
    if (begin >= text.size()) return;

    const bool quoted = text[begin] == '"';
    if (quoted) ++begin;
    // An unquoted value ends at a blank or ">". Without an end the text stays unchanged.
    const auto end = quoted ? text.find('"', begin) : text.find_first_of(" >", begin + 1);
    if (end != npos) text.replace(begin, end - begin, value);
}

} // namespace Tavro::RichTextTagUtilities
