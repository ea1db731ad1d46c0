/*
 * Wraps JSON in an Any and reads it as a record only when asked. A held record is recognised by
 * the address of its schema.
 */
#include "model/record/Any.h"

#include "core/util/JsonText.h"
#include "model/record/Json.h"
#include "model/record/Record.h"

namespace Tavro::Model {

Any Any::FromText(std::string_view text) {
    return FromCheckedJson(JsonQuoted(text));
}

Any Any::FromCheckedJson(std::string json) {
    Any any;
    any.json = std::move(json);
    return any;
}

std::shared_ptr<void> Any::Read(const RecordSchema& expected) const {
    if (schema == &expected) return object;
    if (schema)
        throw JsonError("Not a " + std::string(NameOf(expected)) + " but a " + std::string(NameOf(*schema)));
    if (json.empty()) return nullptr;
    if (json.front() != '"') return ReadRecord(expected, json);
    // A text value may itself hold a record as JSON, so it is unquoted first; an empty text counts
    // as nothing.
    const auto text = ReadText(json);
    return text.empty() ? nullptr : ReadRecord(expected, text);
}

bool operator==(const Any& a, const Any& b) {
    if (a.schema != b.schema || a.json != b.json) return false;
    // Without a schema both objects are null and thus equal, so the schema is never dereferenced
    // then.
    return a.object == b.object || EqualRecords(*a.schema, a.object.get(), b.object.get());
}

} // namespace Tavro::Model
