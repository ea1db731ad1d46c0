#pragma once

#include <algorithm>
#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

namespace Engine {

// For texts that machines write, such as names in protocols and settings: the same in every language.

constexpr char Lower(char c) {
    return c >= 'A' && c <= 'Z' ? char(c + ('a' - 'A')) : c;
}

inline std::string Lowered(std::string_view text) {
    std::string lowered(text);
    for (char& c : lowered)
        c = Lower(c);
    return lowered;
}

inline bool SameName(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, Lower, Lower);
}

/// Like `std::from_chars`, which doesn't read decimals on every phone. What is too small becomes 0.
std::from_chars_result ReadFloat(const char* begin, const char* end, float& number);

/// Nothing unless the whole text is one number. "nan" and "inf" are numbers, too.
template<class T>
std::optional<T> ToNumber(std::string_view text) {
    T number{};
    const char* last = text.data() + text.size();
    std::from_chars_result read;
    if constexpr (std::is_same_v<T, float>)
        read = ReadFloat(text.data(), last, number);
    else
        read = std::from_chars(text.data(), last, number);
    if (read.ec != std::errc() || read.ptr != last) return std::nullopt;
    return number;
}

} // namespace Engine
