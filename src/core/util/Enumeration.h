#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

namespace Tavro {

struct EnumValue {
    constexpr EnumValue() = default;
    constexpr EnumValue(int number, std::string_view name) : EnumValue(number, name, name) {}
    constexpr EnumValue(int number, std::string_view name, std::string_view wire)
        : number(number), name(name), wire(wire) {}

    int number = 0;
    std::string_view name;
    /// What stands for the value outside the program, such as in JSON. May be the empty text.
    std::string_view wire;
};
using EnumTable = std::span<const EnumValue>;

std::string NameIn(EnumTable table, int number);
std::string WireIn(EnumTable table, int number);
const EnumValue* FindNumber(EnumTable table, int number);
const EnumValue* FindName(EnumTable table, std::string_view name);

/// Has a function `TableOf` beside it.
template<class E>
concept Enumeration = std::is_enum_v<E> && requires(E e) {
    TableOf(e);
};

/// The value's name, such as "Upperintermediate"; a number that has none stands as it is.
template<Enumeration E>
std::string Name(E value) {
    return NameIn(TableOf(value), int(value));
}

/// The text that stands for the value outside the program.
template<Enumeration E>
std::string Wire(E value) {
    return WireIn(TableOf(value), int(value));
}

/// Takes the names of all values from `first` to `last` from the compiler, so that they stand in the source
/// once; numbers without a name are left out. Use it in the .cpp that defines `TableOf`.
template<class E, int first = 0, int last = 99>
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
        return std::array{EnumValue{first + steps, Spelled<E(first + steps)>()}...};
    }
    static constexpr auto all = All(std::make_integer_sequence<int, last - first + 1>());
    static constexpr auto count = [] {
        int count = 0;
        for (auto& entry : all)
            count += !entry.name.empty();
        return count;
    }();
    static constexpr auto named = [] {
        std::array<EnumValue, count> named{};
        int next = 0;
        for (auto& entry : all) {
            if (!entry.name.empty()) named[next++] = entry;
        }
        return named;
    }();
};

} // namespace Tavro
