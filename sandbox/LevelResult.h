#pragma once

#include "Accounts.h"

#include <vector>

namespace Tavro::SandboxParts {

/// The levels of a programme that begins at this one.
std::vector<std::string> LevelsFrom(const std::string& level);

/// How long a programme takes: by the plan that the learner chose in the questionnaire.
struct Plan {
    int months = 6;
    int weeks = 24; ///< with practice
};
Plan PlanOf(const Account& account);

/// What a completed starting-level test found; empty without one.
std::string FoundLevel(const Account& account);

} // namespace Tavro::SandboxParts
