#include "Frames.h"
#include "dashboard/DashboardWorld.h"
#include "dashboard/classic/GoalSelectorDashboard.h"
#include "dashboard/settings/ScreenDashboardMenu.h"
#include "engine/layout/ScrollArea.h"

#include <benchmark/benchmark.h>

namespace Tavro::UI {
namespace {

/// A full dashboard: 5 goals with 8 courses of 12 lessons.
struct Full : DashboardWorld {
    Full() : DashboardWorld(5, 8, 12) { Open(); }

    template<class C>
    C& Find() {
        return *Controller().node.GetInChildren<C>(true).front();
    }
    ScrollArea& Page() { return *Find<ScrollViewGoals>().node.template GetInChildren<ScrollArea>().front(); }
};

void Frames(benchmark::State& state, const std::function<void(Full&)>& begin, int frames) {
    Full world;
    TimeFrames(state, world, frames, [&] { begin(world); });
}

void OpenCard(benchmark::State& state) {
    Frames(
        state, [](Full& world) { world.Card(2).OnClickCourse(); }, 15);
}
void ScrollPage(benchmark::State& state) {
    Frames(
        state,
        [](Full& world) {
            world.Page().SetVelocity({0, world.Page().Vertical() > 0.5f ? 2000.f : -2000.f});
        },
        60);
}
void FlingStrip(benchmark::State& state) {
    Frames(
        state,
        [goal = 0](Full& world) mutable {
            world.Find<ScrollViewGoals>().SetScrollPos(0);
            world.Advance();
            goal = (goal + 3) % 5;
            world.Find<GoalSelectorDashboard>().MoveToFocus(goal + 1, 0.45f);
        },
        27);
}
void SlideMenu(benchmark::State& state) {
    Frames(
        state,
        [](Full& world) {
            auto& menu = world.Find<ScreenDashboardMenu>();
            menu.node.ActiveSelf() ? menu.Hide() : menu.Show();
        },
        12);
}
void SlideSplash(benchmark::State& state) {
    Frames(
        state,
        [](Full& world) {
            if (world.Controller().IsLessonScreenReady())
                world.Controller().HideLessonSplash();
            else
                world.Card(0).StartButton().DoButtonPressed();
        },
        18);
}
BENCHMARK(OpenCard)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);
BENCHMARK(ScrollPage)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);
BENCHMARK(FlingStrip)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);
BENCHMARK(SlideMenu)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);
BENCHMARK(SlideSplash)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(600);

/// From nothing to the page with its pictures, in all threads. `main_ms` is the main thread's part, during
/// which nothing moves. Budget for that: 50 ms.
void BuildDashboard(benchmark::State& state) {
    Full world;
    auto& scenes = world.Get<Scenes>();
    Lifetime life;
    double onMain = 0;
    for (auto _ : state) {
        scenes.Unload(*scenes.Find("DashboardScene"));
        DrawFrame(world.stage);
        double start = ProcessorTime(CLOCK_PROCESS_CPUTIME_ID), startOnMain = ProcessorTime();
        scenes.Load("DashboardScene")
            .Subscribe(
                life, [](auto&) {}, nullptr);
        Watch(world, 4);
        onMain += ProcessorTime() - startOnMain;
        state.SetIterationTime(ProcessorTime(CLOCK_PROCESS_CPUTIME_ID) - start);
        if (!world.Card(7).Active()) state.SkipWithError("It isn't there yet");
        world.Advance(1);
    }
    state.counters["main_ms"] = 1000 * onMain / double(state.iterations());
}
BENCHMARK(BuildDashboard)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(40);

} // namespace
} // namespace Tavro::UI
