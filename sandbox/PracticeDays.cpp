/*
 * Works out a learner's programme from the present practice day and the test's result, and moves
 * the day on as lessons are completed. A `Programme` copies what it needs from the account, so it
 * has to be made again after the practice day changes. The first week of versions above 3 stands
 * apart: `CompleteLesson` only records its lessons, and `EndFirstWeek` closes it as a whole.
 */
#include "PracticeDays.h"

#include "Describe.h"
#include "LevelResult.h"

#include <algorithm>

namespace Tavro::SandboxParts {

// `doneBefore` counts from the start of the programme and is cut down to this stretch: for days 8
// to 14, ten days done give 3. The stretch is in progress as soon as the one before it is done, so
// seven days give "InProgress" with 0 done.
Stretch::Stretch(int first, int last, int doneBefore)
    : first(first),
      last(last),
      done(std::clamp(doneBefore - first + 1, 0, last - first + 1)),
      status(doneBefore >= last        ? "Completed"
             : doneBefore >= first - 1 ? "InProgress"
                                       : "NotStarted") {}

Json Stretch::Progress() const {
    return Ratio(done, last - first + 1);
}

Programme::Programme(const Account& account)
    : startingLevel("elementary"),
      levels{{"basic", 1, 6}, {"intermediate", 7, 24}},
      daysDone(account.practiceDay - 1) {
    const std::string found = FoundLevel(account);
    if (found.empty()) return;
    startingLevel = found;
    levels.clear();
    const std::vector<std::string> ahead = LevelsFrom(found);
    // Each level starts right after the rounded end of the one before, so no week is lost or
    // shared: 24 weeks for five levels give 1-4, 5-9, 10-14, 15-19 and 20-24.
    const int weeks = PlanOf(account).weeks, count = int(ahead.size());
    for (int i = 0; i < count; ++i)
        levels.push_back({ahead[size_t(i)], weeks * i / count + 1, weeks * (i + 1) / count});
}

int Programme::Day() const {
    return std::min(daysDone + 1, LastDay());
}

Stretch Programme::DaysOfWeek() const {
    return {(Week() - 1) * daysPerWeek + 1, Week() * daysPerWeek, daysDone};
}

Stretch Programme::DaysOf(const Level& level) const {
    return {(level.firstWeek - 1) * daysPerWeek + 1, level.lastWeek * daysPerWeek, daysDone};
}

Stretch Programme::WeeksOf(const Level& level) const {
    // Only full weeks count: 13 days done make one week.
    return {level.firstWeek, level.lastWeek, daysDone / daysPerWeek};
}

int PracticeDaysPerWeek(const Account& account) {
    const Json& schedule = account.exerciseSchedule;
    return schedule.is_object() ? schedule.value("practiceDaysPerWeek", 3) : 3;
}

std::vector<int> LessonsOfDay(const Backend& backend, int day) {
    const Json days = ReadJson(backend.dataFolder / "personalised.json").at("days");
    // Days count from 1, so with ten days in the file day 11 gives the first one's lessons again.
    return days.at((day - 1) % days.size());
}

int PersonalisedVersion(const Account& account) {
    const Json& feature = account.features.at("personalizedDashboard");
    return feature.value("on", false) ? std::stoi(feature.value("version", "1")) : 0;
}

bool IsInFirstWeek(const Account& account) {
    return PersonalisedVersion(account) > 3 && account.practiceDay <= daysPerWeek;
}

void EndFirstWeek(Account& account) {
    account.practiceDay = daysPerWeek + 1;
    // Day 8 starts with an empty record; a lesson that comes again would otherwise count as done
    // already.
    account.dayLessons.clear();
}

std::map<std::string, std::string>& LessonRecord(Account& account) {
    return PersonalisedVersion(account) > 0 ? account.dayLessons : account.lessons;
}

std::string RevisionOf(int lessonId) {
    return "revision of " + std::to_string(lessonId);
}

void CompleteLesson(const Backend& backend, Account& account, const std::string& nameInRecord) {
    LessonRecord(account)[nameInRecord] = "Completed";
    const int lastDay = Programme(account).LastDay();
    // The lesson is recorded by now; only the move to the next day is left out. A practice day
    // beyond the last means that the whole programme is done.
    if (PersonalisedVersion(account) == 0 || IsInFirstWeek(account) || account.practiceDay > lastDay) return;

    const std::vector<int> lessons = LessonsOfDay(backend, account.practiceDay);
    const bool isDayDone = std::all_of(lessons.begin(), lessons.end(), [&](int lesson) {
        // Looks for the plain ids, so a completed revision doesn't help to finish the day.
        return StatusIn(account.dayLessons, std::to_string(lesson)) == "Completed";
    });
    if (!isDayDone) return;
    // The last day of all stays on view with its lessons.
    if (++account.practiceDay <= lastDay) account.dayLessons.clear();
}

} // namespace Tavro::SandboxParts
