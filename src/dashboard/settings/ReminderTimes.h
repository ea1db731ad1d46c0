#pragma once

#include "engine/device/Clock.h"
#include "engine/device/TimeDialog.h"

#include <optional>
#include <string_view>

namespace Tavro {

using Engine::TimeOfDay;

/// Whole steps since midnight; from right between two it goes down.
Engine::WallTime RoundToNearest(Engine::WallTime time, std::chrono::minutes step);

/// For learners without a time, in UTC: a little earlier than now, so that tomorrow they are reminded before
/// the hour at which they practised today. In the day's first half hour, as much later than midnight.
TimeOfDay DefaultReminderTime(Engine::WallTime now);

/// "07:30" as the backend writes it; nothing for other texts.
std::optional<TimeOfDay> ParseTimeOfDay(std::string_view text);

/// What clocks here show today at that time of day in UTC.
TimeOfDay UTCTimeSpanToLocal(TimeOfDay utc, const Engine::Clock& clock);

} // namespace Tavro
