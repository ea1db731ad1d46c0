#pragma once

#include "client/items/ObservableSessionItemProvider.h"
#include "core/log/Logger.h"
#include "model/service/Dashboard.h"
#include "model/service/Levels.h"

namespace Tavro {

class ExerciseState;

/// The lesson that comes next, and how it is studied. Goal and course need no more than their ids.
struct NextLesson {
    Model::Ref<Model::Goal> goal;
    Model::Ref<Model::Course> course;
    Model::Ref<Model::Lesson> lesson;
    Model::StudyType studyType = Model::StudyType::Regular;
    Model::UserLevel userLevel = Model::UserLevel::Beginner;
    Model::GoalLevel goalLevel = Model::GoalLevel::Elementary;
    Model::Opt<Model::SkillArea> skillArea; ///< only the backend wants to know it
    bool resetLesson = false;               ///< what was answered before no longer counts
};

/// Makes a lesson the active one, and asks the backend for its session.
class LessonSession {
public:
    /// Fails where there is no lesson, and with status 204 where the backend finds nothing to study.
    ObservableSessionItemProvider::Starts Start(const NextLesson& next);

private:
    static constexpr Logger log = LogFactory::Create<LessonSession>();
    Engine::Inject<ExerciseState> exerciseState;
    Engine::Inject<ObservableSessionItemProvider> sessionItemProvider;
};

} // namespace Tavro
