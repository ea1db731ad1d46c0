// Turns a table of records into plain structs. Include it, then the tables, then Done.h.
#include "core/util/Uuid.h"
#include "model/record/Date.h"
#include "model/record/Decimal.h"
#include "model/record/Record.h"

// Opens a struct that END closes. The entries between become plain members, whose optional last
// argument is the default; without one the braces set the member to zero or empty.
#define RECORD(Name)                                                                                         \
    struct Name {                                                                                            \
        static const RecordSchema& Schema();
#define REQUIRED(type, member, ...) type member{__VA_ARGS__};
#define IF_SET(type, member, ...) type member{__VA_ARGS__};
#define ALWAYS(type, member, ...) type member{__VA_ARGS__};
// The wire name matters only to Describe.h, so it is dropped here. This form takes no default.
#define IF_SET_AS(type, member, wire) type member{};
#define END                                                                                                  \
    }                                                                                                        \
    ;

// The enumeration is declared ahead of its values so that TableOf can name it. The argument of
// TableOf serves only to choose the overload by type, as in TableOf(E{}).
#define ENUM(Name)                                                                                           \
    enum class Name;                                                                                         \
    EnumTable TableOf(Name);                                                                                 \
    enum class Name {
#define VALUE(number, Name, wire) Name = number,
#define END_ENUM                                                                                             \
    }                                                                                                        \
    ;
