#pragma once

#include "core/util/Languages.h"
#include "model/record/Text.h"

namespace Tavro::Model {

// For the records' own enumerations, which stand in this namespace.
using Tavro::Name;
using Tavro::Wire;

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

// An absent value has an empty name.
template<Enumeration E>
std::string Name(const Opt<E>& value) {
    return value ? Name(*value) : std::string();
}

// The value of exactly this name, if there is one.
template<Enumeration E>
Opt<E> FromName(std::string_view name) {
    const auto* value = FindName(TableOf(E{}), name);
    return value ? Opt<E>(static_cast<E>(value->number)) : Opt<E>();
}

} // namespace Tavro::Model
