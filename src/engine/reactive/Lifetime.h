#pragma once

#include "engine/reactive/Alive.h"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace Engine {

/// One tie between a source and a callback. It ends once; what the callback holds is let go then.
class Subscription {
public:
    Subscription() = default;
    explicit Subscription(std::function<void()> onEnd);

    void End();
    bool Active() const { return tie && tie->active; }

private:
    struct Tie {
        std::function<void()> onEnd;
        std::optional<Alive<Subscription>> active{std::in_place}; ///< until it ends
    };
    std::shared_ptr<Tie> tie;
};

/// Owns subscriptions and ends them when it ends itself. Every subscription asks for one, so that none can
/// outlive the object that its callback talks to.
class Lifetime {
public:
    Lifetime() = default;
    Lifetime(const Lifetime&) = delete;
    Lifetime& operator=(const Lifetime&) = delete;
    ~Lifetime() { End(); }

    Subscription Add(Subscription subscription);
    /// Calls `onEnd` when this lifetime ends, or earlier when the returned subscription does.
    Subscription Add(std::function<void()> onEnd) { return Add(Subscription(std::move(onEnd))); }

    /// Ends all that was added, newest first. The lifetime can be used again afterwards.
    void End();

private:
    std::vector<Subscription> subscriptions;
    size_t pruneAt = 16;
};

} // namespace Engine
