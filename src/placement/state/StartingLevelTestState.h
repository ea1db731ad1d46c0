#pragma once

#include "engine/inject/Inject.h"
#include "engine/reactive/Lifetime.h"
#include "model/service/Dashboard.h"
#include "model/service/StartingLevelDashboard.h"
#include "placement/state/ResumePoint.h"
#include "session/state/LevelTestState.h"

#include <map>

namespace Tavro {

class Outbox;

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

    /// Forgets the learner.
    void Reset() override;
    /// What this phone knows of the learner counts, and the backend's copy only after `Reset`, unless it has
    /// yet to hear something.
    void SetResponse(const Ref<Model::SLTDashboardResponse>& response) override;
    bool IsCompleted() const override { return state->completed; }

    /// Never null. Without a learner, it says that nothing has been done.
    const Ref<Model::StartingLevelState>& State() const { return state; }
    Ref<Model::StartingLevelDashboard> StartingLevelDashboard() const;
    Model::List<Ref<Model::StartingLevelItem>> StartingLevelItems() const;
    Ref<Model::Goal> Goal() const { return response ? response->startingLevelGoal : nullptr; }

    /// For the first dashboard after the sign-in: nothing for those who come from a lesson.
    std::optional<ResumePoint> TakeResumePoint() { return std::exchange(resumePoint, std::nullopt); }

    // ---- Lessons
    /// The dashboard's item that can be begun was, perhaps without the introduction that comes before all.
    void BeginItem(int itemId);
    /// Up to version 3, each item has its own.
    int PageAfterLesson() const;
    virtual TestLesson ChooseLesson();
    virtual Model::UserLevel GetCurrentLessonLevel() const;

    // ---- The way through the flows
    /// Remembers the page that is shown, and saves it.
    void UpdateFlowId(int flowId);
    virtual void IncreaseStep();
    virtual void DecreaseStep();
    /// What the learner says to a level question. `trackLevelFound` hears when that decides the level.
    virtual void HandleUserAnswer(int answer, const std::function<void()>& trackLevelFound);
    int GetUpperIntermediateProgramSkipId() const;
    /// By the level that the test found.
    bool IsAboveIntermediate() const;
    /// The learner has seen their programme. The backend makes their dashboard once it knows.
    void Complete();

    /// At the end of the frame, with all that has changed by then.
    void Save();

    bool progressbarShowing = false; ///< the flow's top bar; its pages leave room for it
    bool endLevelShown = false;      ///< the level was found early, and the learner was told so
    int selectedID = -1;             ///< the dashboard's item that was started last

protected:
    /// The backend's copy has come: `state` is the learner's.
    virtual void TakeState();
    virtual void PrepareSave() {}
    virtual void SetResponseState(const Model::SLTStateResponse& answer);
    virtual void CreateEndFlow(const std::function<void()>& trackLevelFound);
    int ItemCount() const;
    /// The nearest there are.
    TestLesson LessonAt(int courseIndex, int lessonIndex) const;

    Ref<Model::SLTDashboardResponse> response;
    Ref<Model::StartingLevelState> state;
    std::optional<ResumePoint> resumePoint;

private:
    void CheckValidity();

    Engine::Inject<Outbox> outbox;
    Engine::Lifetime life;
    bool hasLearner = false;
    std::map<Model::UserLevel, int> userLevelDictionary; ///< answers at each level
    std::map<Model::UserLevel, int> perfectAnswers;      ///< those that said it is just right
};

} // namespace Tavro
