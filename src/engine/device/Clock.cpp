/*
 * Derives steady time from a subclass's `Seconds()` less the frozen spans, and app time from the
 * steady time between two ticks; it also converts dates.
 */
#include "engine/device/Clock.h"

namespace Engine {

using namespace std::chrono;

DateTime DateTime::Of(WallTime time) {
    auto dayStart = floor<days>(time);
    year_month_day date(dayStart);
    hh_mm_ss clock(time - dayStart);
    return {int(date.year()),
            int(unsigned(date.month())),
            int(unsigned(date.day())),
            int(clock.hours().count()),
            int(clock.minutes().count()),
            int(clock.seconds().count()),
            int(clock.subseconds().count())};
}

WallTime DateTime::AsUtc() const {
    sys_days date = std::chrono::year(year) / std::chrono::month(unsigned(month)) / 1;
    // The day is added as a count, so April 31 comes out as May 1.
    return date + days(day - 1) + hours(hour) + minutes(minute) + seconds(second) + milliseconds(millisecond);
}

double Clock::Steady() const {
    double stopped = frozenAt;
    return stopped == running ? Seconds() - leftOut : stopped;
}

void Clock::SetFrozen(bool frozen) {
    if (frozen == (frozenAt != running)) return;
    // Frozen at 10 and resumed when `Seconds()` says 100, it leaves out 90, and steady time goes
    // on from 10.
    if (!frozen) leftOut = Seconds() - frozenAt;
    frozenAt = frozen ? Steady() : running;
}

void Clock::Tick() {
    double steady = Steady();
    delta = lastSteady < 0 ? 0 : float((steady - lastSteady) * scale);
    lastSteady = steady;
    time += delta;
}

} // namespace Engine
