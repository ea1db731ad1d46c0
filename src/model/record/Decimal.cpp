/*
 * Keeps a decimal number as an integer of at most 28 digits, a sign and a scale that says how many
 * of the digits follow the point. Parse does most of the work: it collects digits, applies the
 * exponent and rounds to what fits. The conversions from binary numbers go through text and Parse,
 * and ToFloat goes through ToString.
 */
#include "model/record/Decimal.h"

#include "engine/text/Ascii.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdlib>
#include <limits>

namespace Tavro::Model {
namespace {

constexpr int MaxDigits = 28;

using Digits = unsigned __int128;

constexpr Digits Power10(int exponent) {
    Digits power = 1;
    while (exponent-- > 0)
        power *= 10;
    return power;
}

template<class F>
std::optional<Decimal> FromBinary(F number) {
    char text[64];
    // Infinity and NaN come out as words, which Parse rejects.
    const auto end = std::to_chars(text, text + sizeof text, number).ptr;
    return Decimal::Parse({text, end});
}

} // namespace

// Widened before the sign is turned, since the lowest int has no positive counterpart.
Decimal::Decimal(int whole)
    : digits(whole < 0 ? -static_cast<std::int64_t>(whole) : whole), negative(whole < 0) {}

std::optional<Decimal> Decimal::Parse(std::string_view text) {
    const bool negative = text.starts_with('-');
    if (negative) text.remove_prefix(1);

    std::string digits;
    int scale = 0;
    bool inFraction = false;
    std::size_t i = 0;
    for (; i < text.size() && text[i] != 'e' && text[i] != 'E'; ++i) {
        if (text[i] == '.') {
            if (inFraction) return std::nullopt;
            inFraction = true;
        } else if (text[i] >= '0' && text[i] <= '9') {
            // Zeros in front aren't stored but still count in the scale: 0.05 gives the digit 5
            // and scale 2.
            if (text[i] != '0' || !digits.empty()) digits += text[i];
            if (inFraction) ++scale;
        } else {
            return std::nullopt;
        }
    }
    // Refuses an empty text and a lone point, also when an exponent follows.
    if (i == 0 || (i == 1 && inFraction)) return std::nullopt;

    if (i < text.size()) {
        // from_chars accepts a minus but no plus, so the plus is skipped by hand.
        if (++i < text.size() && text[i] == '+') ++i;
        int exponent = 0;
        const auto [end, error] = std::from_chars(text.data() + i, text.data() + text.size(), exponent);
        if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
        if (std::abs(exponent) > 1000) exponent = exponent < 0 ? -1000 : 1000; // beyond all that fits
        // 1.5e3 has the digits 15 and scale 1 - 3 = -2; the zeros appended below make it 1500 with
        // scale 0.
        scale -= exponent;
    }

    if (digits.empty()) digits += '0';
    if (scale < 0) {
        if (digits != "0") {
            if (static_cast<int>(digits.size()) - scale > MaxDigits) return std::nullopt;
            digits.append(-scale, '0');
        }
        scale = 0;
    }

    // Drops what doesn't fit from the end of the fraction, halves to the even neighbour.
    const int size = static_cast<int>(digits.size());
    // Digits and scale are each limited to 28. With 30 digits and scale 4, two are dropped; if
    // more had to go than the fraction has, the number is too large.
    const int dropped = std::max({0, size - MaxDigits, scale - MaxDigits});
    if (dropped > scale) return std::nullopt;
    const int kept = std::max(0, size - dropped);

    Decimal result;
    for (int k = 0; k < kept; ++k)
        result.digits = result.digits * 10 + (digits[k] - '0');
    // For 1e-30 two places go but only one digit is stored. The first dropped place is then an
    // unstored zero, so the result stays 0.
    if (dropped > 0 && dropped <= size) {
        const bool odd = result.digits % 2 != 0;
        const bool beyondHalf = digits.find_first_not_of('0', kept + 1) != std::string::npos;
        if (digits[kept] > '5' || (digits[kept] == '5' && (odd || beyondHalf))) ++result.digits;
    }
    result.scale = static_cast<std::uint8_t>(scale - dropped);
    // 28 nines can round up to 10^28, which ends in zeros, so dividing by ten loses nothing.
    if (result.digits == Power10(MaxDigits)) { // rounded up to one digit more
        if (result.scale == 0) return std::nullopt;
        result.digits /= 10;
        --result.scale;
    }
    // Zero is never negative, because the comparison looks at the signs first and would tell -0
    // from 0.
    result.negative = negative && result.digits != 0;
    return result;
}

std::optional<Decimal> Decimal::From(float number) {
    return FromBinary(number);
}
std::optional<Decimal> Decimal::From(double number) {
    return FromBinary(number);
}

std::int64_t Decimal::WholePart() const {
    const Digits whole = digits / Power10(scale);
    constexpr auto limit = std::numeric_limits<std::int64_t>::max();
    const auto held = whole > static_cast<Digits>(limit) ? limit : static_cast<std::int64_t>(whole);
    return negative ? -held : held;
}

float Decimal::ToFloat() const {
    return Engine::ToNumber<float>(ToString()).value();
}

std::string Decimal::ToString() const {
    std::string text;
    int written = 0;
    // Writes digits from the last to the first, at least one more than the scale: 5 with scale 2
    // becomes 50.0 and, reversed, 0.05.
    for (Digits rest = digits; rest != 0 || written <= scale; rest /= 10, ++written) {
        if (written == scale && scale > 0) text += '.';
        text += static_cast<char>('0' + static_cast<int>(rest % 10));
    }
    if (negative) text += '-';
    std::ranges::reverse(text);
    return text;
}

Decimal Decimal::Reduced() const {
    Decimal reduced = *this;
    while (reduced.scale > 0 && reduced.digits % 10 == 0) {
        reduced.digits /= 10;
        --reduced.scale;
    }
    return reduced;
}

std::strong_ordering operator<=>(const Decimal& a, const Decimal& b) {
    if (a.negative != b.negative)
        return a.negative ? std::strong_ordering::less : std::strong_ordering::greater;

    // Whole parts first: brought to one scale, both numbers might not fit.
    const Digits unitA = Power10(a.scale), unitB = Power10(b.scale);
    auto order = a.digits / unitA <=> b.digits / unitB;
    if (order == 0) {
        const int common = std::max(a.scale, b.scale);
        // Each fraction stays below 10^28 once scaled, so it fits. For 2.50 and 2.5 this compares
        // 50 with 5 * 10.
        order = a.digits % unitA * Power10(common - a.scale) <=> b.digits % unitB * Power10(common - b.scale);
    }
    return a.negative ? 0 <=> order : order;
}

} // namespace Tavro::Model
