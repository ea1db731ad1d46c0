/*
 * Turns library objects and a learner's record into the JSON of the dashboards. DescribeGoal
 * builds on DescribeCourse, and both read statuses from the account anew on each call, so there is
 * no copy to keep up to date. DescribeCard instead takes the status from its caller and looks up
 * the lesson's place by itself.
 */
#include "Describe.h"

#include <algorithm>

namespace Tavro::SandboxParts {

Json Picture(const std::string& address) {
    return {{"url", address}};
}

// The numbers go out as they are: 2 of 4 stays 2 over 4, and a course without lessons gives 0 over
// 0.
Json Ratio(std::size_t numerator, std::size_t denominator) {
    return {{"numerator", numerator}, {"denominator", denominator}, {"unreduced", true}};
}

std::string StatusIn(const std::map<std::string, std::string>& record, const std::string& name) {
    const auto found = record.find(name);
    return found == record.end() ? "NotStarted" : found->second;
}

// The key is the id in decimal, the same that StartExercise writes for a lesson that isn't a
// revision.
std::string LessonStatus(const Account& account, int lessonId) {
    return StatusIn(account.lessons, std::to_string(lessonId));
}

// A lesson in progress counts as little as one not started.
std::size_t CompletedLessons(const Account& account, const Course& course) {
    return std::count_if(course.lessons.begin(), course.lessons.end(), [&](const Lesson& lesson) {
        return LessonStatus(account, lesson.id) == "Completed";
    });
}

Json DescribeCourse(const Account& account, const Course& course) {
    Json lessons = Json::array();
    for (const Lesson& lesson : course.lessons) {
        const std::string status = LessonStatus(account, lesson.id);
        // Progress is all or nothing here: the comparison gives 1 of 1 for a completed lesson and
        // 0 of 1 for one in progress.
        lessons.push_back({{"lessonId", lesson.id},
                           {"lessonNumber", lesson.number},
                           {"status", status},
                           {"progress", Ratio(status == "Completed", 1)},
                           {"name", lesson.name},
                           {"skillArea", lesson.skillArea}});
    }
    return {{"id", course.id},
            {"name", course.name},
            {"description", course.description},
            {"background", Picture(course.picture)},
            {"lessons", lessons},
            {"progress", Ratio(CompletedLessons(account, course), course.lessons.size())}};
}

Json DescribeGoal(const Account& account, const Goal& goal) {
    // Lessons are summed over the courses, not averaged: 2 of 3 and 1 of 5 give 3 over 8.
    std::size_t completed = 0, lessons = 0;
    Json courses = Json::array();
    for (const Course& course : goal.courses) {
        courses.push_back(DescribeCourse(account, course));
        completed += CompletedLessons(account, course);
        lessons += course.lessons.size();
    }
    return {{"id", goal.id},
            {"name", goal.name},
            {"description", goal.description},
            {"background", Picture(goal.picture)},
            {"level", goal.level},
            {"courses", courses},
            {"progress", Ratio(completed, lessons)}};
}

Json DescribeCard(const Library& library, int lessonId, const std::string& status) {
    // The app tells a lesson begun from one that wasn't by its progress; how far it got doesn't matter.
    const int halves = status == "Completed" ? 2 : status == "InProgress" ? 1 : 0;
    // Level tests aren't searched. If several goals share the course, the card names the first of
    // them.
    for (const Goal& goal : library.Goals()) {
        for (const Course& course : goal.courses) {
            for (const Lesson& lesson : course.lessons) {
                if (lesson.id != lessonId) continue;
                return {{"title", lesson.name},
                        {"image", Picture(course.picture)},
                        {"goalId", goal.id},
                        {"courseId", course.id},
                        {"lessonId", lessonId},
                        {"status", status},
                        {"progress", Ratio(halves, 2)},
                        {"skillArea", lesson.skillArea}};
            }
        }
    }
    throw std::runtime_error("no lesson " + std::to_string(lessonId) + " for a practice day");
}

} // namespace Tavro::SandboxParts
