/*
 * Encodes bytes as padded Base64, six bits at a time.
 */
#include "engine/testing/Base64Text.h"

#include <cstdint>

namespace Engine {

std::string ToBase64(std::string_view bytes) {
    static constexpr char digits[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string text;
    uint32_t bits = 0;
    int count = 0;
    for (unsigned char byte : bytes) {
        bits = bits << 8 | byte;
        for (count += 8; count >= 6; count -= 6)
            text += digits[bits >> (count - 6) & 63];
    }
    // The byte 77 gives T and leaves the bits 01; filled up to 010000 they give Q, and two equals
    // signs follow.
    if (count) text += digits[bits << (6 - count) & 63];
    text.append((4 - text.size() % 4) % 4, '=');
    return text;
}

} // namespace Engine
