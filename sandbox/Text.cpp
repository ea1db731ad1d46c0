/*
 * Helpers for strings of bytes: lowercasing, counting the length of UTF-8 text in 16-bit units,
 * and Base64.
 */
#include "Text.h"

#include <algorithm>
#include <cctype>

namespace Tavro::SandboxParts {

std::string Lower(std::string text) {
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::tolower(c); });
    return text;
}

std::size_t Units(const std::string& text) {
    std::size_t units = 0;
    // Continuation bytes add nothing, and a four-byte character adds two, as a surrogate pair
    // does: é is 1, ’ is 1, an emoji that starts with the byte f0 is 2.
    for (unsigned char c : text)
        units += (c & 0xc0) != 0x80 ? (c >= 0xf0 ? 2 : 1) : 0;
    return units;
}

std::string Base64(const std::string& bytes) {
    static const char digits[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string text;
    unsigned bits = 0;
    int held = 0;
    for (unsigned char byte : bytes) {
        bits = bits << 8 | byte;
        for (held += 8; held >= 6; held -= 6)
            text += digits[bits >> (held - 6) & 63];
    }
    // The last digit is filled up with zero bits: a single byte leaves 2 bits over, so it gives
    // two digits, and then two '='.
    if (held > 0) text += digits[bits << (6 - held) & 63];
    text.resize((text.size() + 3) / 4 * 4, '=');
    return text;
}

} // namespace Tavro::SandboxParts
