#pragma once

#include "core/util/Languages.h"
#include "model/record/Text.h"

#include <span>
#include <string>
#include <type_traits>

namespace Tavro::Model {

struct EnumValue {
    int number;
    std::string_view name;
    std::string_view wire;
};

using EnumTable = std::span<const EnumValue>;

// Every enumeration of the records declares such a function beside itself.
EnumTable TableOf(StudyLanguage);
EnumTable TableOf(UiLanguage);

std::string NameIn(EnumTable table, int number);
std::string WireIn(EnumTable table, int number);
const EnumValue* FindName(EnumTable table, std::string_view name);

template<class E>
concept Enumeration = std::is_enum_v<E> && requires(E e) {
    TableOf(e);
};

// What generic code sees of an optional enumeration.
struct OptBase {
    int number = 0;
    bool present = false;

    bool operator==(const OptBase&) const = default;
};

// An enumeration value or nothing.
template<class E>
class Opt : public OptBase {
public:
    Opt() = default;
    Opt(std::nullopt_t) {}
    Opt(E value) : OptBase{static_cast<int>(value), true} {}

    explicit operator bool() const { return present; }
    E operator*() const {
        if (!present) ThrowAbsent("enumeration");
        return static_cast<E>(number);
    }
    E Or(E other) const { return present ? static_cast<E>(number) : other; }

    friend bool operator==(const Opt& a, const Opt& b) {
        return static_cast<const OptBase&>(a) == static_cast<const OptBase&>(b);
    }
    friend bool operator==(const Opt& a, E b) { return a.present && a.number == static_cast<int>(b); }
};

// The member's name, such as "Upperintermediate"; a number that names no member stands as it is.
template<Enumeration E>
std::string Name(E value) {
    return NameIn(TableOf(value), static_cast<int>(value));
}

// An absent value has an empty name.
template<Enumeration E>
std::string Name(const Opt<E>& value) {
    return value ? Name(*value) : std::string();
}

// The text that stands for the value in JSON.
template<Enumeration E>
std::string Wire(E value) {
    return WireIn(TableOf(value), static_cast<int>(value));
}

// The value of exactly this name, if there is one.
template<Enumeration E>
Opt<E> FromName(std::string_view name) {
    const auto* value = FindName(TableOf(E{}), name);
    return value ? Opt<E>(static_cast<E>(value->number)) : Opt<E>();
}

} // namespace Tavro::Model
