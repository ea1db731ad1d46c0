#pragma once

#include "engine/reactive/Property.h"
#include "model/service/Dashboard.h"
#include "model/service/StartingLevelDashboard.h"
#include "placement/state/TestStateSaver.h"
#include "session/state/LevelTestState.h"

#include <map>

namespace Tavro {

/// The lesson that the test wants next. Without a lesson, the backend has none.
struct TestLesson {
    Model::Ref<Model::Goal> goal;
    Model::Ref<Model::Course> course;
    Model::Ref<Model::Lesson> lesson;
};

/// How far a learner is in the starting-level test, up to its version 3: questions with three answers find
/// one level. Later versions derive from it.
class StartingLevelTestState : public LevelTestState {
public:
    template<class T>
    using Ref = Model::Ref<T>;

    StartingLevelTestState();
    ~StartingLevelTestState() override;

    /// Forgets the learner.
    void Reset() override;
    /// What is known of the learner already stays until `Reset`.
    void SetResponse(const Ref<Model::SLTDashboardResponse>& response) override;
    bool IsCompleted() const override { return state && state->completed; }

    const Ref<Model::StartingLevelState>& State() const { return state; }
    Ref<Model::StartingLevelDashboard> StartingLevelDashboard() const;
    Model::List<Ref<Model::StartingLevelItem>> StartingLevelItems() const;
    Ref<Model::Goal> Goal() const { return response ? response->startingLevelGoal : nullptr; }

    // ---- Lessons
    virtual TestLesson ChooseLesson();
    virtual Model::UserLevel GetCurrentLessonLevel() const;

    // ---- The way through the flows
    /// Remembers the page that is shown, and saves it.
    void UpdateFlowId(int flowId);
    /// Without saving.
    void SetFlowId(int flowId);
    virtual void IncreaseStep();
    virtual void DecreaseStep();
    /// What the learner says to a level question. `trackLevelFound` hears when that decides the level.
    virtual void HandleUserAnswer(int answer, const std::function<void()>& trackLevelFound);
    void CreateEndFlow(const std::function<void()>& trackLevelFound);
    void CreateEndFlow(Model::UserLevel userLevel);
    int GetUpperIntermediateProgramSkipId() const;
    /// By the level that the test found.
    bool IsAboveIntermediate() const;
    void Complete();

    void Save();
    /// Whether a save is under way.
    const Engine::Property<bool>& Saving() const { return saver.Busy(); }

    bool progressbarShowing = false; ///< the flow's top bar; its pages leave room for it
    bool endLevelShown = false;      ///< the level was found early, and the learner was told so
    int selectedID = -1;             ///< the dashboard's item that was started last

protected:
    virtual void TakeState();
    virtual void PrepareSave() {}
    virtual void SetResponseState(const Model::SLTStateResponse& response);
    int ItemCount() const;
    /// The nearest there are.
    TestLesson LessonAt(int courseIndex, int lessonIndex) const;

    Ref<Model::SLTDashboardResponse> response;
    Ref<Model::StartingLevelState> state;

private:
    void CheckValidity();

    TestStateSaver saver;
    std::map<Model::UserLevel, int> userLevelDictionary; ///< answers at each level
    std::map<Model::UserLevel, int> perfectAnswers;      ///< those that said it is just right
};

} // namespace Tavro
