/*
 * Ends ties between sources and callbacks, singly or with their owner. Copies of a subscription
 * share one tie, so ending one ends them all.
 */
#include "engine/reactive/Lifetime.h"

#include "engine/reactive/ErrorHearer.h"

#include <algorithm>
#include <utility>

namespace Engine {

Subscription::Subscription(std::function<void()> onEnd) : tie(std::make_shared<Tie>()) {
    tie->onEnd = std::move(onEnd);
}

void Subscription::End() {
    if (!Active()) return;
    // Inactive before the callback runs, so that an `End` from within it returns at once.
    tie->active.reset();
    // Moved out first: the callback may drop the last reference to this subscription.
    if (auto onEnd = std::exchange(tie->onEnd, nullptr)) Attempt(onEnd);
}

Subscription Lifetime::Add(Subscription subscription) {
    if (subscriptions.size() >= pruneAt) {
        std::erase_if(subscriptions, [](const Subscription& s) { return !s.Active(); });
        // Ten left active out of 16 put the next sweep at 20, which keeps sweeps rare as the list
        // grows.
        pruneAt = std::max<size_t>(16, subscriptions.size() * 2);
    }
    subscriptions.push_back(subscription);
    return subscription;
}

void Lifetime::End() {
    while (!subscriptions.empty()) {
        Subscription last = std::move(subscriptions.back());
        // Taken off before it ends, as its callback may add to this lifetime; the loop ends those
        // too.
        subscriptions.pop_back();
        last.End();
    }
}

} // namespace Engine
