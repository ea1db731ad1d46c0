#include "LevelResult.h"

#include <algorithm>

namespace Tavro::SandboxParts {

std::vector<std::string> LevelsFrom(const std::string& level) {
    static const std::vector<std::string> levels = {"beginner",     "elementary",        "basic",
                                                    "intermediate", "upperintermediate", "advanced"};
    const auto first = std::find(levels.begin(), levels.end(), level);
    if (first == levels.end()) throw Refusal(400, "no such level");
    return {first, levels.end()};
}

std::vector<int> LastWeeks(const Account& account, size_t levels) {
    constexpr int perLevelWithoutPlan = 12;
    const int count = int(levels);
    const Json answers = account.kept.value("questionnaire", Json::object());
    const Json plan = answers.value("studySchedule", Json());
    const int planned = plan.is_object() ? plan.value("weeks", 0) : 0;
    const int weeks = std::max(planned ? planned : perLevelWithoutPlan * count, count);
    std::vector<int> last;
    for (int level = 1; level <= count; ++level)
        last.push_back(weeks * level / count);
    return last;
}

std::string FoundLevel(const Account& account) {
    const Json state = account.kept.value("levelTest", Json::object());
    return state.value("completed", false) ? state.value("userLevel", "") : "";
}

} // namespace Tavro::SandboxParts
