#pragma once

#include "engine/scene/Handle.h"
#include "ui/Engine.h"

#include <functional>
#include <utility>

namespace Tavro::UI {

/// A callback that isn't called any more once the object that it talks to is gone:
///
///     audio->PlayAudio(item->audio, {*this, [this](auto state) { ... }});
template<class... Args>
class OwnedCallback {
public:
    OwnedCallback() = default;
    OwnedCallback(Trackable& owner, std::function<void(Args...)> call)
        : owner(owner), call(std::move(call)) {}

    void operator()(Args... args) const {
        if (!call || !owner) return;
        auto keep = call; // what is called may let go of this very callback
        keep(args...);
    }

private:
    Handle<Trackable> owner;
    std::function<void(Args...)> call;
};

} // namespace Tavro::UI
