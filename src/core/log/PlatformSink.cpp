/*
 * Passes each line to the console method that fits its level; Verbose, Debug and Information share
 * Log.
 */
#include "core/log/PlatformSink.h"

#include "core/log/PlatformLogFormatter.h"
#include "engine/device/Console.h"

namespace Tavro {

void PlatformSink::Emit(const LogEvent& event) {
    // Both switches are checked before formatting, so a hidden line costs no string work.
    if (event.level == LogLevel::Verbose && !showVerboseLogs) return;
    if (event.level == LogLevel::Information && !showInformationLogs) return;

    std::string text = FormatLogLine(event.level, event.message, PlaceOf(event));
    switch (event.level) {
    case LogLevel::Warning: return console.Warn(text);
    case LogLevel::Error: return console.Error(text);
    case LogLevel::Fatal: return console.Exception(text);
    default: return console.Log(text);
    }
}

} // namespace Tavro
