/*
 * Provides a signed-in learner and a scripted backend for tests of the starting-level test. A test
 * first adjusts state, dashboard, goal or thresholds, then calls Enter, which sends them as JSON
 * and lets the program load them. After that it acts on First() or Later() and reads what was sent
 * back through Saves() or Bodies(). The program works on its own copies, so later changes to the
 * fields need another Enter.
 */
#pragma once

#include "core/services/TavroEventAnalytics.h"
#include "model/record/JsonSerde.h"
#include "model/service/BackendEvents.h"
#include "placement/state/StartingLevelTestStateV2.h"
#include "session/SessionWorld.h"
#include "session/state/ExerciseState.h"
#include "session/state/UserInterfaceState.h"

namespace Tavro {

/// A learner within the starting-level test, before a backend that a test scripts. Ids say what they stand
/// for: page 231 follows a passed short lesson of section 2, course 8 holds the long lessons of section 2.
struct LevelTestWorld : SessionWorld {
    template<class T>
    using Ref = Model::Ref<T>;

    LevelTestWorld() {
        container.Bind<TavroEventAnalytics>().One();
        container.Bind<StartingLevelTestState>().One();
        container.Bind<StartingLevelTestStateV2>().One();
        // The named bindings hand out the same objects that First() and Later() return, so a test
        // sees whatever is done to them by name.
        container.Bind<LevelTestState>("first").By<StartingLevelTestState>(
            [](Engine::Container& c) { return c.Get<StartingLevelTestState>(); });
        container.Bind<LevelTestState>("later").By<StartingLevelTestStateV2>(
            [](Engine::Container& c) { return c.Get<StartingLevelTestStateV2>(); });
        // Every id carries its section in the hundreds: a failed long lesson of section 3 leads to
        // page 342.
        for (int section = 0; section <= 6; ++section)
            dashboard->dashboardItems.Add(
                Make(Model::StartingLevelDashboardItem{.id = section,
                                                       .testCorrectId = 100 * section + 31,
                                                       .testIncorrectId = 100 * section + 32,
                                                       .testUpperBoundaryId = 100 * section + 33,
                                                       .testLowerBoundaryId = 100 * section + 34,
                                                       .testLongCorrectId = 100 * section + 41,
                                                       .testLongIncorrectId = 100 * section + 42}));
        // Clear of section 0, whose pages take 31 to 34, 41 and 42.
        dashboard->speakingLessonViewIds = {51, 52, 53, 54};
        // Course n stands at index n - 1, and its lessons are 10 * n to 10 * n + 3, so course 8
        // has 80 to 83.
        for (int course = 1; course <= 12; ++course) {
            goal->courses.Add(Make(Model::Course{.id = course}));
            for (int lesson = 0; lesson < 4; ++lesson)
                goal->courses[course - 1]->lessons.Add(Make(Model::Lesson{.lessonId = 10 * course + lesson}));
        }
        // Six skills with three parts each make 18 thresholds, all alike, so no result depends on
        // which one is picked.
        for (int skill = 1; skill <= 6; ++skill)
            for (int part : {0, 1, 2})
                thresholds->StartingLevelResultTresholds.Add(
                    Make(Model::StartingLevelResultThreshold{.skill = Name(Model::SkillArea(skill)),
                                                             .treshold = *Model::Decimal::Parse("0.7"),
                                                             .testIndex = part}));
    }

    /// Signs the learner in, whom the backend leads into this version of the test.
    void Enter(const std::string& version) {
        // The version is told twice, in the saved state and in the user's features, and both have
        // to agree.
        state->version = version;
        SignIn({.startingLevelTest =
                    Make(Model::UserFeaturesStartingLevelTest{.version = version, .on = true})});
        // Has to be scripted before the sign-in below, which causes the request for it.
        Answer("/slt-dashboard", 200,
               Model::JsonSerde::ToJson(
                   Make(Model::SLTDashboardResponse{.startingLevelState = state,
                                                    .startingLevelDashboard = dashboard,
                                                    .startingLevelGoal = goal,
                                                    .startingLevelResultHandling = thresholds})));
        Get<AuthenticateUser>().TryAuthenticate({}, {}, {});
        stage.Advance(2);
        // Drops the requests of the sign-in, so that tests count only what they cause themselves.
        stage.device.http.ForgetRequests();
    }

    StartingLevelTestState& First() { return Get<StartingLevelTestState>(); }
    StartingLevelTestStateV2& Later() { return Get<StartingLevelTestStateV2>(); }

    // Picks requests by the end of their address. Each match must have a body, since it is read
    // without a check.
    template<class Body>
    std::vector<Ref<Body>> Bodies(const std::string& path) const {
        std::vector<Ref<Body>> bodies;
        for (auto& request : stage.device.http.Requests())
            if (request.address.ends_with(path))
                bodies.push_back(Model::JsonSerde::FromJson<Body>(*request.body));
        return bodies;
    }
    std::vector<Ref<Model::StartingLevelState>> Saves() const {
        return Bodies<Model::StartingLevelState>("/slt-state");
    }

    // Nothing has begun yet: step -1 comes before item 0, and no page is saved.
    Ref<Model::StartingLevelState> state =
        Make(Model::StartingLevelState{.step = -1, .viewId = -1, .initialLevel = Model::UserLevel::Basic});
    Ref<Model::StartingLevelDashboard> dashboard = Make(Model::StartingLevelDashboard{});
    Ref<Model::Goal> goal = Make(Model::Goal{.id = 1});
    Ref<Model::StartingLevelResultHandling> thresholds = Make(Model::StartingLevelResultHandling{});
};

} // namespace Tavro
