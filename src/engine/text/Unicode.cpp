/*
 * Converts between UTF-8, code points and UTF-16, and sorts, compares and normalises characters
 * with the tables of utf8proc. TakeFirst is the base of reading: Decode repeats it, and the
 * functions that take UTF-8 mostly go through Decode, so broken bytes turn into the replacement
 * character there. Accents are handled in two steps: Decompose splits letters from their marks,
 * and Join puts together what is left.
 */
#include "engine/text/Unicode.h"

#include <algorithm>
#include <utf8proc.h>

namespace Engine::Unicode {
namespace {

/// Letters and their accents, each by itself.
std::u32string Decompose(std::u32string_view text) {
    std::string utf8 = Encode(text);
    // The result is cut to the number of code points written: "é" (U+00E9) becomes U+0065 and
    // U+0301.
    std::u32string parts(4 * text.size(), U'\0'); // no character has more
    auto length =
        utf8proc_decompose(reinterpret_cast<const utf8proc_uint8_t*>(utf8.data()),
                           utf8proc_ssize_t(utf8.size()), reinterpret_cast<utf8proc_int32_t*>(parts.data()),
                           utf8proc_ssize_t(parts.size()), UTF8PROC_DECOMPOSE);
    parts.resize(size_t(length));
    return parts;
}

// Works in place, as joining can't make the text longer. It expects decomposed text, with the
// marks in the order that Decompose leaves.
std::u32string Join(std::u32string parts) {
    auto length = utf8proc_normalize_utf32(reinterpret_cast<utf8proc_int32_t*>(parts.data()),
                                           utf8proc_ssize_t(parts.size()),
                                           utf8proc_option_t(UTF8PROC_COMPOSE | UTF8PROC_STABLE));
    parts.resize(size_t(length));
    return parts;
}

bool IsAscii(std::string_view text) {
    // A char may be signed, and then bytes from 0x80 on would be negative and pass the test.
    return std::ranges::all_of(text, [](char c) { return static_cast<unsigned char>(c) < 0x80; });
}

} // namespace

char32_t TakeFirst(std::string_view& text) {
    utf8proc_int32_t character = 0;
    auto length = utf8proc_iterate(reinterpret_cast<const utf8proc_uint8_t*>(text.data()),
                                   utf8proc_ssize_t(text.size()), &character);
    // At least one byte goes even if it is invalid, so that loops such as Decode's come to an end.
    // A character cut off after two of its three bytes gives two replacements.
    text.remove_prefix(size_t(std::max<utf8proc_ssize_t>(length, 1)));
    return length > 0 ? char32_t(character) : replacement;
}

std::u32string Decode(std::string_view text) {
    std::u32string out;
    // Bytes are an upper limit for the number of characters.
    out.reserve(text.size());
    while (!text.empty())
        out += TakeFirst(text);
    return out;
}

void Append(std::string& text, char32_t character) {
    utf8proc_uint8_t bytes[4];
    // The count is 0 for values above 0x10FFFF, and then nothing is appended.
    const auto count = utf8proc_encode_char(static_cast<utf8proc_int32_t>(character), bytes);
    text.append(reinterpret_cast<const char*>(bytes), static_cast<std::size_t>(count));
}

std::string Encode(std::u32string_view text) {
    std::string out;
    out.reserve(text.size());
    for (char32_t c : text)
        Append(out, c);
    return out;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    units.reserve(text.size());
    for (const char32_t character : Decode(text)) {
        if (character < 0x10000) {
            units += static_cast<char16_t>(character);
        } else {
            // A surrogate pair: U+1F600 less 0x10000 is 0xF600, whose upper bits give 0xD83D; the
            // low ten bits give 0xDE00. These are the same with or without the subtraction.
            units += static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10));
            units += static_cast<char16_t>(0xDC00 + (character & 0x3FF));
        }
    }
    return units;
}

bool IsWhiteSpace(char32_t c) {
    if (c < 0x80) return c == ' ' || (c >= '\t' && c <= '\r');
    const auto category = utf8proc_category(static_cast<utf8proc_int32_t>(c));
    // U+0085 is a control character by category and has to be named. The no-break space is a
    // separator and counts, too.
    return c == 0x85 || (category >= UTF8PROC_CATEGORY_ZS && category <= UTF8PROC_CATEGORY_ZP);
}

bool IsBlank(std::string_view text) {
    return std::ranges::all_of(Decode(text), IsWhiteSpace);
}

bool IsPunctuation(char32_t c) {
    const auto category = utf8proc_category(static_cast<utf8proc_int32_t>(c));
    // The categories from PC to PO follow one another in the enum. Symbols such as "+" and "$" are
    // not among them.
    return category >= UTF8PROC_CATEGORY_PC && category <= UTF8PROC_CATEGORY_PO;
}

bool IsLetterOrDigit(char32_t c) {
    const auto category = utf8proc_category(static_cast<utf8proc_int32_t>(c));
    // From LU to MC are the letters and the marks that go with them. Of the numbers, just decimal
    // digits count, so "½" doesn't.
    return (category >= UTF8PROC_CATEGORY_LU && category <= UTF8PROC_CATEGORY_MC) ||
           category == UTF8PROC_CATEGORY_ND;
}

char32_t ToUpper(char32_t c) {
    return static_cast<char32_t>(utf8proc_toupper(static_cast<utf8proc_int32_t>(c)));
}

bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    // Compares code point by code point and composes nothing: "é" as one character differs from
    // "e" with an accent after it.
    return std::ranges::equal(Decode(a), Decode(b), {}, ToUpper, ToUpper);
}

std::u32string Compose(std::u32string_view text) {
    return Join(Decompose(text));
}

std::string RemoveAccents(std::string_view text) {
    if (IsAscii(text)) return std::string(text);
    std::u32string letters = Decompose(Decode(text));
    // Only what decomposes loses its mark; "ø" stays. Join is needed afterwards because Decompose
    // also splits other characters, such as Korean syllables.
    std::erase_if(letters, [](char32_t c) {
        return utf8proc_category(static_cast<utf8proc_int32_t>(c)) == UTF8PROC_CATEGORY_MN;
    });
    return Encode(Join(std::move(letters)));
}

} // namespace Engine::Unicode
