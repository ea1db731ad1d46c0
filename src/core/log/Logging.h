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

/// While one stands, log lines go to its sinks; the latest counts. Loggers are made before any stands, so
/// they look for it only when they have something to log. Without one nothing is logged.
class Logging {
public:
    using Sinks = std::vector<std::shared_ptr<LogSink>>;

    Logging(LogLevel minimum, Sinks sinks);
    ~Logging();
    Logging(const Logging&) = delete;
    Logging& operator=(const Logging&) = delete;

    static void Emit(const LogEvent& event);

private:
    LogLevel minimum;
    std::shared_ptr<const Sinks> sinks;
};

/// Fills holes such as `{url}`, `{@user}` or `{0}` with the values in order; `{{` and `}}` stand for braces.
std::string FillTemplate(std::string_view text, std::span<const LogValue> values);

} // namespace Tavro
