#pragma once

#include "core/localisation/LocalizationContext.h"
#include "engine/device/Clock.h"

namespace Tavro {

std::string MonthName(const LocalizationContext& texts, int month);
/// "05 mayo 2026"
std::string LongDate(const LocalizationContext& texts, const Engine::DateTime& date);

} // namespace Tavro
