// Turns a table of records into their constant data. Include the tables' headers, this, the tables, Done.h.
#include "model/record/TypeOf.h"

#include <cstddef>

// Opens the definition of Schema() and its member array, which END closes. The alias R is there
// for MEMBER, which isn't told the name of the record but needs the type for offsetof. The schema
// is a static constant, so each call returns the same address, and Any relies on that to tell
// record types apart.
#define RECORD(Name)                                                                                         \
    const RecordSchema& Name::Schema() {                                                                     \
        using R = Name;                                                                                      \
        static constexpr std::string_view name = #Name;                                                      \
        static constexpr Member members[] = {
// The last argument says whether a default was given. The default is turned into a string literal:
// an empty one has size 1 for its terminator, while 5 has size 2.
#define MEMBER(when, type, member, wire, ...)                                                                \
    MemberOf<type>(wire, offsetof(R, member), When::when, sizeof(#__VA_ARGS__) > 1),
#define REQUIRED(type, member, ...) MEMBER(Required, type, member, #member, __VA_ARGS__)
#define IF_SET(type, member, ...) MEMBER(IfSet, type, member, #member, __VA_ARGS__)
#define ALWAYS(type, member, ...) MEMBER(Always, type, member, #member, __VA_ARGS__)
// Passes its own wire name where the other entries use the name of the member.
#define IF_SET_AS(type, member, wire) MEMBER(IfSet, type, member, wire)
#define END                                                                                                  \
    }                                                                                                        \
    ;                                                                                                        \
    static constexpr RecordSchema schema = SchemaOf<R>(name, members);                                       \
    return schema;                                                                                           \
    }

// Defines the function that Declare.h declared. The array is static because lookups such as
// FindName hand out pointers to its entries after the call.
#define ENUM(Name)                                                                                           \
    EnumTable TableOf(Name) {                                                                                \
        static constexpr EnumValue values[] = {
#define VALUE(number, Name, wire) {number, #Name, wire},
#define END_ENUM                                                                                             \
    }                                                                                                        \
    ;                                                                                                        \
    return values;                                                                                           \
    }
