/*
 * Answers the dashboard call with all goals of the library, this learner's progress in them, and
 * the goal and course that are selected.
 */
#include "Describe.h"

#include <algorithm>

namespace Tavro::SandboxParts {

namespace {

// Takes the first element when none has the id, as with a selection from another dashboard. The
// list mustn't be empty, because front() has no defined result then.
template<class T>
const T& Selected(const std::vector<T>& all, int id) {
    const auto found = std::find_if(all.begin(), all.end(), [&](const T& one) { return one.id == id; });
    return found == all.end() ? all.front() : *found;
}

Reply ClassicDashboard(Backend& backend, Call& call) {
    const Account& account = *call.account;
    // Lessons of other dashboards may belong to no goal that is shown here.
    const Goal& selected = Selected(backend.library.Goals(), account.selectedGoalId);
    Json answer = {{"goals", Json::array()},
                   {"selectedGoalId", selected.id},
                   {"selectedCourseId", Selected(selected.courses, account.selectedCourseId).id}};
    for (const Goal& goal : backend.library.Goals())
        answer["goals"].push_back(DescribeGoal(account, goal));
    return answer;
}

} // namespace

std::span<const Operation> DashboardOperations() {
    static const Operation operations[] = {
        {"POST", "/dashboard", true, ClassicDashboard},
    };
    return operations;
}

} // namespace Tavro::SandboxParts
