/*
 * Finds the provider bound to a contract and makes its object, or hands out the one already made.
 * Making runs inside a Scope, so `Inject` members call back into Resolve and dependencies are
 * finished first. `made` records that order for the destructor, and `making` holds the open
 * requests for error messages.
 */
#include "engine/inject/Container.h"

#include <algorithm>

namespace Engine {

thread_local Container* Container::current = nullptr;

Container::~Container() {
    // The providers hold references too; they must go first so that `made` decides the order.
    contracts.clear();
    inOrder.clear();
    // An object goes before those that it was made from.
    while (!made.empty())
        made.pop_back();
}

Container& Container::Current() {
    if (!current) throw InjectError("An object with injected members was made outside a container");
    return *current;
}

void Container::Set(Key key, Contract contract) {
    // One provider's contracts are set one after another, so comparing with the last entry keeps
    // it single.
    if (inOrder.empty() || inOrder.back() != contract.provider) inOrder.push_back(contract.provider);
    contracts.insert_or_assign(std::move(key), std::move(contract));
}

Container::Any Container::Resolve(const Key& key) {
    auto found = contracts.find(key);
    if (found == contracts.end()) return nullptr;
    // A copy, since making the object may replace this binding.
    Contract contract = found->second;
    Provider& provider = *contract.provider;
    if (provider.one) return contract.cast(provider.one);
    if (provider.making) throw InjectError(provider.name + " needs itself" + Path());

    struct Making {
        Container& container;
        Provider& provider;
        Making(Container& c, Provider& p) : container(c), provider(p) {
            provider.making = true;
            container.making.push_back(&provider);
        }
        // Also runs when `make` throws, so a later attempt isn't mistaken for a cycle.
        ~Making() {
            provider.making = false;
            container.making.pop_back();
        }
    } step(*this, provider);
    Scope scope(*this);
    Any object = provider.make(*this);
    if (provider.shared) {
        provider.one = object;
        made.push_back(object);
    }
    return contract.cast(object);
}

void Container::Start() {
    // A binding that was replaced meanwhile is no longer in use.
    std::vector<std::pair<Key, Provider*>> eager;
    for (auto& provider : inOrder) {
        if (!provider->eager) continue;
        auto use = std::find_if(contracts.begin(), contracts.end(),
                                [&](auto& entry) { return entry.second.provider == provider; });
        if (use != contracts.end()) eager.emplace_back(use->first, provider.get());
    }
    for (auto& [key, provider] : eager)
        Resolve(key);
    // Starting waits until all eager objects are made.
    for (auto& [key, provider] : eager) {
        if (provider->start) provider->start(provider->one.get());
    }
}

void Container::ResolveAll() {
    std::vector<Key> keys;
    for (auto& [key, contract] : contracts)
        keys.push_back(key);
    for (auto& key : keys)
        Resolve(key);
}

std::string Container::Describe(const std::string& type, const std::string& id) {
    return id.empty() ? type : type + " \"" + id + "\"";
}

// Innermost first: if A needs B and B needs A, the message is "A needs itself, needed by B, needed
// by A".
std::string Container::Path() const {
    std::string path;
    for (auto it = making.rbegin(); it != making.rend(); ++it)
        path += ", needed by " + (*it)->name;
    return path;
}

} // namespace Engine
