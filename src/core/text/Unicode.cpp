/*
 * Converts between UTF-8, code points and UTF-16 units and sorts characters into kinds, mostly by
 * the tables of utf8proc. Decode turns bad bytes into a replacement character instead of failing,
 * so what works on its result needs no path for errors. RemoveAccents takes letters apart, drops
 * the marks and joins the rest again.
 */
#include "core/text/Unicode.h"

#include <algorithm>
#include <utf8proc.h>

namespace Tavro::Unicode {

namespace {

constexpr char32_t Replacement = 0xFFFD;

std::u32string Decompose(std::string_view text) {
    const auto* bytes = reinterpret_cast<const utf8proc_uint8_t*>(text.data());
    const auto size = static_cast<utf8proc_ssize_t>(text.size());
    const auto write = [&](std::u32string& out) {
        return utf8proc_decompose(bytes, size, reinterpret_cast<utf8proc_int32_t*>(out.data()),
                                  static_cast<utf8proc_ssize_t>(out.size()), UTF8PROC_DECOMPOSE);
    };

    // The 8 spare places are for short texts that grow: "ΐ" has two bytes but comes apart into
    // three code points. If the room is still too small, utf8proc returns the length it needs, and
    // a second pass fills the larger buffer.
    std::u32string out(text.size() + 8, U'\0');
    auto length = write(out);
    if (length > static_cast<utf8proc_ssize_t>(out.size())) {
        out.resize(static_cast<std::size_t>(length));
        length = write(out);
    }
    // Decode and Encode leave valid UTF-8 behind, so the second try doesn't come back here for the
    // same reason.
    if (length < 0) return Decompose(Encode(Decode(text))); // not UTF-8: mended, then tried again
    out.resize(static_cast<std::size_t>(length));
    return out;
}

// Works in place, hence the copy as parameter. The result may be shorter than the buffer, so only
// the returned length is encoded.
std::string ComposeDecomposed(std::u32string text) {
    const auto length = utf8proc_normalize_utf32(
        reinterpret_cast<utf8proc_int32_t*>(text.data()), static_cast<utf8proc_ssize_t>(text.size()),
        static_cast<utf8proc_option_t>(UTF8PROC_COMPOSE | UTF8PROC_STABLE));
    return Encode({text.data(), static_cast<std::size_t>(length)});
}

bool IsAscii(std::string_view text) {
    return std::all_of(text.begin(), text.end(), [](char c) { return static_cast<unsigned char>(c) < 0x80; });
}

} // namespace

std::u32string Decode(std::string_view text) {
    std::u32string out;
    out.reserve(text.size());
    const auto* next = reinterpret_cast<const utf8proc_uint8_t*>(text.data());
    auto left = static_cast<utf8proc_ssize_t>(text.size());
    while (left > 0) {
        utf8proc_int32_t character = 0;
        auto used = utf8proc_iterate(next, left, &character);
        // An error code is negative and would move the pointer backwards. Going on by a single
        // byte keeps what follows: a lone 0xC3 before "b" gives U+FFFD and then "b".
        if (used <= 0) {
            character = Replacement;
            used = 1;
        }
        out += static_cast<char32_t>(character);
        next += used;
        left -= used;
    }
    return out;
}

void Append(std::string& text, char32_t character) {
    // No code point takes more than four bytes. For a value beyond U+10FFFF the count is 0 and
    // nothing is added.
    utf8proc_uint8_t bytes[4];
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
            // The upper ten bits go into the first unit, the lower ten into the second: U+1F600
            // gives 0xD83D and 0xDE00. The second needs no subtraction, as the low ten bits of
            // 0x10000 are zero.
            units += static_cast<char16_t>(0xD800 + ((character - 0x10000) >> 10));
            units += static_cast<char16_t>(0xDC00 + (character & 0x3FF));
        }
    }
    return units;
}

bool IsWhiteSpace(char32_t c) {
    if (c < 0x80) return c == ' ' || (c >= '\t' && c <= '\r');
    const auto category = utf8proc_category(static_cast<utf8proc_int32_t>(c));
    // U+0085 is a control character by category and has to be named. The range covers the space,
    // line and paragraph separators, which are neighbours in the enum.
    return c == 0x85 || (category >= UTF8PROC_CATEGORY_ZS && category <= UTF8PROC_CATEGORY_ZP);
}

bool IsBlank(std::string_view text) {
    return std::ranges::all_of(Decode(text), IsWhiteSpace);
}

bool IsPunctuation(char32_t c) {
    const auto category = utf8proc_category(static_cast<utf8proc_int32_t>(c));
    // The punctuation categories are neighbours in the enum. Symbols such as "+" and "$" lie
    // outside them.
    return category >= UTF8PROC_CATEGORY_PC && category <= UTF8PROC_CATEGORY_PO;
}

char32_t ToUpper(char32_t c) {
    return static_cast<char32_t>(utf8proc_toupper(static_cast<utf8proc_int32_t>(c)));
}

// Compares code point by code point, so accents count, and a letter with a separate mark differs
// from the same letter in one piece.
bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(Decode(a), Decode(b), {}, ToUpper, ToUpper);
}

std::string RemoveAccents(std::string_view text) {
    if (IsAscii(text)) return std::string(text);
    auto letters = Decompose(text);
    std::erase_if(letters, [](char32_t c) {
        return utf8proc_category(static_cast<utf8proc_int32_t>(c)) == UTF8PROC_CATEGORY_MN;
    });
    // Decomposing also splits what has no accent, such as Korean syllables, so the rest has to be
    // joined again.
    return ComposeDecomposed(std::move(letters));
}

} // namespace Tavro::Unicode
