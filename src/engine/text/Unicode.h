#pragma once

#include <string>
#include <string_view>

namespace Engine::Unicode {

/// What stands for a byte that belongs to no character.
inline constexpr char32_t replacement = 0xFFFD;

/// Takes the first code point off a UTF-8 text that isn't empty.
char32_t TakeFirst(std::string_view& text);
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
/// Also a mark that belongs to a letter.
bool IsLetterOrDigit(char32_t character);

/// Upper case by the simple mapping, the same in every country.
char32_t ToUpper(char32_t character);
bool EqualIgnoringCase(std::string_view a, std::string_view b);

/// Joins letters with their accents, which some keyboards and editors write after them.
std::u32string Compose(std::u32string_view text);
/// Letters without their marks: "ñ" gives "n".
std::string RemoveAccents(std::string_view text);

} // namespace Engine::Unicode
