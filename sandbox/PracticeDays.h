#pragma once

#include "Backend.h"

namespace Tavro::SandboxParts {

constexpr int daysPerWeek = 7;

/// Some days or weeks of a programme, and how many there are done.
struct Stretch {
    Stretch(int first, int last, int doneBefore);

    int first;
    int last;
    int done;
    std::string status; ///< as the dashboards call it

    Json Progress() const;
};

/// What a learner of the personalised dashboards has before them. Its weeks and levels follow from the number
/// of days that are done.
struct Programme {
    struct Level {
        std::string name;
        int firstWeek;
        int lastWeek;
    };

    /// The starting-level test decides it; without one it leads from elementary to intermediate.
    explicit Programme(const Account& account);

    std::string startingLevel;
    std::vector<Level> levels;
    int daysDone;

    int LastWeek() const { return levels.back().lastWeek; }
    int LastDay() const { return LastWeek() * daysPerWeek; }
    /// The day to practise; the last one when all are done.
    int Day() const;
    int Week() const { return (Day() - 1) / daysPerWeek + 1; }

    Stretch DaysOfWeek() const;
    Stretch DaysOf(const Level& level) const;
    Stretch WeeksOf(const Level& level) const;
};

/// How often a week the learner means to practise.
int PracticeDaysPerWeek(const Account& account);

/// The lessons of a practice day. After all of them the days begin again.
std::vector<int> LessonsOfDay(const Backend& backend, int day);

/// The version of the learner's personalised dashboard; 0 for the classic one.
int PersonalisedVersion(const Account& account);

/// Whether the first week still has a dashboard of its own for this learner. The app says when it ends.
bool IsInFirstWeek(const Account& account);
void EndFirstWeek(Account& account);

/// How far the learner has come with each lesson, by its id or by `RevisionOf` it. Lessons come again on
/// later practice days, so the personalised dashboards count only what was done on the present one.
std::map<std::string, std::string>& LessonRecord(Account& account);
std::string RevisionOf(int lessonId);

/// With the last lesson of a practice day the next one begins.
void CompleteLesson(const Backend& backend, Account& account, const std::string& nameInRecord);

} // namespace Tavro::SandboxParts
