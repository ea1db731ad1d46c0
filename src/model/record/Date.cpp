/*
 * Reads and writes dates and times in ISO 8601 form. The Take functions each consume their part
 * from the front of one shared view, so a parser chains them in the order of the text and then
 * checks that nothing is left. A failed step may leave the view and its output half changed, which
 * is why both Parse functions fill a local value and drop it on failure.
 */
#include "model/record/Date.h"

#include <chrono>
#include <cstdio>

namespace Tavro::Model {
namespace {

constexpr std::int64_t TicksPerSecond = 10'000'000;

// Takes exactly so many digits off the front.
bool TakeNumber(std::string_view& text, int digits, int& number) {
    number = 0;
    for (int i = 0; i < digits; ++i) {
        if (text.empty() || text[0] < '0' || text[0] > '9') return false;
        number = number * 10 + (text[0] - '0');
        text.remove_prefix(1);
    }
    return true;
}

bool Take(std::string_view& text, char c) {
    if (!text.starts_with(c)) return false;
    text.remove_prefix(1);
    return true;
}

bool TakeDate(std::string_view& text, Date& date) {
    if (!TakeNumber(text, 4, date.year) || !Take(text, '-') || !TakeNumber(text, 2, date.month) ||
        !Take(text, '-') || !TakeNumber(text, 2, date.day))
        return false;
    using namespace std::chrono;
    // Year 0 is valid to chrono and has to be refused separately. Month lengths and leap years are
    // left to ok(), which turns down 2023-02-29.
    return date.year > 0 && year_month_day(year(date.year), month(date.month), day(date.day)).ok();
}

bool TakeTime(std::string_view& text, std::int64_t& ticks) {
    int hours = 0, minutes = 0, seconds = 0;
    if (!TakeNumber(text, 2, hours) || !Take(text, ':') || !TakeNumber(text, 2, minutes)) return false;
    // Seconds may be missing, but a second colon demands them.
    if (Take(text, ':') && !TakeNumber(text, 2, seconds)) return false;
    if (hours > 23 || minutes > 59 || seconds > 59) return false;
    // The long long factor widens the whole sum: a day has 864 billion ticks, far more than an int
    // holds.
    ticks = (hours * 3600LL + minutes * 60 + seconds) * TicksPerSecond;

    if (Take(text, '.')) {
        if (text.empty() || text[0] < '0' || text[0] > '9') return false;
        // The first digit is worth 1,000,000 ticks, so .25 adds 2,500,000. After seven digits the
        // unit is 0, and further digits are consumed without effect.
        for (auto unit = TicksPerSecond / 10; !text.empty() && text[0] >= '0' && text[0] <= '9'; unit /= 10) {
            ticks += unit * (text[0] - '0');
            text.remove_prefix(1);
        }
    }
    return true;
}

bool TakeOffset(std::string_view& text, std::optional<int>& offsetMinutes) {
    // Leaves the offset absent, which means local time and differs from the 0 that Z gives.
    if (text.empty()) return true;
    if (Take(text, 'Z')) {
        offsetMinutes = 0;
        return true;
    }
    const bool west = text[0] == '-';
    int hours = 0, minutes = 0;
    if (!(Take(text, '+') || Take(text, '-')) || !TakeNumber(text, 2, hours)) return false;
    // The colon is optional, and so are the minutes: +05:30 and +0530 give 330, +05 gives 300.
    Take(text, ':');
    if (!text.empty() && !TakeNumber(text, 2, minutes)) return false;
    if (hours > 14 || minutes > 59) return false;
    offsetMinutes = (west ? -1 : 1) * (hours * 60 + minutes);
    return true;
}

template<class... Args>
std::string Format(const char* format, Args... args) {
    char text[64];
    return {text, text + std::snprintf(text, sizeof text, format, args...)};
}

} // namespace

std::optional<Date> Date::Parse(std::string_view text) {
    Date date;
    return TakeDate(text, date) && text.empty() ? std::optional(date) : std::nullopt;
}

std::string Date::ToString() const {
    return Format("%04d-%02d-%02d", year, month, day);
}

std::optional<DateTime> DateTime::Parse(std::string_view text) {
    DateTime time;
    if (!TakeDate(text, time.date)) return std::nullopt;
    if (text.empty()) return time;
    if (!Take(text, 'T') || !TakeTime(text, time.ticks) || !TakeOffset(text, time.offsetMinutes) ||
        !text.empty())
        return std::nullopt;
    return time;
}

std::string DateTime::ToString() const {
    const auto seconds = static_cast<int>(ticks / TicksPerSecond);
    auto text = date.ToString() + Format("T%02d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);

    if (const auto fraction = static_cast<int>(ticks % TicksPerSecond)) {
        text += Format(".%07d", fraction);
        // The fraction isn't 0 here, so the search stops at a digit before the point: .2500000
        // becomes .25.
        text.erase(text.find_last_not_of('0') + 1);
    }

    if (offsetMinutes == 0) return text + 'Z';
    if (!offsetMinutes) return text;
    // The sign is written once, apart from the numbers: -210 becomes -03:30.
    const int distance = *offsetMinutes < 0 ? -*offsetMinutes : *offsetMinutes;
    return text + Format("%c%02d:%02d", *offsetMinutes < 0 ? '-' : '+', distance / 60, distance % 60);
}

} // namespace Tavro::Model
