/*
 * Prints a line first and then passes it to the listeners on the same thread, working from a copy
 * of the list taken under the lock.
 */
#include "engine/device/Console.h"

namespace Engine {

void Console::Exception(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::exception& known) {
        Exception(known.what());
    } catch (...) {
        Exception("unknown exception");
    }
}

void Console::Write(const ConsoleLine& line) {
    if (!enabled) return;
    Print(line);
    // Told outside the lock, so that a listener may write a line or end a subscription itself.
    Listeners listeners;
    {
        std::lock_guard lock(shared->mutex);
        listeners = shared->listeners;
    }
    for (auto& listener : listeners)
        (*listener)(line);
}

Subscription Console::Listen(Lifetime& owner, Listener listener) {
    auto entry = std::make_shared<Listener>(std::move(listener));
    std::lock_guard lock(shared->mutex);
    shared->listeners.push_back(entry);
    // Knows the list weakly, so a subscription that outlives the console ends without touching it;
    // `entry` is compared by pointer, which removes just this one.
    return owner.Add([weak = std::weak_ptr(shared), entry] {
        auto shared = weak.lock();
        if (!shared) return;
        std::lock_guard lock(shared->mutex);
        std::erase(shared->listeners, entry);
    });
}

} // namespace Engine
