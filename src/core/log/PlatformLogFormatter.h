#pragma once

#include "core/log/Logging.h"

namespace Tavro {

/// A log line with its coloured prefix on a line of its own: `context`, or the level's name without one.
std::string FormatLogLine(LogLevel level, std::string_view line, std::string_view context);

/// Where a line was logged: the logger's type, the function and the line in the source.
std::string PlaceOf(const LogEvent& event);

} // namespace Tavro
