#pragma once

#include "model/record/Any.h"
#include "model/record/Enumeration.h"

#include <concepts>
#include <vector>

// What every record can do. The records themselves are plain structs; these functions walk their schemas.
namespace Tavro::Model {

template<class R>
concept Record = requires {
    { R::Schema() } -> std::same_as<const RecordSchema&>;
};

// The text isn't JSON, or not of the expected record. Names the record and member, never a value.
class JsonError : public std::runtime_error {
public:
    using runtime_error::runtime_error;
};

// A rule that a member's value breaks.
struct Violation {
    std::string message;
    std::string member;
};

std::shared_ptr<void> NewRecord(const RecordSchema& schema);
void CheckRequired(const RecordSchema& schema, const void* record); // throws std::invalid_argument
std::shared_ptr<void> ReadRecord(const RecordSchema& schema, std::string_view json);
std::string WriteRecord(const RecordSchema& schema, const void* record, bool indented);
std::string TextOf(const RecordSchema& schema, const void* record);
int HashOf(const RecordSchema& schema, const void* record);
std::vector<Violation> ViolationsOf(const RecordSchema& schema, const void* record);

// Builds a shared record. Throws std::invalid_argument where a required text, record or list is absent.
template<Record R>
Ref<R> Make(R record) {
    CheckRequired(R::Schema(), &record);
    Ref<R> made(NewRecord(R::Schema()));
    *made = std::move(record);
    return made;
}

// Throws JsonError.
template<Record R>
Ref<R> FromJson(std::string_view json) {
    return Ref<R>(ReadRecord(R::Schema(), json));
}

// Indented; ToWire is the compact form of request bodies.
template<Record R>
std::string ToJson(const R& record) {
    return WriteRecord(R::Schema(), &record, true);
}
template<Record R>
std::string ToWire(const R& record) {
    return WriteRecord(R::Schema(), &record, false);
}

// Goes through JSON, so the copy shares nothing with the original.
template<Record R>
Ref<R> Copy(const Ref<R>& record) {
    return record ? FromJson<R>(ToWire(*record)) : nullptr;
}

// For logs. Secrets are left out.
template<Record R>
std::string ToString(const R& record) {
    return TextOf(R::Schema(), &record);
}

template<Record R>
int Hash(const R& record) {
    return HashOf(R::Schema(), &record);
}

template<Record R>
std::vector<Violation> Validate(const R& record) {
    return ViolationsOf(R::Schema(), &record);
}

template<Record R>
bool operator==(const R& a, const R& b) {
    return EqualRecords(R::Schema(), &a, &b);
}

template<Record R>
std::string ToJson(const Ref<R>& record) {
    return record ? ToJson(*record) : "null";
}
template<Record R>
std::string ToWire(const Ref<R>& record) {
    return record ? ToWire(*record) : "null";
}
template<Record R>
std::string ToString(const Ref<R>& record) {
    return record ? ToString(*record) : "";
}

} // namespace Tavro::Model
