#pragma once

#include "client/core/ApiResponse.h"
#include "core/util/BoundAction.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Event.h"
#include "engine/reactive/Property.h"
#include "engine/reactive/Stream.h"
#include "model/content/Shared.h"
#include "model/service/Levels.h"
#include "session/FeatureGates.h"

#include <exception>

namespace Engine {
class Clock;
class Store;
} // namespace Engine

namespace Tavro::Model {
struct InfoFlowItem;
struct PersonalizedDashboardLesson;
struct PersonalizedDashboardResponse;
struct PersonalizedDashboardV3Response;
struct WeekOneDashboardResponse;
struct WeekOnePersonalizedDashboardResponse;
struct WeekOneState;
} // namespace Tavro::Model

namespace Tavro {

class DashboardRequests;
class Outbox;
class TavroClient;
struct BuildSettings;

/// The personalised dashboard as the backend sent it last, in the layout of the learner's generation: the
/// first one, that of version 3, or from version 4 on the first week's together with that of version 3. A
/// copy from before a lesson tells what the lesson has completed.
///
/// Answers are checked as they arrive; before the first one, tests say no and getters give nothing.
class PersonalizedDashboardState {
public:
    template<class T>
    using Ref = Model::Ref<T>;
    using Lessons = Model::List<Ref<Model::PersonalizedDashboardLesson>>;

    /// Fetches the dashboard of the learner's generation and stores it before `onSuccess` hears of it.
    void Refresh(BoundAction<> onSuccess, BoundAction<std::exception_ptr> onError);
    // Mend the answer. One without a page is refused: they throw, and the dashboard stays as it was.
    void SetResponse(const Ref<Model::PersonalizedDashboardResponse>& newResponse);
    void SetResponse(const Ref<Model::PersonalizedDashboardV3Response>& newResponse);
    void SetResponse(const Ref<Model::WeekOnePersonalizedDashboardResponse>& newResponse);
    void ClearAll();
    /// Another answer has come.
    Engine::Event<> changed;

    enum class Layout { First, Third, WeekOne };
    Layout GetLayout() const;
    const Ref<Model::PersonalizedDashboardResponse>& Response() const { return now.first; }
    const Ref<Model::PersonalizedDashboardV3Response>& ResponseV3() const { return now.v3; }
    const Ref<Model::WeekOneDashboardResponse>& WeekOneDashboardResponse() const { return now.weekOne; }
    Ref<Model::WeekOneState> WeekOneState() const;
    Model::List<Ref<Model::InfoFlowItem>> InfoFlowItems() const;
    bool IsInPD() const;
    bool IsInWeekOne() const { return bool(now.weekOne); }

    // ---- Before and after a lesson

    /// Keeps a copy of the present dashboard.
    void UpdateOldResponse();
    void ClearOldResponse() { old = {}; }
    /// Whether the learner should see the copy first, and then what has changed.
    bool ShowOldResponse() const;
    // The copy while it is to be shown.
    Ref<Model::PersonalizedDashboardResponse> GetOldOrNewResponse() const;
    Ref<Model::PersonalizedDashboardV3Response> GetOldOrNewResponseV3() const;

    // What is complete now that wasn't in the copy.
    bool IsPracticeDayCompleted() const;
    bool IsWeekCompleted() const;
    bool IsLevelCompleted() const;
    bool IsSkillBasedLessonComplete() const;
    /// Whether the highest level is complete, with or without a copy.
    bool IsProgramCompleted() const;

    // ---- The first week

    /// Moves the step past lessons that are completed.
    void VerifyStep();
    int GetMaxStep() const;
    /// To the next step, or the end of the week; the backend keeps it.
    void IncreaseStep();
    /// Remembers which screen of an info flow is shown; the backend keeps it.
    void UpdateFlowId(int questionId);
    Model::SkillArea GetSkillAreaForCurrentStep() const;

    // ---- The practice day and the programme in use

    Lessons GetPracticeDayLessons() const;
    int GetPracticeDayNumber() const;
    int GetPracticeDayActiveLessonIndex() const;
    /// -1 when the lesson isn't one of this day's.
    int GetLessonIndex(const Ref<Model::PersonalizedDashboardLesson>& lesson) const;
    Ref<Model::Fraction> GetWeeklyGoalProgress() const;
    Ref<Model::Fraction> GetActiveUserProgramProgress() const;
    /// The level's name in English; empty without one.
    std::string GetActiveUserProgramLevel() const;
    Model::Opt<Model::UserLevel> GetUserLevel() const;
    Model::Opt<Model::GoalLevel> GetGoalLevel() const;

    // ---- What the splash of a lesson leaves for the end of the lesson
    std::string skillBasedLessonTitle;

private:
    struct Responses {
        Ref<Model::PersonalizedDashboardResponse> first;
        Ref<Model::PersonalizedDashboardV3Response> v3;
        Ref<Model::WeekOneDashboardResponse> weekOne;
    };

    template<class Answer>
    void Fetch(Engine::Stream<Client::ApiResponse<Ref<Answer>>> call, BoundAction<> onSuccess,
               BoundAction<std::exception_ptr> onError);
    void TakeUnsentWeek();
    /// What `read` gives for the learner's dashboard, of whichever generation.
    template<class Read>
    auto InUse(Read read) const;
    /// What `test` says of the copy and the present dashboard.
    template<class Test>
    bool HasChanged(Test test) const;

    Engine::Inject<TavroClient> client;
    Engine::Inject<DashboardRequests> dashboards;
    Engine::Inject<Outbox> outbox;
    Engine::Inject<const BuildSettings> settings;
    Engine::Inject<Engine::Clock> clock;
    Engine::Inject<Engine::Store> store;
    FeatureGates gates;

    Responses now;
    Responses old;
};

} // namespace Tavro
