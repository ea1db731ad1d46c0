#pragma once

#include "Accounts.h"

#include <vector>

namespace Tavro::SandboxParts {

/// The levels of a programme that begins at this one.
std::vector<std::string> LevelsFrom(const std::string& level);

/// The last practice week of each of so many levels, which share those of the plan that the learner chose.
std::vector<int> LastWeeks(const Account& account, size_t levels);

/// What a completed starting-level test found; empty without one.
std::string FoundLevel(const Account& account);

} // namespace Tavro::SandboxParts
