#pragma once

#include <memory>
#include <stdexcept>

namespace Engine {

/// Something that handles can point to.
class Trackable {
public:
    Trackable() = default;
    Trackable(const Trackable&) = delete;
    Trackable& operator=(const Trackable&) = delete;

protected:
    ~Trackable() = default;
    /// Empties all handles now, ahead of the destructor.
    void Expire() { sign.reset(); }

private:
    template<class T>
    friend class Handle;
    std::shared_ptr<char> sign = std::make_shared<char>();
};

/// A weak handle: empty once its target is destroyed. What outlives a call holds one of these, not a pointer.
template<class T>
class Handle {
public:
    Handle() = default;
    Handle(std::nullptr_t) {}
    Handle(T* target) : target(target) {
        if (target) sign = target->sign;
    }
    Handle(T& target) : Handle(&target) {}
    template<class U>
    requires std::is_convertible_v<U*, T*> Handle(const Handle<U>& other)
        : Handle(static_cast<T*>(other.Get())) {}

    T* Get() const { return sign.expired() ? nullptr : target; }
    explicit operator bool() const { return !sign.expired(); }
    T& operator*() const {
        if (sign.expired()) throw std::logic_error("Use of a handle whose target is gone");
        return *target;
    }
    T* operator->() const { return &**this; }

    friend bool operator==(const Handle& a, const Handle& b) { return a.Get() == b.Get(); }

private:
    T* target = nullptr;
    std::weak_ptr<char> sign;
};

} // namespace Engine
