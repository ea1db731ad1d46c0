#pragma once

#include "engine/inject/Container.h"

#include <algorithm>
#include <cstddef>

namespace Engine {

/// Lets a text stand among template arguments: `Inject<Validator, "email">`.
template<size_t N>
struct Id {
    char text[N]{};
    constexpr Id(const char (&literal)[N]) { std::copy_n(literal, N, text); }
};

/// A collaborator. It is there as soon as the object that holds it is being made.
template<class T, Id id = "">
class Inject {
public:
    Inject() : object(Container::Current().Get<T>(id.text)) {}
    /// For objects that are made by hand.
    Inject(std::shared_ptr<T> object) : object(std::move(object)) {}

    T* operator->() const { return object.get(); }
    T& operator*() const { return *object; }
    const std::shared_ptr<T>& Shared() const { return object; }

private:
    std::shared_ptr<T> object;
};

/// A collaborator that is looked for at its first use, so that two services can know each other.
template<class T, Id id = "">
class InjectLazy {
public:
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (!object) {
            auto found = container->template Get<T>(id.text);
            object = found.get();
            // Only an object that is nobody else's is held: two services that hold each other would never go.
            if (found.use_count() == 1) own = std::move(found);
        }
        return *object;
    }

private:
    Container* container = &Container::Current();
    mutable T* object = nullptr;
    mutable std::shared_ptr<T> own;
};

} // namespace Engine
