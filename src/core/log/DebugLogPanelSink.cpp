/*
 * Turns log events and the console's exceptions into marked-up entries with a local time, and
 * keeps them in one bounded queue. Writers and the panel's reads share that queue under a mutex,
 * and readers get copies.
 */
#include "core/log/DebugLogPanelSink.h"

#include "core/log/PlatformLogFormatter.h"
#include "engine/device/Clock.h"
#include "engine/device/Console.h"

#include <algorithm>

namespace Tavro {

DebugLogPanelSink::DebugLogPanelSink(Engine::Console& console, const Engine::Clock& clock) : clock(clock) {
    console.Listen(life, [this](const Engine::ConsoleLine& line) {
        if (line.kind != Engine::ConsoleLine::Kind::Exception) return;
        // The exception's text goes where the logger's name usually stands, so it becomes the
        // coloured heading above its trace.
        EnqueueNewLogEntry(LogLevel::Error,
                           FormatLogLine(LogLevel::Error, "Stacktrace: \n" + line.trace, line.text));
    });
}

void DebugLogPanelSink::Emit(const LogEvent& event) {
    EnqueueNewLogEntry(event.level, FormatLogLine(event.level, event.message, event.source));
}

// The entry is built before the lock is taken, so other threads wait only for the queue.
void DebugLogPanelSink::EnqueueNewLogEntry(LogLevel level, const std::string& message) {
    auto now = clock.Local();
    char time[16];
    std::snprintf(time, sizeof time, "%02d:%02d:%02d", now.hour, now.minute, now.second);
    TavroLogEntry entry{"<b><color=#007AFF>" + std::string(time) + "</color></b>: " + message +
                            "\n<color=#A4A4A4>------------</color>",
                        level};

    std::lock_guard lock(mutex);
    // At 500 entries the oldest makes room first, so the queue never grows beyond that.
    if (lines.size() == maxEntries) lines.pop_front();
    lines.push_back(std::move(entry));
}

std::vector<TavroLogEntry> DebugLogPanelSink::GetLines(LogLevel level) const {
    std::lock_guard lock(mutex);
    bool all = level == LogLevel::Verbose || level == LogLevel::Fatal;
    std::vector<TavroLogEntry> found;
    std::ranges::copy_if(lines, std::back_inserter(found),
                         [&](auto& entry) { return all || entry.level == level; });
    return found;
}

void DebugLogPanelSink::ClearSink() {
    std::lock_guard lock(mutex);
    lines.clear();
}

} // namespace Tavro
