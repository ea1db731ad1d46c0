#pragma once

#include "core/util/Uuid.h"
#include "model/record/Date.h"
#include "model/record/Decimal.h"
#include "model/record/Record.h"

#include <cstdint>
#include <span>

// The constant data behind every record. Only the functions that walk all records need it.
namespace Tavro::Model {

enum class Kind : std::uint8_t {
    Int,
    Float,
    Double,
    Bool,
    Decimal,
    Uuid,
    Date,
    DateTime,
    Enum,
    OptEnum,
    Text,
    Record,
    Any,
    MapEntry,
    List,
};

struct Type;

struct Elements {
    bool present;
    const void* first;
    std::size_t count;
};

// How generic code reaches into a List, whose vector differs from type to type.
struct ListAccess {
    const Type* element;
    Elements (*view)(const void* list);
    void (*reset)(void* list, bool present); // leaves it absent or empty
    void* (*add)(void* list);
};

struct Type {
    Kind kind;
    std::uint16_t size;
    bool secret = false;
    EnumTable (*values)() = nullptr;           // of enumerations
    const RecordSchema& (*record)() = nullptr; // of references
    const ListAccess* list = nullptr;          // of lists

    bool IsEnumeration() const { return kind == Kind::Enum || kind == Kind::OptEnum; }
};

enum class When : std::uint8_t { IfSet, Always, Required }; // when a member is written

struct Member {
    std::string_view wire;
    std::uint16_t offset;
    When when;
    bool hasDefault;
    const Type* type;

    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    std::string Name() const; // as logs and rules spell it
};

struct RecordSchema {
    std::string_view name;
    std::span<const Member> members;
    std::size_t size;
    bool hasDefaults;
    void (*construct)(void* place);
    void (*destroy)(void* record);
};

// What lies at a member's or element's place, by its kind.
template<class T>
const T& At(const void* place) {
    return *static_cast<const T*>(place);
}
template<class T>
T& At(void* place) {
    return *static_cast<T*>(place);
}
int EnumAt(const void* place);

inline const void* ElementAt(const Elements& elements, const Type& type, std::size_t index) {
    return static_cast<const char*>(elements.first) + index * type.size;
}

} // namespace Tavro::Model
