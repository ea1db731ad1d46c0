#pragma once

#include "engine/scene/Handle.h"

#include <functional>
#include <utility>

namespace Tavro {

/// A callback that belongs to an object, as a screen. Once that is gone, the callback counts as not set:
///
///     authenticate->actionHideSpinner.Set(*this, [this] { spinner->Hide(); });
template<class... Args>
class BoundAction {
public:
    using Action = std::function<void(Args...)>;

    BoundAction() = default;
    BoundAction(Engine::Trackable& owner, Action action) : owner(owner), action(std::move(action)) {}

    void Set(Engine::Trackable& newOwner, Action newAction) { *this = {newOwner, std::move(newAction)}; }
    void Clear() { *this = {}; }

    explicit operator bool() const { return owner && action; }
    /// Does nothing when it isn't set.
    void operator()(Args... args) const {
        if (!*this) return;
        auto keep = action; // what is called may set or clear this very action
        keep(args...);
    }

private:
    Engine::Handle<Engine::Trackable> owner;
    Action action;
};

} // namespace Tavro
