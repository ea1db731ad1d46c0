#include "app/tour/Tour.h"
#include "core/preferences/UserPreferences.h"
#include "devtools/player/DebugAutoPlayer.h"
#include "model/record/Record.h"
#include "model/service/Dashboard.h"
#include "sandbox/Sandbox.h"
#include "session/ApplicationStateSignals.h"
#include "session/state/DashboardState.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

using namespace Tavro;

static size_t Nodes(const Engine::Node& node) {
    size_t count = 1;
    for (auto* child : node.Children())
        count += Nodes(*child);
    return count;
}

/// Lessons in a row by the automatic player: what the app holds after the last one is to be what it held
/// after the fifth.
static void FiftyLessons(benchmark::State& state) {
    for (auto _ : state) {
        Sandbox sandbox;
        auto learner = sandbox.LearnerNamed("lucia");
        Tour tour(sandbox.Address(), "shots/lessons");
        tour.Take(learner.email, learner.password);
        Engine::TestStage& phone = tour.phone;
        Engine::Container& container = phone.container;

        // The dashboard stays as it is, so that there is always a next lesson.
        std::string dashboard = Model::ToJson(container.Get<DashboardState>()->Response().Get());
        sandbox.Next("/dashboard", {.status = 200, .body = dashboard, .times = 1000});

        int lessons = 1;
        Engine::Lifetime life;
        container.Get<ApplicationStateSignals>()->dashboardLoadedSignal.Subscribe(life,
                                                                                  [&](auto&) { ++lessons; });
        auto& preferences = *container.Get<UserPreferences>();
        preferences.autoPlayExerciseSkipTime.Set(1);
        preferences.autoPlayDashboardSkipTime.Set(1);
        preferences.autoPlayExercises.Set(true);
        container.Get<UI::DebugAutoPlayer>()->SetAutoplayState(nullptr);
        auto play = [&](int until) {
            if (!phone.AdvanceUntil([&] { return lessons == until; }, 10000))
                throw std::runtime_error("The player got stuck:\n" + phone.Describe());
            phone.Advance(0.9f);
            sandbox.ForgetRequests();
            malloc_trim(0);
        };
        play(5);
        size_t nodes = Nodes(phone.Root()), memory = mallinfo2().uordblks;
        play(50);
        state.counters["nodes after 5"] = double(nodes);
        state.counters["nodes after 50"] = double(Nodes(phone.Root()));
        state.counters["MB after 5"] = double(memory) / 1e6;
        state.counters["MB after 50"] = double(mallinfo2().uordblks) / 1e6;
    }
}
BENCHMARK(FiftyLessons)->Unit(benchmark::kSecond)->Iterations(1);
