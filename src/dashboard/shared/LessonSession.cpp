/*
 * Writes the chosen lesson into the shared exercise state and asks the provider to start its
 * session. The response goes into that same state when it arrives, where the rest of the lesson's
 * start reads it.
 */
#include "dashboard/shared/LessonSession.h"

#include "client/core/ApiException.h"
#include "session/state/ExerciseState.h"

namespace Tavro {

using Client::ApiException;

ObservableSessionItemProvider::Starts LessonSession::Start(const NextLesson& next) {
    if (!next.goal || !next.course || !next.lesson)
        return ObservableSessionItemProvider::Starts::Fail(ApiException(0, "There is no lesson"));
    log.Debug("Start exercising lesson {@lesson} {@course}", next.lesson->lessonId, next.course->id);
    // Set before the request goes out, so the state names the new lesson while the answer is
    // pending, and still does if the request fails.
    exerciseState->activeLesson.Set(next.lesson);
    exerciseState->activeCourse.Set(next.course);
    exerciseState->activeGoal.Set(next.goal);
    exerciseState->studyType = next.studyType;
    exerciseState->userLevel = next.userLevel;
    exerciseState->goalLevel = next.goalLevel;
    return sessionItemProvider
        ->StartExercise(next.goal->id, next.course->id, next.lesson->lessonId, next.skillArea, next.studyType,
                        next.resetLesson)
        .OnValue([state = exerciseState.Shared()](const Model::Ref<Model::StartExerciseResponse>& response) {
            // An empty answer turns into an error with status 204, which `LessonStart` tells from
            // other failures when it looks for a detour.
            if (!response) throw ApiException(204, "The lesson has no session");
            state->startExerciseResponse.Set(response);
        });
}

} // namespace Tavro
