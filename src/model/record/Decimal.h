#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Tavro::Model {

// An exact decimal number of up to 28 digits. It keeps its digits (2.50), but 2.50 equals 2.5.
class Decimal {
public:
    Decimal() = default;
    Decimal(int whole);

    // Absent where the number is too large, not a number or no number at all. Digits after the 28th are
    // rounded.
    static std::optional<Decimal> Parse(std::string_view text);
    // Takes the shortest text that reads back as the same number: 0.7f gives 0.7.
    static std::optional<Decimal> From(float number);
    static std::optional<Decimal> From(double number);

    std::int64_t WholePart() const; // without the fraction, towards zero; held within the type's limits
    float ToFloat() const;
    std::string ToString() const;
    bool IsZero() const { return digits == 0; }

    Decimal Reduced() const; // without zeros at the end of its fraction

    friend bool operator==(const Decimal& a, const Decimal& b) { return (a <=> b) == 0; }
    friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);

private:
    unsigned __int128 digits = 0;
    std::uint8_t scale = 0; // digits after the point
    bool negative = false;
};

} // namespace Tavro::Model
