#include "Describe.h"
#include "LevelResult.h"

#include <algorithm>

namespace Tavro::SandboxParts {

namespace {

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

/// The first practice day with a lesson to do; the last one when all is done.
const Json& CurrentDay(const Json& days, const Account& account) {
    for (const Json& day : days) {
        for (int lesson : day.at("lessons")) {
            if (LessonStatus(account, lesson) != "Completed") return day;
        }
    }
    return days.back();
}

/// Adds what the learner's progress decides to the texts of a practice day.
Json PracticeDay(const Backend& backend, const Account& account, Json told, const Json& day) {
    Json lessons = Json::array();
    std::size_t active = 0;
    for (int lesson : day["lessons"]) {
        lessons.push_back(DescribeCard(backend.library, account, lesson));
        active += active + 1 == lessons.size() && lessons.back()["status"] == "Completed";
    }
    told["number"] = day["number"];
    told["activeLessonIndex"] = std::min(active, lessons.size() - 1);
    told["lessons"] = lessons;
    return told;
}

/// A list of the programme's levels as the starting-level test decided them. Entries are made like the told
/// ones, which count their length in days or in weeks.
Json ListLevels(const Json& told, const std::vector<std::string>& levels, const Json& descriptions) {
    Json list = Json::array();
    for (const std::string& level : levels) {
        const int before = static_cast<int>(list.size());
        Json entry = told.back();
        entry[entry.contains("level") ? "level" : "userLevel"] = level;
        if (entry.contains("description")) entry["description"] = descriptions.at(level);
        const bool inDays = entry.contains("firstPracticeDay");
        const int length = weeksPerLevel * (inDays ? 7 : 1);
        entry[inDays ? "firstPracticeDay" : "firstPracticeWeek"] = before * length + 1;
        entry[inDays ? "lastPracticeDay" : "lastPracticeWeek"] = (before + 1) * length;
        entry["status"] = before == 0 ? "InProgress" : "NotStarted";
        if (entry.contains("progress")) {
            const Json& done = told.front()["progress"]["numerator"];
            entry["progress"] = Ratio(before == 0 ? done.get<std::size_t>() : 0, length);
        }
        list.push_back(entry);
    }
    return list;
}

/// The data of the personalised dashboards, with the programme that this learner's test led to.
Json Programme(const Backend& backend, const Account& account) {
    Json data = ReadJson(backend.dataFolder / "personalised.json");
    const std::string found = FoundLevel(account);
    if (found.empty()) return data;

    const std::vector<std::string> levels = LevelsFrom(found);
    auto decide = [&](Json& list) { list = ListLevels(list, levels, data["levels"]); };
    decide(data["first"]["userProgram"]["userProgramItems"]);
    Json& programme = data["third"]["userProgram"];
    decide(programme["userProgramItems"]);
    decide(programme["bottomDescription"]["details"]["userProgramV3DetailItem"]);
    programme["startingUserLevel"] = programme["currentUserLevel"] = found;
    programme["currentGoalLevel"] = levels.back();
    programme["practiceWeekCount"] = weeksPerLevel * levels.size();
    data["weekOne"]["userData"] = {{"userLevel", found}, {"resultLevels", levels}};
    return data;
}

Reply FirstPersonalised(Backend& backend, Call& call) {
    const Json data = Programme(backend, *call.account);
    const Json& day = CurrentDay(data["days"], *call.account);
    Json answer = data["first"];
    answer["practiceDay"] = PracticeDay(backend, *call.account, answer["practiceDay"], day);
    return answer;
}

Json ThirdPersonalised(const Backend& backend, const Account& account, const Json& data) {
    const Json& day = CurrentDay(data["days"], account);
    Json answer = data["third"];
    answer["practiceDay"] = PracticeDay(backend, account, answer["practiceDay"], day);
    Json& week = answer["practiceWeek"];
    const int number = day["number"], first = week["firstPracticeDay"], last = week["lastPracticeDay"];
    week["activePracticeDay"] = number;
    week["progress"] = Ratio(number - first, last - first + 1);
    return answer;
}

Reply ThirdPersonalisedAlone(Backend& backend, Call& call) {
    return ThirdPersonalised(backend, *call.account, Programme(backend, *call.account));
}

/// The first week has a dashboard of its own until its last step is done.
Reply WeekOne(Backend& backend, Call& call) {
    const Json data = Programme(backend, *call.account);
    Json answer = {{"personalisedDashboard", ThirdPersonalised(backend, *call.account, data)}};
    Json week = data["weekOne"];
    if (call.account->kept.contains("weekOne")) week["state"] = call.account->kept["weekOne"];
    if (week["state"].value("completed", false)) return answer;
    for (Json& group : week["dashboard"]["itemGroups"]) {
        for (Json& item : group["items"]) {
            if (!item.contains("exerciseFlow")) continue;
            Json& lesson = item["exerciseFlow"]["lesson"];
            const Json told = lesson;
            lesson = DescribeCard(backend.library, *call.account, told["lessonId"]);
            lesson.update(told);
        }
    }
    answer["weekOneDashboard"] = week;
    return answer;
}

Reply SaveWeekOne(Backend& backend, Call& call) {
    call.account->kept["weekOne"] = call.body;
    backend.accounts.Save();
    return Json::object();
}

const Operation operations[] = {
    {"POST", "/dashboard", true, ClassicDashboard},
    {"POST", "/personalized-dashboard", true, FirstPersonalised},
    {"POST", "/personalized-dashboard-v3", true, ThirdPersonalisedAlone},
    {"POST", "/weekone-personalized-dashboard", true, WeekOne},
    {"POST", "/week-one-state", true, SaveWeekOne},
};

} // namespace

std::span<const Operation> DashboardOperations() {
    return operations;
}

} // namespace Tavro::SandboxParts
