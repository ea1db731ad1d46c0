/*
 * Builds the personalised dashboards by filling texts from a data file with numbers from a
 * `Programme` and lesson statuses from the account. Versions 1 and 2 have a dashboard of their
 * own; the one of version 3 also serves later versions, which show another beside it during the
 * first week. That week's steps are filtered and numbered, then the next one is found, and only
 * then are they described, as each stage needs what the one before left. Only `SaveWeekOne`
 * changes the stored account.
 */
#include "Describe.h"
#include "PracticeDays.h"

#include <algorithm>

namespace Tavro::SandboxParts {

namespace {

Json Texts(const Backend& backend) {
    return ReadJson(backend.dataFolder / "personalised.json");
}

/// Adds to the texts of a practice day its lessons, of which the first unfinished one is active.
void AddLessons(Json& practiceDay, const Backend& backend, const Account& account, int day) {
    Json lessons = Json::array();
    std::size_t active = 0;
    for (int lesson : LessonsOfDay(backend, day)) {
        const std::string status = StatusIn(account.dayLessons, std::to_string(lesson));
        // `active` moves on only while it equals the number of lessons before this one, that is,
        // while all of them are completed. Completed, not started, completed gives 1.
        if (active == lessons.size() && status == "Completed") ++active;
        lessons.push_back(DescribeCard(backend.library, lesson, status));
    }
    practiceDay["number"] = day;
    // With three lessons all completed `active` is 3, so the last index, 2, is used. On a day
    // without lessons the subtraction wraps round to a huge number and the minimum is still 0.
    practiceDay["activeLessonIndex"] = std::min(active, lessons.size() - 1);
    practiceDay["lessons"] = lessons;
}

// ---- Versions 1 and 2

Reply FirstPersonalised(Backend& backend, Call& call) {
    const Account& account = *call.account;
    const Json texts = Texts(backend);
    const Json& own = texts["first"];
    const Programme programme(account);

    Json answer = own["dashboard"];
    AddLessons(answer["practiceDay"], backend, account, programme.Day());
    const int goal = PracticeDaysPerWeek(account);
    // Days beyond the goal don't count: five days done with a goal of three give three of three.
    answer["weeklyGoal"]["progress"] = Ratio(std::min(programme.DaysOfWeek().done, goal), goal);
    for (const Programme::Level& level : programme.levels) {
        const Stretch days = programme.DaysOf(level);
        Json item = own["level"];
        item["userLevel"] = level.name;
        // The first dashboard's own description wins over the shared one. The shared one is looked
        // up either way, so the texts must have it for each level of the programme.
        item["description"] = own["levels"].value(level.name, texts["levels"][level.name]);
        item["firstPracticeDay"] = days.first;
        item["lastPracticeDay"] = days.last;
        item["progress"] = days.Progress();
        item["status"] = days.status;
        answer["userProgram"]["userProgramItems"].push_back(item);
    }
    return answer;
}

// ---- Version 3, and later ones after the first week

Json PracticeWeek(Json week, const Programme& programme) {
    // The days are counted from the start of the programme, not of the week: week 2 runs from day
    // 8 to day 14.
    const Stretch days = programme.DaysOfWeek();
    week["activePracticeWeek"] = programme.Week();
    week["firstPracticeDay"] = days.first;
    week["lastPracticeDay"] = days.last;
    week["activePracticeDay"] = programme.Day();
    week["progress"] = days.Progress();
    return week;
}

/// The programme's levels, in weeks, and the sheet with their details.
Json UserProgram(const Json& texts, const Programme& programme) {
    const Json& own = texts["third"];
    Json answer = own["dashboard"]["userProgram"];
    // The standard description stays for a programme of any other length.
    if (programme.LastWeek() == 24) answer["description"] = own["descriptionOf24Weeks"];
    answer["startingUserLevel"] = answer["currentUserLevel"] = programme.startingLevel;
    answer["currentGoalLevel"] = programme.levels.back().name;
    answer["activePracticeWeek"] = programme.Week();
    answer["practiceWeekCount"] = programme.LastWeek();

    Json& details = answer["bottomDescription"]["details"]["userProgramV3DetailItem"];
    // Without a completed test the learner starts at elementary but the programme's first level is
    // basic, so the level before it gets an entry of its own. After a test the two are the same
    // and nothing is added.
    if (programme.levels.front().name != programme.startingLevel) {
        details.push_back(own["levelBefore"]);
        details.back()["userLevel"] = programme.startingLevel;
    }
    for (const Programme::Level& level : programme.levels) {
        const Stretch weeks = programme.WeeksOf(level);
        // Goes into both the short item and the detail, so that the two agree on weeks and status.
        const Json both = {
            {"firstPracticeWeek", weeks.first}, {"lastPracticeWeek", weeks.last}, {"status", weeks.status}};
        Json item = own["level"], detail = own["levelInDetail"];
        item.update(both);
        item["level"] = level.name;
        item["progress"] = weeks.Progress();
        answer["userProgramItems"].push_back(item);
        detail.update(both);
        detail["userLevel"] = level.name;
        detail["description"] = texts["levels"][level.name];
        details.push_back(detail);
    }
    return answer;
}

Json ThirdPersonalised(const Backend& backend, const Account& account) {
    const Json texts = Texts(backend);
    const Programme programme(account);
    Json answer = texts["third"]["dashboard"];
    AddLessons(answer["practiceDay"], backend, account, programme.Day());
    answer["practiceWeek"] = PracticeWeek(answer["practiceWeek"], programme);
    answer["userProgram"] = UserProgram(texts, programme);
    return answer;
}

Reply ThirdPersonalisedAlone(Backend& backend, Call& call) {
    return ThirdPersonalised(backend, *call.account);
}

// ---- The first week from version 4 on

/// Takes out the steps that this version of the dashboard can't show, and numbers the others.
void NumberSteps(Json& days, int version) {
    // The number runs on from day to day, so it names one step of the whole week. Each day is
    // filtered before it's numbered, which leaves no gaps; the same step can therefore have
    // another number in another version.
    int step = 0;
    for (Json& day : days) {
        // `erase_if` needs the vector inside the Json. A missing limit counts as the present
        // version, so it shuts nothing out, and both limits are inclusive: from 4 until 5 shows
        // the step in versions 4 and 5.
        std::erase_if(day["items"].get_ref<Json::array_t&>(), [&](const Json& item) {
            return item.value("fromVersion", version) > version ||
                   item.value("untilVersion", version) < version;
        });
        for (Json& item : day["items"])
            item["step"] = step++;
    }
}

std::string StatusOf(const Json& step, const Account& account) {
    if (!step.contains("lesson")) return "NotStarted"; // the app knows which info flows were seen
    const int lesson = step["lesson"];
    // A revision has its own name in the record, so doing the lesson doesn't complete its revision
    // too.
    return StatusIn(account.dayLessons,
                    step.value("revision", false) ? RevisionOf(lesson) : std::to_string(lesson));
}

/// The step to take next, by what the app saved or by the lessons done, whichever is further: some steps the
/// app takes by itself.
int NextStep(const Json& days, const Account& account, int saved) {
    for (const Json& day : days) {
        for (const Json& item : day["items"]) {
            // The furthest completed step decides, even if others before it were left out: with 2
            // saved and step 5 completed the next is 6, and steps 2 to 4 will be shown as
            // completed.
            if (StatusOf(item, account) == "Completed") saved = std::max(saved, item["step"].get<int>() + 1);
        }
    }
    return saved;
}

/// A step as the app gets it.
Json DescribeStep(const Backend& backend, const Json& told, const std::string& status) {
    // The step is built anew, so the fields that only serve this code, such as the version limits,
    // don't reach the app.
    if (told.contains("infoFlow"))
        return {{"step", told["step"]}, {"itemType", "InfoFlow"}, {"infoFlow", told["infoFlow"]}};
    Json card = DescribeCard(backend.library, told["lesson"], status);
    if (told.value("revision", false)) card.update({{"title", "Repaso"}, {"skillArea", "NotDefined"}});
    return {{"step", told["step"]}, {"itemType", "ExerciseFlow"}, {"exerciseFlow", {{"lesson", card}}}};
}

/// Turns all steps into what the app gets. Says in which day the next one is, -1 when the week is done.
int DescribeSteps(Json& days, const Backend& backend, const Account& account, int nextStep) {
    int activeDay = -1;
    for (Json& day : days) {
        for (Json& item : day["items"]) {
            const bool isDone = item["step"] < nextStep;
            // `ShowDayOfFirstWeek` uses this id minus one as an index, so the days in the data
            // file must have ids that count up from 1.
            if (!isDone && activeDay == -1) activeDay = day["id"];
            // Replaces the step, and with it the "lesson" that `StatusOf` looks for, so `NextStep`
            // must have run before.
            item = DescribeStep(backend, item, isDone ? "Completed" : StatusOf(item, account));
        }
    }
    return activeDay;
}

Json FirstWeek(const Backend& backend, const Account& account) {
    const int version = PersonalisedVersion(account);
    const Programme programme(account);
    Json week = Texts(backend)["weekOne"];
    week["userData"] = {{"userLevel", programme.startingLevel}};
    for (const Programme::Level& level : programme.levels)
        week["userData"]["resultLevels"].push_back(level.name);

    Json& days = week["dashboard"]["itemGroups"];
    NumberSteps(days, version);
    Json& state =
        week["state"] = {{"version", std::to_string(version)}, {"viewId", -1}, {"completed", false}};
    // What the app saved goes over the defaults. Its step is then replaced by the one found, which
    // is never behind it.
    state.update(account.kept.value("weekOne", Json::object()));
    const int step = NextStep(days, account, state.value("step", 0));
    state["step"] = step;

    const int activeDay = DescribeSteps(days, backend, account, step);
    // The days before the active one count as done: with day 3 active, two. Without an active day
    // all of them do.
    week["dashboard"]["postInfo"]["practiceWeek"].update(
        {{"firstPracticeDay", 1},
         {"lastPracticeDay", days.size()},
         {"activePracticeDay", activeDay},
         {"progress", Ratio(activeDay == -1 ? days.size() : activeDay - 1, days.size())}});
    return week;
}

/// The first week's days take the place of the programme's: splashes count their lessons.
void ShowDayOfFirstWeek(Json& practiceDay, const Json& dashboard) {
    const int day = dashboard["postInfo"]["practiceWeek"]["activePracticeDay"];
    // Once the week is done, the programme's own practice day stays on view.
    if (day == -1) return;
    Json lessons = Json::array();
    std::size_t done = 0;
    for (const Json& item : dashboard["itemGroups"][day - 1]["items"]) {
        if (!item.contains("exerciseFlow")) continue;
        lessons.push_back(item["exerciseFlow"]["lesson"]);
        // The next step lies behind every completed one, so completed lessons come first in the
        // day and their number is the index of the first unfinished one, if there is one.
        done += lessons.back()["status"] == "Completed";
    }
    practiceDay.update({{"number", day}, {"activeLessonIndex", done}, {"lessons", lessons}});
}

Reply WeekOne(Backend& backend, Call& call) {
    // A copy, so that ending the first week below affects this answer alone. The stored account
    // moves on when the app posts the completed week to `SaveWeekOne`.
    Account account = *call.account;
    Json answer = Json::object();
    if (IsInFirstWeek(account)) {
        const Json& week = answer["weekOneDashboard"] = FirstWeek(backend, account);
        // The app tells a finished week by the one that follows, before it ends the first week itself.
        if (week["dashboard"]["postInfo"]["practiceWeek"]["activePracticeDay"] == -1) EndFirstWeek(account);
    }
    Json& programme = answer["personalisedDashboard"] = ThirdPersonalised(backend, account);
    if (answer.contains("weekOneDashboard"))
        ShowDayOfFirstWeek(programme["practiceDay"], answer["weekOneDashboard"]["dashboard"]);
    return answer;
}

Reply SaveWeekOne(Backend& backend, Call& call) {
    Account& account = *call.account;
    account.kept["weekOne"] = call.body;
    // The second condition matters when a completed week is saved again: a learner already on day
    // 10 would go back to day 8 and lose that day's lessons.
    if (call.body.value("completed", false) && IsInFirstWeek(account)) EndFirstWeek(account);
    backend.accounts.Save();
    return Json::object();
}

} // namespace

std::span<const Operation> PersonalisedOperations() {
    static const Operation operations[] = {
        {"POST", "/personalized-dashboard", true, FirstPersonalised},
        {"POST", "/personalized-dashboard-v3", true, ThirdPersonalisedAlone},
        {"POST", "/weekone-personalized-dashboard", true, WeekOne},
        {"POST", "/week-one-state", true, SaveWeekOne},
    };
    return operations;
}

} // namespace Tavro::SandboxParts
