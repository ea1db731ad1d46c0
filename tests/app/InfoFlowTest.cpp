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
        LogIn("mateo");
        if (!AdvanceUntil([this] { return ActiveScene() == Scene::PersonalizedDashboardScene; }))
            throw std::runtime_error("No dashboard:\n" + Describe());
        Advance(1);
    }
    void TakeFlow(int id, std::initializer_list<std::string_view> answers) {
        bool over = false;
        auto& flow = *container.Get<UI::InfoFlow>();
        auto leave = [&] {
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
    Model::WeekOneState& Week() { return *container.Get<PersonalizedDashboardState>()->WeekOneState(); }
};

TEST(InfoFlow, TakesTheFirstWeekOnStepByStep) {
    Sandbox sandbox;
    LearnerInFirstWeek mateo(sandbox);
    mateo.TakeFlow(1, {"Empezar"});
    EXPECT_EQ(mateo.Week().step, 1); // only a welcome
    mateo.TakeFlow(20, {"Continuar", "Leyendo", "Entendido"});
    EXPECT_EQ(mateo.Week().step, 2);
    mateo.TakeFlow(61, {"Por la tarde", "En camino", "A veces", "A practicar"});
    EXPECT_EQ(mateo.Week().step, 3);
    EXPECT_FALSE(mateo.Week().completed);

    mateo.Week().step = 6; // by the lessons
    mateo.TakeFlow(11, {"Continuar"});
    EXPECT_TRUE(mateo.Week().completed);
    mateo.Advance(1);
    auto saved = Model::FromJson<Model::WeekOneState>(sandbox.Requests("/week-one-state").back().body);
    EXPECT_EQ(saved->step, 7);
    EXPECT_TRUE(saved->completed);
}

} // namespace
} // namespace Tavro
