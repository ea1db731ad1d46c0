/*
 * Asks the test for its next lesson, records it as the active exercise and requests its session.
 * The caller gets the pending result, and the response is stored in the exercise state on the way.
 */
#include "placement/lessons/TestLessonStart.h"

#include "client/core/ApiException.h"
#include "session/state/ExerciseState.h"

namespace Tavro {

using Model::StudyType;

// Defined here because the header only declares ExerciseState, which is complete in this file.
TestLessonStart::TestLessonStart() = default;
TestLessonStart::~TestLessonStart() = default;

ObservableSessionItemProvider::Starts TestLessonStart::Start(StartingLevelTestState& test, bool resetLesson) {
    using Starts = ObservableSessionItemProvider::Starts;
    TestLesson chosen = test.ChooseLesson();
    // Reported through the returned result and not thrown, so callers handle one kind of failure.
    if (!chosen.lesson)
        return Starts::Failing(std::make_exception_ptr(Client::ApiException(0, "The test has no lesson")));
    log.Debug("Start exercising lesson {@lesson} {@course}", chosen.lesson->lessonId, chosen.course->id);
    // Set before the request goes out, so these values remain even if it fails.
    exerciseState->activeLesson.Set(chosen.lesson);
    exerciseState->activeCourse.Set(chosen.course);
    exerciseState->activeGoal.Set(chosen.goal);
    exerciseState->studyType = StudyType::StartingLevelTest;
    exerciseState->userLevel = test.GetCurrentLessonLevel();
    exerciseState->goalLevel = ExerciseState::GetGoalLevelFromUserLevel(exerciseState->userLevel);
    return sessionItemProvider
        ->StartExercise(chosen.goal->id, chosen.course->id, chosen.lesson->lessonId, {},
                        StudyType::StartingLevelTest, resetLesson)
        .OnValue([state = exerciseState.Shared()](const Model::Ref<Model::StartExerciseResponse>& response) {
            // An empty response becomes a failure, and the stored one isn't replaced.
            if (!response) throw Client::ApiException(204, "The lesson has no session");
            state->startExerciseResponse.Set(response);
        });
}

} // namespace Tavro
