#pragma once

#include "core/log/Logger.h"

#include <memory>
#include <vector>

namespace Tavro {

struct LogEvent {
    LogLevel level;
    std::string message;
    /// The logger's type, such as "Tavro.UI.ScreenLogin".
    std::string source;
    std::source_location where;
};

/// Where log lines go. Called on the thread that logs.
class LogSink {
public:
    virtual ~LogSink() = default;
    virtual void Emit(const LogEvent& event) = 0;
};

/// The one way that all log lines take. Loggers are made before it is set up, so they look for it only when
/// they have something to log.
class Logging {
public:
    using Sinks = std::vector<std::shared_ptr<LogSink>>;

    /// Takes the place of what was installed before. Without sinks nothing is logged.
    static void Install(LogLevel minimum, Sinks sinks);
    static void Emit(const LogEvent& event);
};

/// Fills holes such as `{url}`, `{@user}` or `{0}` with the values in order; `{{` and `}}` stand for braces.
std::string FillTemplate(std::string_view text, std::span<const LogValue> values);

} // namespace Tavro
