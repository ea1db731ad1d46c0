/*
 * Serves the starting-level test: one handler builds its screens from a data file, the other saves
 * the state that the app posts and answers with the levels and goals it leads to. What is saved
 * under "levelTest" comes back with the next `ShowTest`, and `FoundLevel` reads it to build the
 * programme. Until the first save, a starting state is made for each answer and not stored.
 */
#include "Describe.h"
#include "LevelResult.h"
#include "PracticeDays.h"

#include <algorithm>
#include <chrono>
#include <ctime>

namespace Tavro::SandboxParts {

namespace {

/// The last day of so many months from today on, which is the day in the machine's zone, as the app's.
std::string LastDay(const Clock& clock, int months) {
    using namespace std::chrono;
    const std::time_t now = system_clock::to_time_t(clock.Now());
    std::tm local;
    ::localtime_r(&now, &local);
    // Adding the zone's offset before rounding down gives the local date: 23:30 UTC is already the
    // next day in a zone two hours ahead.
    year_month_day next = floor<days>(system_clock::from_time_t(now) + seconds(local.tm_gmtoff));
    next += std::chrono::months(months);
    // Adding months keeps the day's number, which the new month may not have: 31 August plus six
    // months would be 31 February, so the last day of February is taken.
    if (!next.ok()) next = next.year() / next.month() / last;
    // The day before the same date is the last one: six months from 15 January end on 14 July.
    const std::time_t day = system_clock::to_time_t(sys_days(next) - days(1));
    char date[16];
    // `day` is the local date as midnight UTC, so it's read as UTC; the zone's offset would
    // otherwise count twice.
    std::strftime(date, sizeof date, "%Y-%m-%d", std::gmtime(&day));
    return date;
}

/// Where everybody begins.
Json FirstState(const Clock& clock, const Account& account, const std::string& version) {
    return {{"version", version},
            {"guaranteeDate", LastDay(clock, PlanOf(account).months)},
            {"weeklyPracticeDays", PracticeDaysPerWeek(account)},
            {"step", -1},
            {"viewId", -1},
            {"initialLevel", "basic"},
            {"levelFound", false},
            {"completed", false},
            {"inExerciseFlow", false}};
}

Reply ShowTest(Backend& backend, Call& call) {
    const Account& account = *call.account;
    const std::string version = account.features["startingLevelTest"].value("version", "1");
    const std::string name = std::stoi(version) < 4 ? "one-level" : "six-skills";
    Json answer = ReadJson(backend.dataFolder / "level-test" / (name + ".json"));
    for (Json& item : answer["startingLevelDashboard"]["dashboardItems"]) {
        // Holds the fields that differ in version 4. They leave the item in any case, and are laid
        // over it only for that version.
        const Json otherwise = item.value("inVersion4", Json::object());
        item.erase("inVersion4");
        if (version == "4") item.update(otherwise);
    }
    Json& pages = answer["startingLevelItems"];
    for (auto page = pages.begin(); page != pages.end();) {
        const int from = page->value("fromVersion", 1);
        page->erase("fromVersion");
        // `erase` gives the page after the erased one, so only a page that stays needs the step
        // forward.
        page = from > std::stoi(version) ? pages.erase(page) : page + 1;
    }
    answer["startingLevelGoal"] = DescribeGoal(account, backend.library.LevelTest(name));
    answer.erase("goal");
    answer["startingLevelState"] =
        account.kept.value("levelTest", FirstState(backend.clock, account, version));
    return answer;
}

/// Those from the learner's level on; the highest one for who is above them all.
std::vector<const Goal*> GoalsFrom(const std::vector<Goal>& goals, const std::vector<std::string>& levels) {
    std::vector<const Goal*> suitable;
    for (const Goal& goal : goals) {
        if (std::find(levels.begin(), levels.end(), goal.level) != levels.end()) suitable.push_back(&goal);
    }
    // Takes the last goal for the highest, so the library's goals must be in rising order, and
    // there must be at least one.
    if (suitable.empty()) suitable.push_back(&goals.back());
    return suitable;
}

/// Each save tells the programme that the state would lead to. With the last one it's the learner's own.
Reply SaveState(Backend& backend, Call& call) {
    Account& account = *call.account;
    Json state = call.body;
    const std::vector<std::string> levels =
        LevelsFrom(state.value("userLevel", state.at("initialLevel").get<std::string>()));
    const std::vector<const Goal*> goals = GoalsFrom(backend.library.Goals(), levels);

    Json result = {{"resultLevels", Json::array()},
                   {"resultGoals", Json::array()},
                   {"totalPracticeWeekCount", PlanOf(account).weeks}};
    for (const std::string& level : levels)
        result["resultLevels"].push_back({{"order", result["resultLevels"].size() + 1}, {"level", level}});
    for (const Goal* goal : goals)
        result["resultGoals"].push_back(
            {{"order", result["resultGoals"].size() + 1}, {"level", goal->level}, {"name", goal->name}});

    // The results replace fields of the same name in the posted state, so what is kept agrees with
    // the answer.
    state.update(result);
    account.kept["levelTest"] = state;
    Json& completed = account.features["startingLevelTest"]["completed"];
    // Only the first completed save chooses the goal and resets the course. Saving a completed
    // state again leaves the learner's later choice alone.
    if (state.value("completed", false) && completed != true) {
        completed = true;
        account.selectedGoalId = goals.front()->id;
        account.selectedCourseId = 0;
    }
    backend.accounts.Save();
    return result;
}

} // namespace

std::span<const Operation> LevelTestOperations() {
    static const Operation operations[] = {
        {"POST", "/slt-dashboard", true, ShowTest},
        {"POST", "/slt-state", true, SaveState},
    };
    return operations;
}

} // namespace Tavro::SandboxParts
