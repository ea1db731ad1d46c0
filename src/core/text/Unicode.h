#pragma once

#include <string>
#include <string_view>

namespace Tavro::Unicode {

/// Whole code points of a UTF-8 text. Each byte that belongs to none becomes U+FFFD.
std::u32string Decode(std::string_view text);
std::string Encode(std::u32string_view text);
void Append(std::string& text, char32_t character);
/// For limits and patterns that count 16-bit units.
std::u16string ToUtf16(std::string_view text);

/// TAB to CR, U+0085 and every separator.
bool IsWhiteSpace(char32_t character);
/// Nothing but white space, or nothing at all.
bool IsBlank(std::string_view text);
bool IsPunctuation(char32_t character);

/// Upper case by the simple mapping, the same in every country.
char32_t ToUpper(char32_t character);
bool EqualIgnoringCase(std::string_view a, std::string_view b);

/// Letters without their marks: "ñ" gives "n".
std::string RemoveAccents(std::string_view text);

} // namespace Tavro::Unicode
