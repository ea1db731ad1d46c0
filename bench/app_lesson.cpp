#include "app/AppOnPhone.h"
#include "lesson/ScreenExerciseBase.h"

#include <benchmark/benchmark.h>

using namespace Tavro;

/// A frame while the next exercise slides in, pictures and all. A phone's frame has 16.7 ms.
static void SlideBetweenItems(benchmark::State& state) {
    Sandbox sandbox;
    std::string easy = R"({"easy":{"id":"a","exerciseItemId":1,"answer":{"target":"a cup of coffee",)"
                       R"("translation":"una taza de café"},"image":{"url":"/images/lesson-coffee.png"},)"
                       R"("options":[{"text":"a cup of coffee","correct":true},{"text":"a glass of milk"},)"
                       R"({"text":"a piece of cake"},{"text":"a bottle of water"}]}})";
    sandbox.Next("/exercise", {.status = 200, .body = "{\"sessionItem\":" + easy + "}", .times = 1000000});

    AppOnPhone app(sandbox);
    auto learner = sandbox.LearnerNamed("lucia");
    app.Open();
    app.FillLogin(learner.email, learner.password);
    for (auto* step : {"Iniciar sesión", "En la cafetería", "Empezar la lección 4", "¡Vamos!"}) {
        app.WaitFor(step);
        app.Advance(3); // until it can be touched
        app.Tap(step);
    }
    app.Advance(2);

    auto frame = [&] {
        app.device.clock.Advance(Engine::TestStage::frameSeconds);
        app.stage.Frame();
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
