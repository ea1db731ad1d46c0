#include "Frames.h"
#include "Memory.h"
#include "app/LearnerOnPhone.h"
#include "lesson/ScreenExerciseBase.h"

using namespace Tavro;

/// A frame while the next exercise slides in, pictures and all. A phone's frame has 16.7 ms.
static void SlideBetweenItems(benchmark::State& state) {
    Sandbox sandbox;
    sandbox.Next("/exercise",
                 {.status = 200, .body = R"({"sessionItem":)" + CoffeeItem() + "}", .times = 1000000});
    LearnerOnPhone app(sandbox);
    app.OpenCourse("lucia", "En la cafetería");
    app.Tap("Empezar la lección 4");
    app.Tap("¡Vamos!");
    app.Advance(2);

    auto frame = [&] {
        app.device.clock.Advance(Engine::TestStage::frameSeconds);
        DrawFrame(app.stage);
    };
    while (state.KeepRunningBatch(15)) { // 0.25 of the slide's 0.3 seconds
        state.PauseTiming();
        app.Advance(1);
        for (auto* screen : app.Root().GetInChildren<UI::ScreenExerciseBase>())
            screen->SkipCorrect(); // only the present item's does something
        while (app.scheduler.HasPending())
            app.scheduler.WaitForPending(1);
        frame();
        frame();
        state.ResumeTiming();
        for (int i = 0; i < 15; ++i)
            frame();
    }
}
BENCHMARK(SlideBetweenItems)->Unit(benchmark::kMillisecond);

/// Twenty lessons, from the dashboard and back. What lives after the last is what lived after the second;
/// `growth` is in bytes a lesson, once every worker has read its first answer.
static void LessonsInARow(benchmark::State& state) {
    Sandbox sandbox;
    LearnerOnPhone learner(sandbox);
    learner.OpenCourse("lucia", "En la cafetería");
    auto play = [&](int lessons) {
        for (int i = 0; i < lessons; ++i) {
            learner.PlayCoffeeLesson();
            learner.device.Forget();
            sandbox.ForgetRequests();
        }
    };
    play(2);
    auto before = Engine::WhatIsAlive();
    play(6);
    double bytes = HeldBytes();
    for (auto _ : state)
        play(1);
    state.counters["growth"] = (HeldBytes() - bytes) / double(state.iterations());
    if (Engine::WhatIsAlive() != before) state.SkipWithError("Lessons leave something behind");
}
BENCHMARK(LessonsInARow)->Iterations(12)->Unit(benchmark::kMillisecond);
