#pragma once

#include "engine/reactive/ErrorHearer.h"
#include "engine/reactive/Lifetime.h"

namespace Engine {

/// Something that happens again and again. Subscribers hear it in the order in which they came, also after
/// one of them has thrown: that is no failure of whoever tells them. Subscribing, ending a subscription and
/// destroying the event itself are all safe while it is being told.
template<class... Args>
class Event {
public:
    using Callback = std::function<void(const Args&...)>;

    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;

    Subscription Subscribe(Lifetime& owner, Callback callback) const {
        auto entry = std::make_shared<Callback>(std::move(callback));
        list->entries.push_back(entry);
        return owner.Add([weakList = std::weak_ptr(list), weakEntry = std::weak_ptr(entry)] {
            auto list = weakList.lock();
            auto entry = weakEntry.lock();
            if (list && entry) list->Remove(entry);
        });
    }

    void Fire(const Args&... args) const {
        FireWhile([] { return true; }, args...);
    }

    /// Stops telling the rest as soon as `goOn` says no.
    template<class GoOn>
    void FireWhile(GoOn goOn, const Args&... args) const {
        struct Telling {
            std::shared_ptr<List> list;
            explicit Telling(std::shared_ptr<List> l) : list(std::move(l)) { ++list->telling; }
            ~Telling() {
                if (--list->telling == 0) std::erase(list->entries, nullptr);
            }
        } telling(list);
        auto& entries = telling.list->entries;
        ErrorHearer errors;
        // Those who subscribe meanwhile hear the next one.
        for (size_t i = 0, n = entries.size(); i < n && goOn(); ++i) {
            if (auto callback = entries[i]) Attempt([&] { (*callback)(args...); });
        }
        errors.Rethrow();
    }

private:
    struct List {
        std::vector<std::shared_ptr<Callback>> entries;
        int telling = 0;

        void Remove(const std::shared_ptr<Callback>& entry) {
            for (auto it = entries.begin(); it != entries.end(); ++it) {
                if (*it != entry) continue;
                if (telling)
                    *it = nullptr;
                else
                    entries.erase(it);
                return;
            }
        }
    };
    std::shared_ptr<List> list = std::make_shared<List>();
};

} // namespace Engine
