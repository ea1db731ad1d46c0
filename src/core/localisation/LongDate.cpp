/*
 * Puts dates together from a translated month name, the day and the year. The two forms that begin
 * with the day share one helper and a fixed order, while LongDate leaves the order to the
 * catalogue.
 */
#include "core/localisation/LongDate.h"

#include "core/text/TextUtilities.h"

#include <array>

namespace Tavro {

static constexpr std::array months = {Tr("January"),   Tr("February"), Tr("March"),    Tr("April"),
                                      Tr("May"),       Tr("June"),     Tr("July"),     Tr("August"),
                                      Tr("September"), Tr("October"),  Tr("November"), Tr("December")};

std::string MonthName(const LocalizationContext& texts, int month) {
    // Months count from 1. With 0 the index wraps to a huge size_t, so `at` throws, as it does for
    // 13.
    return texts.GetString(months.at(size_t(month - 1)));
}

static std::string DayMonthYear(const std::string& month, const Engine::DateTime& date) {
    return TextUtilities::TwoDigits(date.day) + " " + month + " " + std::to_string(date.year);
}

std::string DayMonthYear(const LocalizationContext& texts, const Engine::DateTime& date) {
    return DayMonthYear(MonthName(texts, date.month), date);
}

std::string DayShortMonthYear(const LocalizationContext& texts, const Engine::DateTime& date) {
    // Cut after the translation, so "septiembre" gives "sep".
    return DayMonthYear(TextUtilities::FirstThreeCharactersOf(MonthName(texts, date.month)), date);
}

std::string LongDate(const LocalizationContext& texts, const Engine::DateTime& date) {
    // The pattern is itself a catalogue key: a translation can reorder the holes, and a changed
    // literal would no longer find it.
    return texts.GetString("{0} {1}, {2}", MonthName(texts, date.month), date.day, date.year);
}

} // namespace Tavro
