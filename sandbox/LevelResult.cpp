/*
 * Reads what the questionnaire and the starting-level test left in the account, and falls back on
 * defaults where an answer is missing.
 */
#include "LevelResult.h"

#include <algorithm>

namespace Tavro::SandboxParts {

std::vector<std::string> LevelsFrom(const std::string& level) {
    static const std::vector<std::string> levels = {"beginner",     "elementary",        "basic",
                                                    "intermediate", "upperintermediate", "advanced"};
    const auto first = std::find(levels.begin(), levels.end(), level);
    // Refusing an unknown level means that the result is never empty: "intermediate" gives three
    // levels, "advanced" just itself.
    if (first == levels.end()) throw Refusal(400, "no such level");
    return {first, levels.end()};
}

Plan PlanOf(const Account& account) {
    Plan plan;
    const Json answers = account.kept.value("questionnaire", Json::object());
    if (const Json chosen = answers.value("studySchedule", Json()); chosen.is_object()) {
        plan.months = chosen.value("months", plan.months);
        plan.weeks = chosen.value("weeks", plan.weeks);
    }
    return plan;
}

std::string FoundLevel(const Account& account) {
    const Json state = account.kept.value("levelTest", Json::object());
    // A level saved halfway through the test doesn't count until "completed" is true.
    return state.value("completed", false) ? state.value("userLevel", "") : "";
}

} // namespace Tavro::SandboxParts
