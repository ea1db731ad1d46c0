#include "model/record/Record.h"

#include "model/record/Schema.h"

#include <algorithm>
#include <bit>
#include <cctype>
#include <cmath>
#include <cstring>
#include <functional>
#include <new>

namespace Tavro::Model {
namespace {

// A record and its reference count share one block of memory, since an answer has hundreds of records. The
// count stands first, and goes last.
constexpr std::size_t CounterSize = 64;

template<class T>
struct CounterSpace {
    using value_type = T;

    explicit CounterSpace(char* block) : block(block) {}
    template<class U>
    CounterSpace(const CounterSpace<U>& other) : block(other.block) {}

    T* allocate(std::size_t) {
        static_assert(sizeof(T) <= CounterSize);
        return reinterpret_cast<T*>(block);
    }
    void deallocate(T*, std::size_t) { ::operator delete(block); }

    template<class U>
    bool operator==(const CounterSpace<U>& other) const {
        return block == other.block;
    }

    char* block;
};

bool EqualValues(const Type& type, const void* a, const void* b);

bool EqualLists(const ListAccess& access, const void* a, const void* b) {
    const auto left = access.view(a), right = access.view(b);
    if (left.present != right.present || left.count != right.count) return false;
    const auto& type = *access.element;
    for (std::size_t i = 0; i < left.count; ++i)
        if (!EqualValues(type, ElementAt(left, type, i), ElementAt(right, type, i))) return false;
    return true;
}

template<class T>
bool Same(const void* a, const void* b) {
    return At<T>(a) == At<T>(b);
}

template<class F>
bool SameNumber(const void* a, const void* b) {
    return Same<F>(a, b) || (std::isnan(At<F>(a)) && std::isnan(At<F>(b)));
}

bool EqualValues(const Type& type, const void* a, const void* b) {
    switch (type.kind) {
    case Kind::Int: return Same<int>(a, b);
    case Kind::Float: return SameNumber<float>(a, b);
    case Kind::Double: return SameNumber<double>(a, b);
    case Kind::Bool: return Same<bool>(a, b);
    case Kind::Decimal: return Same<Decimal>(a, b);
    case Kind::Uuid: return Same<Uuid>(a, b);
    case Kind::Date: return Same<Date>(a, b);
    case Kind::DateTime: return Same<DateTime>(a, b);
    case Kind::Enum: return EnumAt(a) == EnumAt(b);
    case Kind::OptEnum: return Same<OptBase>(a, b);
    case Kind::Text: return Same<Text>(a, b);
    case Kind::Any: return Same<Any>(a, b);
    case Kind::MapEntry: return Same<MapEntry>(a, b);
    case Kind::List: return EqualLists(*type.list, a, b);
    case Kind::Record: {
        const auto &left = At<RefBase>(a).object, &right = At<RefBase>(b).object;
        return left == right || (left && right && EqualRecords(type.record(), left.get(), right.get()));
    }
    }
    return false;
}

std::uint32_t HashText(std::string_view text) {
    std::uint32_t hash = 2166136261u;
    for (const unsigned char c : text)
        hash = (hash ^ c) * 16777619u;
    return hash;
}

std::uint32_t HashNumber(double number) {
    if (number == 0 || std::isnan(number))
        return number == 0 ? 0 : 1; // both zeros alike, all not-a-numbers alike
    const auto bits = std::bit_cast<std::uint64_t>(number);
    return static_cast<std::uint32_t>(bits ^ bits >> 32);
}

std::uint32_t HashAny(const Any& any) {
    return any.Schema() ? HashOf(*any.Schema(), any.Record()) : HashText(any.Json());
}

bool IsAbsent(const Type& type, const void* value) {
    switch (type.kind) {
    case Kind::Text: return !At<Text>(value);
    case Kind::Record: return !At<RefBase>(value).object;
    case Kind::Any: return !At<Any>(value);
    case Kind::List: return !type.list->view(value).present;
    default: return false;
    }
}

std::uint32_t HashValue(const Type& type, const void* value) {
    switch (type.kind) {
    case Kind::Int: return At<int>(value);
    case Kind::Float: return HashNumber(At<float>(value));
    case Kind::Double: return HashNumber(At<double>(value));
    case Kind::Bool: return At<bool>(value);
    case Kind::Decimal: return HashText(At<Decimal>(value).Reduced().ToString());
    case Kind::Uuid: return At<Uuid>(value).IsEmpty() ? 0 : HashText(At<Uuid>(value).ToString());
    case Kind::Date: return HashText(At<Date>(value).ToString());
    case Kind::DateTime: return HashText(At<DateTime>(value).ToString());
    case Kind::Enum: return EnumAt(value);
    case Kind::OptEnum: return At<OptBase>(value).number;
    case Kind::Text: return HashText(At<Text>(value).OrEmpty());
    case Kind::Any: return HashAny(At<Any>(value));
    case Kind::MapEntry: return HashText(At<MapEntry>(value).key) * 31 + HashAny(At<MapEntry>(value).value);
    case Kind::Record: {
        const auto& record = At<RefBase>(value).object;
        return record ? HashOf(type.record(), record.get()) : 0;
    }
    case Kind::List: {
        std::uint32_t hash = 17;
        const auto elements = type.list->view(value);
        for (std::size_t i = 0; i < elements.count; ++i)
            hash = hash * 31 + HashValue(*type.list->element, ElementAt(elements, *type.list->element, i));
        return hash;
    }
    }
    return 0;
}

std::string TextOfValue(const Type& type, const void* value) {
    if (IsAbsent(type, value)) return "";
    if (type.secret) return "***";
    switch (type.kind) {
    case Kind::Int: return std::to_string(At<int>(value));
    case Kind::Float: return std::to_string(At<float>(value));
    case Kind::Double: return std::to_string(At<double>(value));
    case Kind::Bool: return At<bool>(value) ? "True" : "False";
    case Kind::Decimal: return At<Decimal>(value).ToString();
    case Kind::Uuid: return At<Uuid>(value).ToString();
    case Kind::Date: return At<Date>(value).ToString();
    case Kind::DateTime: return At<DateTime>(value).ToString();
    case Kind::Enum: return NameIn(type.values(), EnumAt(value));
    case Kind::OptEnum: {
        const auto& option = At<OptBase>(value);
        return option.present ? NameIn(type.values(), option.number) : "";
    }
    case Kind::Text: return *At<Text>(value);
    case Kind::Record: return TextOf(type.record(), At<RefBase>(value).object.get());
    case Kind::Any: {
        // A JSON value may hold anything, secrets too.
        const auto& any = At<Any>(value);
        return any.Schema() ? TextOf(*any.Schema(), any.Record()) : "(JSON)";
    }
    case Kind::List: return '(' + std::to_string(type.list->view(value).count) + " elements)";
    case Kind::MapEntry: break;
    }
    return "";
}

} // namespace

int EnumAt(const void* place) {
    int number;
    std::memcpy(&number, place, sizeof number); // the place holds an enumeration of unknown type
    return number;
}

std::string Member::Name() const {
    std::string name(wire);
    name[0] = static_cast<char>(std::toupper(static_cast<unsigned char>(name[0])));
    return name;
}

std::string_view NameOf(const RecordSchema& schema) {
    return schema.name;
}

std::shared_ptr<void> NewRecord(const RecordSchema& schema) {
    char* const block = static_cast<char*>(::operator new(CounterSize + schema.size));
    void* const record = block + CounterSize;
    schema.construct(record);
    return {record, schema.destroy, CounterSpace<char>{block}};
}

void CheckRequired(const RecordSchema& schema, const void* record) {
    for (const auto& member : schema.members)
        if (member.when == When::Required && IsAbsent(*member.type, member.In(record)))
            throw std::invalid_argument(std::string(member.wire) + " is a required property for " +
                                        std::string(schema.name) + " and cannot be null");
}

bool EqualRecords(const RecordSchema& schema, const void* a, const void* b) {
    return a == b || std::ranges::all_of(schema.members, [&](const Member& member) {
               return EqualValues(*member.type, member.In(a), member.In(b));
           });
}

int HashOf(const RecordSchema& schema, const void* record) {
    std::uint32_t hash = 41;
    for (const auto& member : schema.members)
        if (!IsAbsent(*member.type, member.In(record)))
            hash = hash * 59 + HashValue(*member.type, member.In(record));
    return static_cast<int>(hash);
}

std::string TextOf(const RecordSchema& schema, const void* record) {
    std::string text = "class " + std::string(schema.name) + " {\n";
    for (const auto& member : schema.members)
        text += "  " + member.Name() + ": " + TextOfValue(*member.type, member.In(record)) + "\n";
    return text + "}\n";
}

} // namespace Tavro::Model
