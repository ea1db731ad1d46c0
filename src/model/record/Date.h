#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Tavro::Model {

// A calendar date. The first day of year 1 means that none was given.
struct Date {
    int year = 1;
    int month = 1;
    int day = 1;

    static std::optional<Date> Parse(std::string_view text); // exactly "yyyy-MM-dd"
    std::string ToString() const;

    auto operator<=>(const Date&) const = default;
};

// A date with a time of day, in UTC, at a fixed distance from it, or in an unnamed local time.
struct DateTime {
    Date date;
    std::int64_t ticks = 0; // since midnight, 100 nanoseconds each
    std::optional<int> offsetMinutes;

    static std::optional<DateTime> Parse(std::string_view text); // ISO 8601
    std::string ToString() const;

    bool operator==(const DateTime&) const = default;
};

} // namespace Tavro::Model
