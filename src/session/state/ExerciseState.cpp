/*
 * Holds the running lesson with its goal, course and session, and builds from them the ids and
 * metadata that go along with answers and analytics. The active records have to be set before the
 * ids or metadata are asked for, while the session may still be missing. Two static functions
 * convert between the learner's level and the goal's.
 */
#include "session/state/ExerciseState.h"

#include "core/settings/BuildSettings.h"
#include "model/content/ExerciseExchange.h"
#include "model/content/ItemResults.h"
#include "model/content/ModeSessionItem.h"
#include "model/service/Dashboard.h"

namespace Tavro {

using namespace Model;

void ExerciseState::Clear() {
    activeGoal.Set(nullptr);
    activeCourse.Set(nullptr);
    activeLesson.Set(nullptr);
    startExerciseResponse.Set(nullptr);
    studyType = {};
    userLevel = {};
    goalLevel = {};
    exerciseItemId = 0;
    exerciseModeType = {};
}

void ExerciseState::SetExerciseData(const IModeSessionItem& sessionItem) {
    exerciseItemId = sessionItem.ExerciseItemId();
    exerciseModeType = sessionItem.ModeType();
}

bool ExerciseState::IsFromPersonalizedDashboard() const {
    auto& course = activeCourse.Get();
    // Without a course the answer is no, the same as for a classic one.
    return course && course->lessons.empty();
}

Text ExerciseState::SessionId() const {
    auto& response = startExerciseResponse.Get();
    return response ? response->sessionId : Text();
}

Ref<SessionSplash> ExerciseState::SessionSplash() const {
    auto& response = startExerciseResponse.Get();
    return response ? response->sessionSplash : nullptr;
}

Ref<ItemMetaData> ExerciseState::GetItemMetaData(const IModeSessionItem& sessionItem) const {
    auto& lesson = *activeLesson.Get();
    // Not by `Make`: a recording may be made before the session has its id.
    return Ref<ItemMetaData>(std::make_shared<ItemMetaData>(ItemMetaData{
        .language = settings->studyLanguage,
        .goalId = activeGoal.Get()->id,
        .courseId = activeCourse.Get()->id,
        .lessonId = lesson.lessonId,
        .lessonNumber = lesson.lessonNumber,
        .sessionItemId = sessionItem.Id(),
        .sessionId = SessionId(),
        .studyType = studyType,
    }));
}

ActiveExerciseIds ExerciseState::GetActiveExerciseIds() const {
    return {activeGoal.Get()->id, activeCourse.Get()->id, activeLesson.Get()->lessonId, exerciseItemId};
}

GoalLevel ExerciseState::GetGoalLevelFromUserLevel(Opt<UserLevel> level) {
    if (level == UserLevel::Advanced) return GoalLevel::Advanced; // there is nothing after it
    // The cast keeps the number, which on the goal scale means one level higher: a Beginner gets
    // Elementary. An unknown level counts as Beginner.
    return level ? GoalLevel(int(*level)) : GoalLevel::Elementary;
}

UserLevel ExerciseState::GetUserLevelFromGoalLevel(Opt<GoalLevel> level) {
    // No learner's level lies below Beginner, so that goal stays there. At the top this doesn't
    // undo the function above: Advanced gives the goal Advanced, which leads back to the level
    // before it.
    return level && *level != GoalLevel::Beginner ? UserLevel(int(*level)) : UserLevel::Beginner;
}

std::string_view ExerciseState::ModeName() const {
    for (auto& value : TableOf(exerciseModeType)) {
        if (value.number == int(exerciseModeType)) return value.name;
    }
    // The table doesn't list this mode.
    return {};
}

} // namespace Tavro
