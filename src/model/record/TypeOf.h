/*
 * Turns C++ types into constant Type descriptions, so that generic code can handle records through
 * untyped pointers. MemberOf looks up the description of a member's type, and SchemaOf joins the
 * members with the record's size and the functions that construct and destroy it. Lists and
 * references lead on to the description of what they hold. The general TypeOf has no body, so a
 * member of an unlisted type doesn't compile.
 */
#pragma once

#include "model/record/Schema.h"

#include <new>

// Tells at compile time what generic code must know of a C++ type.
namespace Tavro::Model {

template<class T>
struct TypeOf;

// The braces refuse a narrowing size: a type of more than 65535 bytes fails to compile instead of
// being cut to 16 bits.
template<Kind kind, class T>
inline constexpr Type PlainType{kind, sizeof(T)};

template<>
struct TypeOf<int> {
    static constexpr Type type = PlainType<Kind::Int, int>;
};
template<>
struct TypeOf<float> {
    static constexpr Type type = PlainType<Kind::Float, float>;
};
template<>
struct TypeOf<double> {
    static constexpr Type type = PlainType<Kind::Double, double>;
};
template<>
struct TypeOf<bool> {
    static constexpr Type type = PlainType<Kind::Bool, bool>;
};
template<>
struct TypeOf<Decimal> {
    static constexpr Type type = PlainType<Kind::Decimal, Decimal>;
};
template<>
struct TypeOf<Uuid> {
    static constexpr Type type = PlainType<Kind::Uuid, Uuid>;
};
template<>
struct TypeOf<Date> {
    static constexpr Type type = PlainType<Kind::Date, Date>;
};
template<>
struct TypeOf<DateTime> {
    static constexpr Type type = PlainType<Kind::DateTime, DateTime>;
};
template<>
struct TypeOf<Text> {
    static constexpr Type type = PlainType<Kind::Text, Text>;
};
template<>
struct TypeOf<Secret> {
    // Shares its kind with Text, so code that goes by kind treats both alike; only the flag tells
    // them apart.
    static constexpr Type type{.kind = Kind::Text, .size = sizeof(Secret), .secret = true};
};
template<>
struct TypeOf<Any> {
    static constexpr Type type = PlainType<Kind::Any, Any>;
};
template<>
struct TypeOf<MapEntry> {
    static constexpr Type type = PlainType<Kind::MapEntry, MapEntry>;
};

template<class E>
EnumTable ValuesOf() {
    return TableOf(E{});
}

template<class E>
requires std::is_enum_v<E>
struct TypeOf<E> {
    static constexpr Type type{.kind = Kind::Enum, .size = sizeof(E), .values = ValuesOf<E>};
};
template<class E>
struct TypeOf<Opt<E>> {
    // Uses the same table of values as the bare enumeration, but needs its own kind and size
    // because the stored object is an Opt.
    static constexpr Type type{.kind = Kind::OptEnum, .size = sizeof(Opt<E>), .values = ValuesOf<E>};
};

template<class R>
struct TypeOf<Ref<R>> {
    // The function is stored, not called, so a record can refer to itself without needing its
    // finished schema first.
    static constexpr Type type{.kind = Kind::Record, .size = sizeof(Ref<R>), .record = R::Schema};
};

template<class T>
struct TypeOf<List<T>> {
    // Tells absent from empty by `present`. `first` points into the list itself, so don't hold it
    // across Reset or Add.
    static Elements View(const void* place) {
        const auto& list = At<List<T>>(place);
        return {static_cast<bool>(list), list ? list->data() : nullptr, list.size()};
    }
    static void Reset(void* place, bool present) {
        auto& list = At<List<T>>(place);
        list = present ? List<T>(std::vector<T>()) : List<T>();
    }
    // Appends a default element and returns its place, for the caller to fill there.
    static void* Add(void* place) { return &At<List<T>>(place).Add(T{}); }

    static constexpr ListAccess access{&TypeOf<T>::type, View, Reset, Add};
    static constexpr Type type{.kind = Kind::List, .size = sizeof(List<T>), .list = &access};
};

template<class T>
consteval Member MemberOf(std::string_view wire, std::size_t offset, When when, bool hasDefault) {
    // Reading undoes the defaults of records built here, which it can for these kinds only.
    if (hasDefault && !std::is_same_v<T, int> && !std::is_same_v<T, Text>) throw "no default for this type";
    return {wire, static_cast<std::uint16_t>(offset), when, hasDefault, &TypeOf<T>::type};
}

template<class R>
consteval RecordSchema SchemaOf(std::string_view name, std::span<const Member> members) {
    static_assert(std::is_standard_layout_v<R>);
    // A throw reached in a consteval function stops the build: 64 members pass, 65 don't.
    if (members.size() > 64) throw "the reader counts members in 64 bits";
    bool hasDefaults = false;
    for (const auto& member : members)
        hasDefaults = hasDefaults || member.hasDefault;
    // The lambdas capture nothing, which lets them become plain function pointers. `construct`
    // builds in storage that the caller provides, with room and alignment for R; `destroy` doesn't
    // free it.
    return {name,
            members,
            sizeof(R),
            hasDefaults,
            [](void* place) { new (place) R(); },
            [](void* record) { static_cast<R*>(record)->~R(); }};
}

} // namespace Tavro::Model
