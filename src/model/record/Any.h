#pragma once

#include "model/record/List.h"
#include "model/record/Ref.h"

namespace Tavro::Model {

// Holds nothing, a record of any type, or a JSON value as the backend sent it.
class Any {
public:
    Any() = default;
    Any(std::nullptr_t) {}
    template<class R>
    Any(const Ref<R>& record) : object(record.object), schema(record ? &R::Schema() : nullptr) {}

    static Any FromText(std::string_view text);   // the JSON value is a text
    static Any FromJson(std::string_view json);   // throws JsonError
    static Any FromCheckedJson(std::string json); // known to be sound and compact

    explicit operator bool() const { return schema || !json.empty(); }

    // The record; or one read from the JSON value, or from the JSON that a text value holds. Nothing gives
    // nothing; a record of another type or an unreadable value throws JsonError.
    template<class R>
    Ref<R> As() const {
        return Ref<R>(Read(R::Schema()));
    }

    template<class R>
    bool Holds() const {
        return schema == &R::Schema();
    }

    const RecordSchema* Schema() const { return schema; } // of the record held, if one is
    const void* Record() const { return object.get(); }
    const std::string& Json() const { return json; } // compact; empty where no JSON value is held

    friend bool operator==(const Any& a, const Any& b);

private:
    std::shared_ptr<void> Read(const RecordSchema& expected) const;

    std::shared_ptr<void> object;
    const RecordSchema* schema = nullptr;
    std::string json;
};

struct MapEntry {
    std::string key;
    Any value;

    bool operator==(const MapEntry&) const = default;
};

// Keys keep their order.
using Map = List<MapEntry>;

} // namespace Tavro::Model
