/*
 * Plays information flows on a phone whose learner is in the first week, and checks how they move
 * the week's state on. TakeFlow opens a flow by its number, taps the answers in order and expects
 * the flow to report its end. The state is read from the live dashboard object and, at last, from
 * the request that saved it.
 */
#include "dashboard/shared/InfoFlow.h"
#include "LearnerOnPhone.h"
#include "model/service/WeekOneDashboard.h"
#include "session/state/PersonalizedDashboardState.h"

#include <gtest/gtest.h>

namespace Tavro {
namespace {

/// The personalised dashboard would open these flows from its cards.
struct LearnerInFirstWeek : LearnerOnPhone {
    explicit LearnerInFirstWeek(Sandbox& sandbox) : LearnerOnPhone(sandbox) {
        LogIn("v5-week-one");
        if (!AdvanceUntil([this] { return ActiveScene() == Scene::PersonalizedDashboardScene; }))
            throw std::runtime_error("No dashboard:\n" + Describe());
        Advance(1);
    }
    void TakeFlow(int id, std::initializer_list<std::string_view> answers) {
        bool over = false;
        auto& flow = *container.Get<UI::InfoFlow>();
        auto leave = [&] {
            // Called by the flow after its last answer. It refers to locals of TakeFlow, so it has
            // to run before that returns.
            flow.AnimateOut();
            over = true;
        };
        flow.Start(id, {.onMoveBackToDashboard = {*container.Get<SceneChanger>(), leave}});
        flow.AnimateIn();
        for (auto answer : answers)
            Tap(answer);
        EXPECT_TRUE(over) << Describe();
        Advance(1);
    }
    // A reference to the app's own state, so the test can also write to it.
    Model::WeekOneState& Week() { return *container.Get<PersonalizedDashboardState>()->WeekOneState(); }
};

TEST(InfoFlow, TakesTheFirstWeekOnStepByStep) {
    Sandbox sandbox;
    LearnerInFirstWeek lucia(sandbox);
    lucia.TakeFlow(1, {"Empezar"});
    EXPECT_EQ(lucia.Week().step, 0); // only a welcome
    lucia.TakeFlow(20, {"Continuar", "Leyendo", "Entendido"});
    EXPECT_EQ(lucia.Week().step, 1);
    lucia.TakeFlow(61, {"Por la tarde", "En camino", "A veces", "A practicar"});
    EXPECT_EQ(lucia.Week().step, 2);
    EXPECT_FALSE(lucia.Week().completed);

    lucia.Week().step = 12; // by the lessons
    // Taken at step 12, this flow leads to 13 and completes the week.
    lucia.TakeFlow(11, {"Continuar"});
    EXPECT_TRUE(lucia.Week().completed);
    lucia.Advance(1);
    // The last request counts, as earlier steps may have been saved too.
    auto saved = Model::FromJson<Model::WeekOneState>(sandbox.Requests("/week-one-state").back().body);
    EXPECT_EQ(saved->step, 13);
    EXPECT_TRUE(saved->completed);
}

} // namespace
} // namespace Tavro
