#pragma once

#include "Accounts.h"

#include <vector>

namespace Tavro::SandboxParts {

constexpr int weeksPerLevel = 12;

/// The levels of a programme that begins at this one.
std::vector<std::string> LevelsFrom(const std::string& level);

/// What a completed starting-level test found; empty without one.
std::string FoundLevel(const Account& account);

} // namespace Tavro::SandboxParts
