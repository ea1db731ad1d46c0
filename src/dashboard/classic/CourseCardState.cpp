#include "dashboard/classic/CourseCardState.h"

#include "core/localisation/LocalizeTextBehaviour.h"

#include <algorithm>

namespace Tavro::UI {

using namespace Model;

bool CountedText::operator==(const CountedText& other) const {
    return std::string_view(source) == other.source && first == other.first && second == other.second;
}

void CountedText::ShowIn(Engine::Label& label) const {
    ShowTranslated(label, source, first, second);
}

// ---- Courses

static bool IsLessonDone(const Ref<Lesson>& lesson) {
    return lesson->status == LessonStatus::Completed;
}

static CountedText ProgressOf(int done, int lessons) {
    if (done == 0) return {lessons == 1 ? Tr("{0} Lesson") : Tr("{0} Lessons"), lessons};
    if (done == lessons) return {Tr("Course completed")};
    return {Tr("{0}/{1} lessons done"), done, lessons};
}

CourseCardState::CourseCardState(const Course& course, bool debug)
    : lessons(int(course.lessons.size())), done(int(std::ranges::count_if(course.lessons, IsLessonDone))) {
    completed = done == lessons;
    if (lessons > 0) {
        auto& next = course.lessons[size_t(std::min(done, lessons - 1))];
        started = next->status != LessonStatus::NotStarted;
    }
    showsStart = lessons > 0 && (!completed || debug);
    progress = ProgressOf(done, lessons);
    lessonsDone = {Tr("{0}/{1} lessons done"), done, lessons};
    lessonName = completed ? CountedText{Tr("Course completed")} : CountedText{Tr("Lesson {0}"), done + 1};
    button = started ? CountedText{Tr("Continue")} : CountedText{Tr("Start lesson {0}"), done + 1};
}

// ---- Goals

CountedText GoalProgressText(const Goal& goal, bool active) {
    int courses = int(goal.courses.size());
    int done = int(std::ranges::count_if(
        goal.courses, [](auto& course) { return std::ranges::all_of(course->lessons, IsLessonDone); }));
    if (done <= 0 && !active) return {courses == 1 ? Tr("{0} Course") : Tr("{0} Courses"), courses};
    if (done >= courses) return {Tr("All courses done")};
    return {Tr("{0}/{1} Courses done"), done, courses};
}

bool IsCompleted(const Goal& goal) {
    auto& progress = goal.progress;
    return progress && progress->denominator > 0 && progress->numerator >= progress->denominator;
}

} // namespace Tavro::UI
