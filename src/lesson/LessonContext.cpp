#include "lesson/LessonContext.h"

#include "model/service/Dashboard.h"
#include "session/state/ExerciseState.h"

namespace Tavro::UI {

LessonContext LessonContext::Of(const ExerciseState& state) {
    auto& goal = state.activeGoal.Get();
    auto& course = state.activeCourse.Get();
    auto& lesson = state.activeLesson.Get();
    return {.goalId = goal ? goal->id : 0,
            .courseId = course ? course->id : 0,
            .lessonId = lesson ? lesson->lessonId : 0,
            .sessionId = state.SessionId(),
            .splash = state.SessionSplash()};
}

} // namespace Tavro::UI
