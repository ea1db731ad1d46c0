/*
 * Decodes base64 in groups of four digits, each giving three bytes, and throws rather than return
 * a part.
 */
#include "core/util/Base64.h"

#include <stdexcept>

namespace Tavro {

static uint32_t ValueOf(char digit) {
    if (digit >= 'A' && digit <= 'Z') return uint32_t(digit - 'A');
    if (digit >= 'a' && digit <= 'z') return uint32_t(digit - 'a' + 26);
    if (digit >= '0' && digit <= '9') return uint32_t(digit - '0' + 52);
    if (digit == '+') return 62;
    if (digit == '/') return 63;
    throw std::runtime_error("The text isn't base64");
}

std::string FromBase64(std::string_view text) {
    if (text.size() % 4) throw std::runtime_error("The base64 text isn't whole");
    // Only "=" at the very end counts as padding; anywhere else it reaches ValueOf, which throws.
    size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;

    std::string bytes;
    bytes.reserve(text.size() / 4 * 3);
    for (size_t i = 0; i < text.size(); i += 4) {
        uint32_t group = 0;
        // Padding counts as zero bits, whose bytes are cut off at the end: "TQ==" gives 0x4D, 0, 0
        // and, without the last two, "M".
        for (size_t j = i; j < i + 4; ++j)
            group = group << 6 | (j < text.size() - padding ? ValueOf(text[j]) : 0);
        for (int shift : {16, 8, 0})
            bytes.push_back(char(group >> shift & 0xFF));
    }
    bytes.resize(bytes.size() - padding);
    return bytes;
}

} // namespace Tavro
