/*
 * Works out reminder times without keeping any state: a default from the present time, a parsed
 * text, and the local equivalent of a time in UTC.
 */
#include "dashboard/settings/ReminderTimes.h"

#include <charconv>

namespace Tavro {

using namespace std::chrono;
using Engine::WallTime;

static constexpr minutes roundedTo{5};
static constexpr minutes ahead{30};

WallTime RoundToNearest(WallTime time, minutes step) {
    auto rest = (time - floor<days>(time)) % milliseconds(step);
    WallTime down = time - rest;
    return rest * 2 <= step ? down : down + step;
}

TimeOfDay DefaultReminderTime(WallTime now) {
    WallTime rounded = RoundToNearest(now, roundedTo);
    // The distance from half past midnight, hence abs: 10:02 is rounded to 10:00 and gives 9:30,
    // while 0:10 gives 0:20.
    hh_mm_ss time(abs(floor<minutes>(rounded - floor<days>(rounded)) - ahead));
    return {int(time.hours().count()), int(time.minutes().count())};
}

std::optional<TimeOfDay> ParseTimeOfDay(std::string_view text) {
    int hour = 0;
    int minute = 0;
    const char* end = text.data() + text.size();
    auto colon = std::from_chars(text.data(), end, hour);
    if (colon.ec != std::errc() || colon.ptr == end || *colon.ptr != ':') return {};
    auto rest = std::from_chars(colon.ptr + 1, end, minute);
    // Parsing stops at the first character that isn't a digit, so "07:30:00" is refused here.
    if (rest.ec != std::errc() || rest.ptr != end) return {};
    if (hour < 0 || hour > 23 || minute < 0 || minute > 59) return {};
    return TimeOfDay{hour, minute};
}

TimeOfDay UTCTimeSpanToLocal(TimeOfDay utc, const Engine::Clock& clock) {
    auto local = clock.Local(floor<days>(clock.Utc()) + hours(utc.hour) + minutes(utc.minute));
    return {local.hour, local.minute};
}

} // namespace Tavro
