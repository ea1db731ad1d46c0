#include "lesson/LessonEnd.h"

#include <algorithm>

namespace Tavro::UI {

using namespace Model;

static constexpr int lastLessonToAskAfter = 2;

static bool IsCompleted(const Ref<Lesson>& lesson) {
    return lesson && lesson->status == LessonStatus::Completed;
}

/// Whether one more step completes it.
static bool LacksOne(const Ref<Fraction>& progress) {
    return progress && progress->numerator + 1 == progress->denominator;
}

static LessonEnd EndInCourse(const LessonFacts& facts) {
    LessonEnd end;
    bool isNew = true; // a lesson that is played again adds nothing
    if (facts.course) {
        auto& lessons = facts.course->lessons;
        end.total = int(lessons.size());
        end.done = int(std::ranges::count_if(lessons, IsCompleted));
        isNew = std::ranges::none_of(
            lessons, [&](auto& lesson) { return IsCompleted(lesson) && lesson->lessonId == facts.lessonId; });
    }
    if (isNew && end.done < end.total) ++end.done;
    if (isNew && end.total && end.done == end.total) end.page = LessonEnd::Page::CourseCompletion;
    return end;
}

static LessonEnd EndInPracticeDay(const LessonFacts& facts) {
    LessonEnd end{.done = facts.lessonIndex + 1, .total = facts.lessonsOfDay};
    bool skill = facts.hasWeekOne || facts.skillArea == SkillArea::RoleplayBot;
    end.page = skill ? LessonEnd::Page::SkillArea : LessonEnd::Page::PracticeDay;
    end.completesDay = end.done == end.total;
    end.completesLevel = end.completesDay && LacksOne(facts.levelProgress);
    end.completesWeek = LacksOne(facts.weekProgress);
    return end;
}

LessonEnd EndOf(const LessonFacts& facts) {
    return facts.hasPersonalizedDashboard ? EndInPracticeDay(facts) : EndInCourse(facts);
}

bool AsksForDifficulty(const LessonFacts& facts) {
    if (facts.hasPersonalizedDashboard)
        return facts.practiceDay == 1 && facts.lessonIndex >= 0 && facts.lessonIndex <= lastLessonToAskAfter;
    if (!facts.goal || facts.goal->courses.empty()) return false;
    auto& first = facts.goal->courses[0];
    return first && !first->lessons.empty() && first->lessons[0] &&
           first->lessons[0]->lessonId == facts.lessonId;
}

Ref<Course> NextCourse(const Ref<Goal>& goal, int finishedCourseId) {
    if (!goal) return nullptr;
    auto found = std::ranges::find_if(goal->courses, [&](auto& course) {
        return course && course->id != finishedCourseId && !std::ranges::all_of(course->lessons, IsCompleted);
    });
    return found == goal->courses.end() ? nullptr : *found;
}

} // namespace Tavro::UI
