#pragma once

#include "engine/reactive/Property.h"

namespace Tavro::Client {

/// Ends calls before their answer comes. Copies are one: the caller keeps one and hands the other to the
/// call, which then ends at once with "A task was canceled.". Belongs to the main thread.
class Cancellation {
public:
    void Cancel() const { cancelled->Set(true); }
    bool Cancelled() const { return cancelled->Get(); }
    Engine::Subscription OnCancel(Engine::Lifetime& owner, std::function<void()> callback) const {
        return cancelled->Changes(owner, [callback = std::move(callback)](bool) { callback(); });
    }

private:
    std::shared_ptr<Engine::Property<bool>> cancelled = std::make_shared<Engine::Property<bool>>(false);
};

} // namespace Tavro::Client
