#pragma once

#include "engine/device/Clock.h"
#include "model/record/Date.h"

#include <string>

namespace Tavro {

/// The last day of a month stands in for those that it doesn't have.
Engine::DateTime MonthsLater(Engine::DateTime from, int months);
/// The last moment of a programme that begins now: so many months, less a day.
Engine::WallTime EndOfProgram(const Engine::Clock& clock, int months);

Model::Date DateOf(const Engine::DateTime& time);
std::string Iso8601(const Engine::DateTime& utc);

} // namespace Tavro
