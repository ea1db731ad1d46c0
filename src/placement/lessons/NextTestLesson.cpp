/*
 * Turns the test's choice into the request that a lesson session takes, marked as a test lesson.
 */
#include "placement/lessons/NextTestLesson.h"

#include "placement/state/StartingLevelTestState.h"
#include "session/state/ExerciseState.h"

namespace Tavro {

NextLesson NextTestLesson(StartingLevelTestState& test) {
    TestLesson chosen = test.ChooseLesson();
    // Read once, so that the user level and the goal level derived from it can't disagree.
    auto level = test.GetCurrentLessonLevel();
    return {.goal = chosen.goal,
            .course = chosen.course,
            .lesson = chosen.lesson,
            .studyType = Model::StudyType::StartingLevelTest,
            .userLevel = level,
            .goalLevel = ExerciseState::GetGoalLevelFromUserLevel(level)};
}

} // namespace Tavro
