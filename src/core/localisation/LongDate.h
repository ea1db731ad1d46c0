#pragma once

#include "core/localisation/LocalizationContext.h"
#include "engine/device/Clock.h"

namespace Tavro {

/// As it stands within a sentence.
std::string MonthName(const LocalizationContext& texts, int month);
/// "05 mayo 2027", "05 May 2027"
std::string DayMonthYear(const LocalizationContext& texts, const Engine::DateTime& date);
/// "05 sep 2027", "05 Sep 2027"
std::string DayShortMonthYear(const LocalizationContext& texts, const Engine::DateTime& date);
/// "5 de mayo de 2027", "May 5, 2027"
std::string LongDate(const LocalizationContext& texts, const Engine::DateTime& date);

} // namespace Tavro
