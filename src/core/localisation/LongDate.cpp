#include "core/localisation/LongDate.h"

#include <array>

namespace Tavro {

static constexpr std::array months = {Tr("January"),   Tr("February"), Tr("March"),    Tr("April"),
                                      Tr("May"),       Tr("June"),     Tr("July"),     Tr("August"),
                                      Tr("September"), Tr("October"),  Tr("November"), Tr("December")};

std::string MonthName(const LocalizationContext& texts, int month) {
    return texts.GetString(months.at(size_t(month - 1)));
}

std::string LongDate(const LocalizationContext& texts, const Engine::DateTime& date) {
    return (date.day < 10 ? "0" : "") + std::to_string(date.day) + " " + MonthName(texts, date.month) + " " +
           std::to_string(date.year);
}

} // namespace Tavro
