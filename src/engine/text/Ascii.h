#pragma once

#include <algorithm>
#include <charconv>
#include <optional>
#include <string>
#include <string_view>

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

/// Nothing unless the whole text is one number. "nan" and "inf" are numbers, too.
template<class T>
std::optional<T> ToNumber(std::string_view text) {
    T number{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

} // namespace Engine
