/*
 * Checks the decisions about what follows a lesson, with no scene or backend involved. EndOf turns
 * the facts about a lesson into a page, its counts and what it completes; AsksForDifficulty and
 * NextCourse answer from the goal or the practice day. The facts are built in place, and a field
 * left out keeps its default.
 */
#include "lesson/LessonEnd.h"
#include "model/record/Record.h"

#include <gtest/gtest.h>

#include <ostream>

namespace Tavro::UI {

using namespace Model;
using Page = LessonEnd::Page;

// GoogleTest finds this by argument-dependent lookup, so it has to stay in the namespace of
// LessonEnd. The flags print as digits: "101" means day and level.
static void PrintTo(const LessonEnd& end, std::ostream* out) {
    *out << "page " << int(end.page) << ", " << end.done << " of " << end.total
         << ", completes day/week/level " << end.completesDay << end.completesWeek << end.completesLevel;
}

/// "C" is a completed lesson, "-" an open one; their ids count from 1.
static Ref<Course> CourseOf(int id, const std::string& lessons) {
    auto course = Make(Course{.id = id});
    int lessonId = 0;
    for (char lesson : lessons) {
        auto status = lesson == 'C' ? LessonStatus::Completed : LessonStatus::InProgress;
        course->lessons.Add(Make(Lesson{.lessonId = ++lessonId, .status = status}));
    }
    return course;
}

TEST(LessonEnd, InACourse) {
    // The played lesson counts as done: "C-C" with 2 played gives 3 of 3 and completes the course.
    // Playing a completed one again adds nothing, so "CC-" stays at 2 of 3, and "CCC" does not
    // complete the course a second time.
    struct {
        const char* what;
        const char* lessons;
        int played;
        LessonEnd end;
    } cases[] = {
        {"the first lesson", "---", 1, {Page::LessonEnd, 1, 3}},
        {"the last open one", "C-C", 2, {Page::CourseCompletion, 3, 3}},
        {"again, with another one open", "CC-", 1, {Page::LessonEnd, 2, 3}},
        {"again, in a completed course", "CCC", 2, {Page::LessonEnd, 3, 3}},
        {"a course that lost its lessons", "", 1, {Page::LessonEnd, 0, 0}},
    };
    for (auto& c : cases)
        EXPECT_EQ(EndOf({.course = CourseOf(1, c.lessons), .lessonId = c.played}), c.end) << c.what;
    EXPECT_EQ(EndOf({}), LessonEnd());
}

TEST(LessonEnd, InAPracticeDay) {
    auto fraction = [](int numerator, int denominator) {
        return Make(Fraction{.numerator = numerator, .denominator = denominator});
    };
    // The index counts from 0 and the page from 1, so index 1 reads as 2 of 3.
    LessonFacts middle{.hasPersonalizedDashboard = true, .lessonIndex = 1, .lessonsOfDay = 3};
    EXPECT_EQ(EndOf(middle), (LessonEnd{Page::PracticeDay, 2, 3}));

    // Progress is taken from before this lesson: the level goes from 9/10 to 10/10 and is
    // completed, the week only from 1/5 to 2/5.
    LessonFacts last = middle;
    last.lessonIndex = 2;
    last.levelProgress = fraction(9, 10);
    last.weekProgress = fraction(1, 5);
    EXPECT_EQ(EndOf(last), (LessonEnd{Page::PracticeDay, 3, 3, true, false, true}));

    // Here the week goes from 4/5 to 5/5, while the day still has a lesson left and no level
    // progress is given.
    LessonFacts bot = middle;
    bot.skillArea = SkillArea::RoleplayBot;
    bot.weekProgress = fraction(4, 5);
    EXPECT_EQ(EndOf(bot), (LessonEnd{Page::SkillArea, 2, 3, false, true, false}));
}

TEST(LessonEnd, AsksForDifficultyOfFirstLessonsOnly) {
    auto goal = Make(Goal{.courses = {{CourseOf(1, "--"), CourseOf(2, "-")}}});
    EXPECT_TRUE(AsksForDifficulty({.goal = goal, .lessonId = 1}));
    EXPECT_FALSE(AsksForDifficulty({.goal = goal, .lessonId = 2}));
    // A course without lessons and a missing goal both mean no question.
    EXPECT_FALSE(AsksForDifficulty({.goal = Make(Goal{.courses = {{CourseOf(1, "")}}}), .lessonId = 1}));
    EXPECT_FALSE(AsksForDifficulty({.lessonId = 1}));

    // On day 1 the indexes 0 to 2 are asked about and 3 is not; day 2 is not asked about even at
    // index 0.
    for (auto [day, index, asks] : {std::tuple(1, 0, true), {1, 2, true}, {1, 3, false}, {2, 0, false}})
        EXPECT_EQ(
            AsksForDifficulty({.hasPersonalizedDashboard = true, .practiceDay = day, .lessonIndex = index}),
            asks)
            << day << " " << index;
}

TEST(LessonEnd, GoesOnWithTheNextOpenCourse) {
    // From course 1 the search passes the completed course 2 and finds 3. From 3 it wraps round to
    // 1, which still has an open lesson.
    auto goal = Make(Goal{.courses = {{CourseOf(1, "C-"), CourseOf(2, "CC"), CourseOf(3, "--")}}});
    EXPECT_EQ(NextCourse(goal, 1)->id, 3);
    EXPECT_EQ(NextCourse(goal, 3)->id, 1);
    EXPECT_FALSE(NextCourse(Make(Goal()), 1));
}

} // namespace Tavro::UI
