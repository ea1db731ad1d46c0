#pragma once

#include "ProgrammeLearner.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/WeekOneDashboard.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro {

/// A learner's next lesson, again and again, with the same page before it and the same change to be told.
class RepeatedLesson {
public:
    RepeatedLesson(ProgrammeLearner& learner, const std::string& learnerKey) : learner(learner) {
        learner.Begin(learnerKey);
        before = Present();
        learner.TakeNextLesson();
        after = Present();
        learner.Advance(storyEnds);
    }

    /// Only the change, on the page that is there.
    void Tell() {
        Show(before);
        State().UpdateOldResponse();
        Show(after);
    }
    /// To the page behind it. Says what is alive then.
    std::vector<int> Take(const std::string& buttonThatLeadsOn) {
        Show(before);
        learner.Advance(1);
        learner.sandbox.Next("/personalized-dashboard-v3", {.status = 200, .body = BodyOfV3()});
        learner.TakeNextLesson();
        learner.Advance(storyEnds);
        learner.Finds(buttonThatLeadsOn);
        learner.Tap(buttonThatLeadsOn);
        learner.Advance(3);
        learner.device.Forget();
        return Engine::WhatIsAlive();
    }

private:
    using Answer = Model::WeekOnePersonalizedDashboardResponse;
    static constexpr float storyEnds = 10;

    PersonalizedDashboardState& State() { return *learner.container.Get<PersonalizedDashboardState>(); }
    std::string Present() {
        return Model::ToJson(Model::Make(Answer{.weekOneDashboard = State().WeekOneDashboardResponse(),
                                                .personalisedDashboard = State().ResponseV3()}));
    }
    void Show(const std::string& answer) { State().SetResponse(Model::FromJson<Answer>(answer)); }
    std::string BodyOfV3() { return Model::ToJson(Model::FromJson<Answer>(after)->personalisedDashboard); }

    ProgrammeLearner& learner;
    std::string before, after;
};

} // namespace Tavro
