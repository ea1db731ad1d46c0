#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <utility>

namespace Tavro {

struct EnumName {
    int number;
    std::string_view name;
};
using EnumNames = std::span<const EnumName>;

/// An enumeration with a function `NamesOf` beside it, which gives its names.
template<class E>
concept NamedEnumeration = requires(E e) {
    { NamesOf(e) } -> std::same_as<EnumNames>;
};

/// The value's name as the source spells it; a number that has none stands as it is.
template<NamedEnumeration E>
std::string Name(E value) {
    for (auto& entry : NamesOf(value)) {
        if (entry.number == int(value)) return std::string(entry.name);
    }
    return std::to_string(int(value));
}

/// Takes the names of all values from `first` to `last` from the compiler, so that they stand in the source
/// once. Use it in the .cpp that defines `NamesOf`.
template<class E, int first, int last>
struct NamesFromSource {
    template<E value>
    static constexpr std::string_view Spelled() {
        std::string_view text = __PRETTY_FUNCTION__;
        text = text.substr(text.find("value = ") + 8);
        text = text.substr(0, text.find_first_of(";]"));
        // A number without a name is spelled as a cast.
        return text.starts_with('(') ? std::string_view() : text.substr(text.rfind(':') + 1);
    }
    template<int... steps>
    static constexpr auto All(std::integer_sequence<int, steps...>) {
        return std::array{EnumName{first + steps, Spelled<E(first + steps)>()}...};
    }
    static constexpr auto all = All(std::make_integer_sequence<int, last - first + 1>());
    static constexpr auto count = [] {
        int count = 0;
        for (auto& entry : all)
            count += !entry.name.empty();
        return count;
    }();
    static constexpr auto named = [] {
        std::array<EnumName, count> named{};
        int next = 0;
        for (auto& entry : all) {
            if (!entry.name.empty()) named[next++] = entry;
        }
        return named;
    }();
};

} // namespace Tavro
