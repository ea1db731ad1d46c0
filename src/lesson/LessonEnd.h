#pragma once

#include "model/service/Dashboard.h"

namespace Tavro::UI {

/// What the end of a lesson depends on, as it was when the lesson began.
struct LessonFacts {
    Model::Ref<Model::Goal> goal;
    Model::Ref<Model::Course> course;
    int lessonId = 0;

    bool hasPersonalizedDashboard = false;
    // ---- With the personalised dashboard
    int practiceDay = 0;
    int lessonIndex = 0; ///< in the practice day
    int lessonsOfDay = 0;
    Model::SkillArea skillArea = Model::SkillArea::Vocabulary;
    bool hasWeekOne = false;
    Model::Ref<Model::Fraction> levelProgress;
    Model::Ref<Model::Fraction> weekProgress;
};

struct LessonEnd {
    enum class Page { LessonEnd, CourseCompletion, PracticeDay, SkillArea };
    Page page = Page::LessonEnd;
    /// Lessons of the course, or of the practice day.
    int done = 0;
    int total = 0;
    // What this lesson completes. Only the analysts hear of it.
    bool completesDay = false;
    bool completesWeek = false;
    bool completesLevel = false;

    bool operator==(const LessonEnd&) const = default;
};

LessonEnd EndOf(const LessonFacts& facts);

/// Beginners are asked how hard their first lessons were.
bool AsksForDifficulty(const LessonFacts& facts);

/// Where the learner goes on after a course: the goal's next one with an open lesson, or nothing.
Model::Ref<Model::Course> NextCourse(const Model::Ref<Model::Goal>& goal, int finishedCourseId);

} // namespace Tavro::UI
