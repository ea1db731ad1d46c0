#pragma once

#include "core/log/LogValue.h"

#include <atomic>
#include <initializer_list>
#include <source_location>
#include <span>
#include <vector>

namespace Tavro {

enum class LogLevel { Verbose, Debug, Information, Warning, Error, Fatal };

/// A message with holes, such as "Fetching {url}", and the place in the code that logs it.
struct LogTemplate {
    template<std::convertible_to<std::string_view> T>
    LogTemplate(const T& text, std::source_location where = std::source_location::current())
        : text(text), where(where) {}

    std::string_view text;
    std::source_location where;
};

/// Logs under the name of the type it was made for. Values fill the message's holes in order; a hole without
/// a value stays as it is.
///
///     static constexpr Logger log = LogFactory::Create<ScreenLogin>(); // in the class
///     log.Information("Fetching {url}", url);
class Logger {
public:
    /// `source` as the compiler spells it, with static storage.
    constexpr explicit Logger(std::string_view source) : source(source) {}

    template<class... Values>
    void Verbose(LogTemplate message, const Values&... values) const {
        Log(LogLevel::Verbose, message, values...);
    }
    template<class... Values>
    void Debug(LogTemplate message, const Values&... values) const {
        Log(LogLevel::Debug, message, values...);
    }
    template<class... Values>
    void Information(LogTemplate message, const Values&... values) const {
        Log(LogLevel::Information, message, values...);
    }
    template<class... Values>
    void Warning(LogTemplate message, const Values&... values) const {
        Log(LogLevel::Warning, message, values...);
    }
    template<class... Values>
    void Error(LogTemplate message, const Values&... values) const {
        Log(LogLevel::Error, message, values...);
    }
    void Error(const std::exception& error,
               std::source_location where = std::source_location::current()) const {
        Log(LogLevel::Error, LogTemplate("Exception {exception}", where), error);
    }
    void Error(const std::exception_ptr& error,
               std::source_location where = std::source_location::current()) const {
        Log(LogLevel::Error, LogTemplate("Exception {exception}", where), error);
    }

    /// For levels that are only known while the app runs.
    template<class... Values>
    void Log(LogLevel level, LogTemplate message, const Values&... values) const {
        if (level >= minimum.load(std::memory_order_relaxed))
            Write(level, message, std::initializer_list<LogValue>{LogValue(values)...});
    }
    void Log(LogLevel level, LogTemplate message, const std::vector<LogValue>& values) const {
        if (level >= minimum.load(std::memory_order_relaxed)) Write(level, message, values);
    }

private:
    friend class Logging;

    void Write(LogLevel level, const LogTemplate& message, std::span<const LogValue> values) const;

    static std::atomic<LogLevel> minimum;
    std::string_view source;
};

class LogFactory {
public:
    template<class T>
    static constexpr Logger Create() {
        std::string_view text = __PRETTY_FUNCTION__;
        text.remove_prefix(text.find("T = ") + 4);
        return Logger(text.substr(0, text.find_first_of(";]")));
    }
};

} // namespace Tavro
