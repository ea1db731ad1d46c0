#pragma once

#include "core/log/Logging.h"
#include "engine/reactive/Lifetime.h"

#include <deque>
#include <mutex>

namespace Engine {
class Clock;
class Console;
} // namespace Engine

namespace Tavro {

struct TavroLogEntry {
    /// With its time, as markup.
    std::string message;
    LogLevel level;
};

/// Keeps the latest lines for a panel inside the app, and the engine's own exceptions with them.
class DebugLogPanelSink : public LogSink {
public:
    static constexpr size_t maxEntries = 500;

    DebugLogPanelSink(Engine::Console& console, const Engine::Clock& clock);
    void Emit(const LogEvent& event) override;

    /// Oldest first: those of the level, or all of them for `Verbose` and `Fatal`.
    std::vector<TavroLogEntry> GetLines(LogLevel level) const;
    void ClearSink();

private:
    void EnqueueNewLogEntry(LogLevel level, const std::string& message);

    const Engine::Clock& clock;
    mutable std::mutex mutex;
    std::deque<TavroLogEntry> lines;
    Engine::Lifetime life;
};

} // namespace Tavro
