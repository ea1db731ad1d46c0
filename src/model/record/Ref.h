#pragma once

#include "model/record/Text.h"

#include <cstddef>
#include <memory>

namespace Tavro::Model {

struct RecordSchema;

std::string_view NameOf(const RecordSchema& schema);
bool EqualRecords(const RecordSchema& schema, const void* a, const void* b);

// What generic code sees of a reference: the record, whatever its type.
struct RefBase {
    std::shared_ptr<void> object;
};

// A record that several holders share, or nothing. Compares by value.
template<class T>
class Ref : public RefBase {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    explicit Ref(std::shared_ptr<void> record) : RefBase{std::move(record)} {}

    explicit operator bool() const { return object != nullptr; }
    T* Get() const { return static_cast<T*>(object.get()); }
    T* operator->() const { return &Present(); }
    T& operator*() const { return Present(); }

    // Whether both are the very same record, not just an equal one.
    bool Is(const Ref& other) const { return object == other.object; }

    friend bool operator==(const Ref& a, const Ref& b) {
        if (a.object == b.object) return true;
        return a.object && b.object && EqualRecords(T::Schema(), a.object.get(), b.object.get());
    }
    friend bool operator==(const Ref& a, std::nullptr_t) { return !a.object; }

private:
    T& Present() const {
        if (!object) ThrowAbsent(NameOf(T::Schema()));
        return *static_cast<T*>(object.get());
    }
};

} // namespace Tavro::Model
