/*
 * Reckons in local calendar days rather than hours. A programme of three months that begins on 15
 * March ends on 14 June, at the same time of day.
 */
#include "onboarding/questionnaire/QuestionnaireDates.h"

#include <algorithm>
#include <chrono>

namespace Tavro {

Engine::DateTime MonthsLater(Engine::DateTime from, int months) {
    using namespace std::chrono;
    // The sum carries into the next year: 30 November and 3 months give February, where day 30
    // becomes 28 or 29.
    auto month = year{from.year} / from.month + std::chrono::months(months);
    auto last = month / std::chrono::last;
    from.year = int(month.year());
    from.month = int(unsigned(month.month()));
    from.day = std::min(from.day, int(unsigned(last.day())));
    return from;
}

Engine::WallTime EndOfProgram(const Engine::Clock& clock, int months) {
    Engine::DateTime end = MonthsLater(clock.Local(), months);
    --end.day; // not 24 hours: clocks may switch that night
    return clock.FromLocal(end);
}

Model::Date DateOf(const Engine::DateTime& time) {
    return {time.year, time.month, time.day};
}

std::string Iso8601(const Engine::DateTime& utc) {
    constexpr int64_t ticksPerSecond = 10'000'000;
    // 01:02:03 is 3723 seconds, which makes 37,230,000,000 ticks.
    int64_t seconds = (utc.hour * 60 + utc.minute) * 60 + utc.second;
    return Model::DateTime{DateOf(utc), seconds * ticksPerSecond, 0}.ToString();
}

} // namespace Tavro
