#pragma once

#include "engine/reactive/Event.h"

#include <utility>

namespace Engine {

/// A value that tells when it changes. Hand it out as `const Property<T>&` to let others only read and
/// listen.
template<class T>
class Property {
public:
    using Callback = typename Event<T>::Callback;

    Property() : state(std::make_shared<State>()) {}
    explicit Property(T initial) : Property() { state->value = std::move(initial); }
    Property(Property&&) = default;
    Property& operator=(Property&&) = default;

    const T& Get() const { return state->value; }

    /// Tells subscribers only when the new value differs.
    void Set(T value) {
        if (state->value == value) return;
        state->value = std::move(value);
        Notify();
    }

    /// Tells the new value in any case.
    void Renew(T value) {
        state->value = std::move(value);
        Notify();
    }

    /// Tells the present value again, for values that were changed in place.
    void Notify() const {
        auto keep = state;
        int version = ++keep->version;
        // A subscriber that sets a new value has told everybody that one already.
        keep->changed.FireWhile([&] { return keep->version == version; }, keep->value);
    }

    /// Calls back with the present value at once, then with each change.
    Subscription Subscribe(Lifetime& owner, Callback callback) const {
        auto keep = state;
        auto subscription = Changes(owner, callback);
        callback(keep->value);
        return subscription;
    }

    /// Calls back with each change.
    Subscription Changes(Lifetime& owner, Callback callback) const {
        return state->changed.Subscribe(owner, std::move(callback));
    }

private:
    struct State {
        T value{};
        Event<T> changed;
        int version = 0;
    };
    std::shared_ptr<State> state;
};

} // namespace Engine
