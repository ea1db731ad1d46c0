#pragma once

#include <cstddef>
#include <string>
#include <string_view>

/// Finds and changes tags inside markup. Places are bytes; `npos` means that there is none.
namespace Tavro::RichTextTagUtilities {

constexpr auto npos = std::string_view::npos;

std::size_t FindIndexOfLinkTag(std::string_view text, std::string_view linkId);
std::size_t FindIndexOfFirstOccurringTagFromIndex(std::string_view text, std::string_view tagName,
                                                  std::size_t from);

/// Gives the first attribute of this name at or after `from` another value, inside its quotes if it has any.
void ChangeFirstOccurrenceOfAttributeValue(std::string& text, std::string_view name, std::string_view value,
                                           std::size_t from);

} // namespace Tavro::RichTextTagUtilities
