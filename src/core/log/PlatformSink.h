#pragma once

#include "core/log/Logging.h"

#include <atomic>

namespace Engine {
class Console;
}

namespace Tavro {

/// Writes log lines to the developers' console, with the place in the source.
class PlatformSink : public LogSink {
public:
    explicit PlatformSink(Engine::Console& console) : console(console) {}
    void Emit(const LogEvent& event) override;

    std::atomic<bool> showVerboseLogs = true;
    std::atomic<bool> showInformationLogs = true;

private:
    Engine::Console& console;
};

} // namespace Tavro
