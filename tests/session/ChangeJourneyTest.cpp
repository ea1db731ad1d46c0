/*
 * Signs learners in at a running Sandbox with the real session classes, lets each take one lesson
 * and compares which changes the dashboard state then reports. A Practitioner logs in while it is
 * built. TakeNextLesson keeps the dashboard as it was, answers the whole lesson correctly and
 * refreshes the state, and only then does Changes tell what the lesson has completed. The work
 * runs through callbacks, so the stage has to be advanced after each step.
 */
#include "SessionWorld.h"

#include "client/items/ObservableSessionItemProvider.h"
#include "engine/device/DesktopDevice.h"
#include "model/content/ModeSessionItem.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/WeekOneDashboard.h"
#include "sandbox/Sandbox.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro {
namespace {

using namespace Model;

/// Signed in at the sandbox, with the true session.
struct Practitioner : SessionWorld {
    Practitioner(Sandbox& sandbox, const std::string& key) {
        // The network and the address have to be in place before the login below, which is the
        // first request.
        stage.device.http.network = &network;
        Get<HostResolver>().SetRestBaseUrl(sandbox.Address());
        auto learner = sandbox.LearnerNamed(key);
        auto request = Make(LoginRequest{.email = learner.email, .password = learner.password});
        auto& authenticate = Get<AuthenticateUser>();
        // Runs once the login has succeeded, as authenticating needs its outcome.
        auto goOn = [&] { authenticate.TryAuthenticate({}, {}, {screen, nullptr}); };
        authenticate.TryToLogin("login", request, {screen, goOn}, {screen, nullptr});
        stage.Advance(6);
    }

    // In the first week this is the lesson of the item whose step is the current one, which must
    // therefore have an exerciseFlow with a lesson. Otherwise, or when no item has that step, it
    // is the active lesson of the practice day.
    PersonalizedDashboardLesson& NextLesson() {
        auto lessons = state.GetPracticeDayLessons();
        if (auto week = state.WeekOneState()) {
            for (auto& group : state.WeekOneDashboardResponse()->dashboard->itemGroups)
                for (auto& item : group->items)
                    if (item->step == week->step) return *item->exerciseFlow->lesson;
        }
        return *lessons[size_t(state.GetPracticeDayActiveLessonIndex())];
    }

    void TakeNextLesson() {
        // Has to come before the lesson: the state tells changes by comparing the refreshed
        // dashboard with this one.
        state.UpdateOldResponse();
        // Refers into the current dashboard, so it is used up before Refresh brings another.
        auto& lesson = NextLesson();
        auto kind = state.WeekOneState() ? StudyType::NewOnly : StudyType::Regular;
        items.StartExercise(lesson.goalId, lesson.courseId, lesson.lessonId, {}, kind)
            .Subscribe(
                life, [this](auto&) { AskFor(nullptr); }, nullptr);
        stage.Advance(6);
        state.Refresh({}, {});
        stage.Advance(1);
    }

    /// All tests for changes that say yes.
    std::string Changes() const {
        // The names are joined in the order of this list, each with its comma: step and day
        // together give "step, day, ", and the expected texts have to be written the same way.
        std::string changes;
        for (auto& [name, isTrue] : std::initializer_list<std::pair<const char*, bool>>{
                 {"old page first, ", state.ShowOldResponse()},
                 {"step, ", state.IsSkillBasedLessonComplete()},
                 {"day, ", state.IsPracticeDayCompleted()},
                 {"week, ", state.IsWeekCompleted()},
                 {"level, ", state.IsLevelCompleted()},
                 {"programme, ", state.IsProgramCompleted()}})
            if (isTrue) changes += name;
        return changes;
    }

private:
    // Sends the result of the last item, or null at the start, and receives the next one. Each
    // item is answered as correct by calling this again from the callback, until an answer has no
    // current item and the chain ends.
    void AskFor(const Ref<SessionItemResult>& last) {
        items.Exercise(last, SkipVokon::DontSkip)
            .Subscribe(
                life,
                [this](auto& answer) {
                    if (auto item = GetCurrentSessionItem(answer))
                        AskFor(Make(SessionItemResult{.sessionItemId = item.Id(),
                                                      .resultCode = SessionItemResultCode::Correct}));
                },
                nullptr);
    }

    struct Screen : Engine::Trackable {
    } screen;
    // Declared before network, which is given it and has to be destroyed first.
    Engine::SystemClock clock;
    Engine::CurlClient network{stage.scheduler, clock};
    ObservableSessionItemProvider& items = Get<ObservableSessionItemProvider>();
    PersonalizedDashboardState& state = Get<PersonalizedDashboardState>();
};

TEST(ChangeJourney, OneLessonCompletesWhatTheLearnerStandsBefore) {
    Sandbox sandbox;
    // Each text is the full list of changes, so one too many fails as well, and an empty text
    // means that the lesson completes nothing. The accounts share one sandbox, but each gets a
    // Practitioner of its own.
    for (auto& [learner, changes] : std::initializer_list<std::pair<const char*, const char*>>{
             {"ana", "old page first, day, "},
             {"v3-lesson", ""},
             {"v3-day", "old page first, day, "},
             {"v3-week", "old page first, day, week, "},
             {"v3-level", "old page first, day, week, level, "},
             {"v3-programme", "old page first, level, programme, "},
             {"lucia-day-17", ""},
             {"mateo", "step, "},
             {"v7-lesson", "step, "},
             {"v7-day", "old page first, step, day, "},
             {"v7-week", "old page first, step, week, "},
         }) {
        SCOPED_TRACE(learner);
        Practitioner practitioner(sandbox, learner);
        practitioner.TakeNextLesson();
        EXPECT_EQ(practitioner.Changes(), changes);
    }
}

} // namespace
} // namespace Tavro
