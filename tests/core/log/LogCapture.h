/*
 * Gives a test its own logging setup with one sink that stores events in the order they arrive, so
 * the test can read them back.
 */
#pragma once

#include "core/log/Logging.h"

#include <mutex>

namespace Tavro {

/// Collects all that is logged while it stands.
class LogCapture {
public:
    explicit LogCapture(LogLevel minimum = LogLevel::Verbose) : logging(minimum, {sink}) {}

    const std::vector<LogEvent>& Events() const { return sink->events; }
    std::vector<std::string> Messages() const {
        std::vector<std::string> messages;
        for (auto& event : sink->events)
            messages.push_back(event.message);
        return messages;
    }

private:
    struct Sink : LogSink {
        void Emit(const LogEvent& event) override {
            // Guards writing alone; the readers take no lock, so read once other threads have
            // stopped logging.
            std::lock_guard lock(mutex);
            events.push_back(event);
        }
        std::mutex mutex;
        std::vector<LogEvent> events;
    };
    // Must stay above logging, which is built from it.
    std::shared_ptr<Sink> sink = std::make_shared<Sink>();
    Logging logging;
};

} // namespace Tavro
