#pragma once

#include "core/analytics/ActiveExercise.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Property.h"
#include "model/content/ExerciseModeType.h"
#include "model/content/Shared.h"
#include "model/service/Levels.h"

namespace Tavro::Model {
struct Course;
struct Goal;
struct ItemMetaData;
struct Lesson;
struct SessionSplash;
struct StartExerciseResponse;
class IModeSessionItem;
} // namespace Tavro::Model

namespace Tavro {

struct BuildSettings;

/// The lesson that runs or ran last, and its place in the programme. Whoever starts a lesson fills this in
/// before asking for the first item.
class ExerciseState : public ActiveExercise {
public:
    Engine::Property<Model::Ref<Model::Goal>> activeGoal;
    Engine::Property<Model::Ref<Model::Course>> activeCourse;
    Engine::Property<Model::Ref<Model::Lesson>> activeLesson;
    Engine::Property<Model::Ref<Model::StartExerciseResponse>> startExerciseResponse;

    Model::StudyType studyType{};
    Model::UserLevel userLevel{};
    Model::GoalLevel goalLevel{};
    int exerciseItemId = 0;
    Model::ExerciseModeType exerciseModeType{};

    /// There was no lesson.
    void Clear();
    /// Takes the id and mode of the item that is shown next.
    void SetExerciseData(const Model::IModeSessionItem& sessionItem);

    /// Only the courses of the classic dashboard list their lessons. The learner's features don't tell: they
    /// may have changed since.
    bool IsFromPersonalizedDashboard() const;

    // Both absent before a lesson has started.
    Model::Text SessionId() const;
    Model::Ref<Model::SessionSplash> SessionSplash() const;

    /// Goes along with what the learner says or writes. Only while a lesson runs.
    Model::Ref<Model::ItemMetaData> GetItemMetaData(const Model::IModeSessionItem& sessionItem) const;
    ActiveExerciseIds GetActiveExerciseIds() const;

    // A goal is the level after the learner's. The scales begin one apart, so that both have the same number.
    static Model::GoalLevel GetGoalLevelFromUserLevel(Model::Opt<Model::UserLevel> level);
    static Model::UserLevel GetUserLevelFromGoalLevel(Model::Opt<Model::GoalLevel> level);

    ActiveExerciseIds Ids() const override { return GetActiveExerciseIds(); }
    int ItemId() const override { return exerciseItemId; }
    std::string_view ModeName() const override;

private:
    Engine::Inject<const BuildSettings> settings;
};

} // namespace Tavro
