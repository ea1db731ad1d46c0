#include "Frames.h"
#include "Memory.h"
#include "app/RepeatedLesson.h"
#include "engine/scene/Scenes.h"
#include "ui/widgets/AnimatedLogo.h"

using namespace Tavro;

namespace {

/// Learners with a page that is as long as any: a programme of 24 weeks, and a first week with all its days.
constexpr auto programme = "v3-week", firstWeek = "mateo";

constexpr int second = 60;
constexpr int slidesIn = 24;

void Scroll(benchmark::State& state, const char* learnerKey) {
    Sandbox sandbox;
    ProgrammeLearner learner(sandbox);
    learner.Begin(learnerKey);
    auto& page = learner.Root().GetInChildren<UI::ScrollViewPdV3>().front()->Area();
    TimeFrames(state, learner, second, [&] {
        page.SetVelocity({0, page.Vertical() > 0.5f ? 3000.f : -3000.f});
    });
}

/// From the moment in which the page is built and seen.
void Tell(benchmark::State& state, const char* learnerKey, int seconds) {
    Sandbox sandbox;
    ProgrammeLearner learner(sandbox);
    RepeatedLesson lesson(learner, learnerKey);
    TimeFrames(state, learner, seconds * second, [&] {
        lesson.Tell();
        learner.Advance(0.1f);
    });
}

/// From nothing until the page has slid in. `main_ms` is the main thread's part. Budget for that: 50 ms.
void BuildPage(benchmark::State& state, const char* learnerKey) {
    Sandbox sandbox;
    ProgrammeLearner learner(sandbox);
    learner.Begin(learnerKey);
    auto& scenes = *learner.container.Get<Engine::Scenes>();
    auto name = Name(Scene::PersonalizedDashboardScene);
    Engine::Lifetime life;
    double onMain = 0;
    for (auto _ : state) {
        scenes.Unload(*scenes.Find(name));
        Watch(learner, 1);
        double start = ProcessorTime(CLOCK_PROCESS_CPUTIME_ID), startOnMain = ProcessorTime();
        scenes.Load(name).Subscribe(
            life, [](auto& scene) { scene->template GetInChildren<UI::AnimatedLogo>().front()->Hide(); },
            nullptr);
        Watch(learner, slidesIn);
        onMain += ProcessorTime() - startOnMain;
        state.SetIterationTime(ProcessorTime(CLOCK_PROCESS_CPUTIME_ID) - start);
        learner.Advance(1);
    }
    state.counters["main_ms"] = 1000 * onMain / double(state.iterations());
}

void Timed(benchmark::internal::Benchmark* benchmark) {
    benchmark->UseManualTime()->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(Scroll, programme, programme)->Apply(Timed)->Iterations(1200);
BENCHMARK_CAPTURE(Scroll, firstWeek, firstWeek)->Apply(Timed)->Iterations(1200);
BENCHMARK_CAPTURE(Tell, week, programme, 8)->Apply(Timed)->Iterations(4800);
BENCHMARK_CAPTURE(Tell, firstWeek, "v7-week", 8)->Apply(Timed)->Iterations(4800);
BENCHMARK_CAPTURE(Tell, lesson, firstWeek, 3)->Apply(Timed)->Iterations(1800);
BENCHMARK_CAPTURE(BuildPage, programme, programme)->Apply(Timed)->Iterations(40);
BENCHMARK_CAPTURE(BuildPage, firstWeek, firstWeek)->Apply(Timed)->Iterations(40);

/// What lives after the last is to be what lived after the fifth.
void TwentyLessons(benchmark::State& state) {
    for (auto _ : state) {
        Sandbox sandbox({.remembersRequests = false});
        ProgrammeLearner learner(sandbox);
        RepeatedLesson lesson(learner, programme);
        learner.device.console.SetEnabled(false); // it keeps every line
        for (int i = 2; i <= 20; ++i) {
            auto alive = lesson.Take("Ir a la siguiente semana");
            if (i == 5 || i == 20) ReportAlive(state, alive, i);
        }
    }
}
BENCHMARK(TwentyLessons)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace
