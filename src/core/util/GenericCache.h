#pragma once

#include "core/log/Logger.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Event.h"
#include "engine/reactive/Stream.h"

#include <limits>
#include <map>
#include <memory>
#include <string>

namespace Tavro {

/// Keeps what took time to get, for 5 minutes after its last use unless it is made for another time.
template<class T>
class GenericCache {
public:
    static constexpr double untilCleared = std::numeric_limits<double>::infinity();

    explicit GenericCache(double secondsToKeep = 300) : secondsToKeep(secondsToKeep) {}

    /// Gives what is kept under this key, or does the work and keeps its result. Whoever asks while the work
    /// is under way shares it. A failure is told to those who asked, and not kept.
    Engine::Stream<T> GetOrAdd(std::string key, std::function<Engine::Stream<T>()> action) {
        return Engine::Stream<T>(
            [this, key, action](Engine::Lifetime& life, const typename Engine::Stream<T>::Tell& tell) {
                auto& entry = entries[key];
                if (entry.value) {
                    KeepOn(key);
                    return tell({entry.value, nullptr});
                }
                bool first = !entry.arrived;
                if (first) entry.arrived = std::make_shared<Engine::Event<Engine::Outcome<T>>>();
                entry.arrived->Subscribe(life, tell);
                // The work belongs to the cache: the first who asked may lose interest before the others.
                if (first) Begin(key, action);
            });
    }

    /// Forgets all that is kept. What is under way is kept when it arrives.
    void Clear() {
        std::erase_if(entries, [](auto& entry) { return entry.second.value.has_value(); });
    }

private:
    struct Entry {
        std::optional<T> value;
        std::shared_ptr<Engine::Event<Engine::Outcome<T>>> arrived; // while the work is under way
        Engine::Lifetime expiry;                                    // ends with the entry
    };

    void Begin(const std::string& key, const std::function<Engine::Stream<T>()>& action) {
        auto work = Engine::Stream<Engine::Done>::Of({}).Then([action](Engine::Done) { return action(); });
        work.Subscribe(life, [this, key](Engine::Outcome<T> outcome) {
            auto arrived = std::exchange(entries[key].arrived, nullptr);
            entries[key].value = outcome.value;
            if (outcome.value)
                KeepOn(key);
            else
                entries.erase(key);
            arrived->Fire(outcome);
        });
    }

    void KeepOn(const std::string& key) {
        auto& expiry = entries[key].expiry;
        expiry.End();
        if (secondsToKeep == untilCleared) return;
        scheduler->After(expiry, secondsToKeep, [this, key] {
            entries.erase(key);
            log.Debug("Products removed from cache {key}", key);
        });
    }

    inline static const Logger log = LogFactory::Create<GenericCache>();
    double secondsToKeep;
    Engine::Inject<Engine::Scheduler> scheduler;
    std::map<std::string, Entry> entries;
    Engine::Lifetime life;
};

/// The bytes of pictures, by address.
using ImageCache = GenericCache<std::shared_ptr<const std::string>>;

} // namespace Tavro
