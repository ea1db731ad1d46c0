#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Tavro {

// An identifier of 128 bits. A default one is empty: all zeros.
struct Uuid {
    std::array<std::uint8_t, 16> bytes{};

    // Reads 32 hexadecimal digits, hyphenated 8-4-4-4-12 or not at all, also in braces or brackets.
    static std::optional<Uuid> Parse(std::string_view text);

    bool IsEmpty() const { return *this == Uuid{}; }
    std::string ToString() const; // 36 characters, lower case

    bool operator==(const Uuid&) const = default;
};

} // namespace Tavro
