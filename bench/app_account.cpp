#include "Frames.h"
#include "LearnersApp.h"
#include "Memory.h"

#include <benchmark/benchmark.h>

namespace Tavro {
namespace {

struct App : LearnersApp {
    void Frame() {
        device.clock.Advance(frameSeconds);
        DrawFrame(stage);
    }
    void OpenLogin() {
        OpenStart();
        Advance(2);
        Tap("Ya tengo una cuenta");
        stage.Picture().Refresh();
    }
};

/// From the start to the blue page with the logo. Budget: 150 ms.
void FirstPicture(benchmark::State& state) {
    for (auto _ : state) {
        auto app = std::make_unique<App>();
        app->Open();
        app->Frame();
        app->Frame();
        state.PauseTiming();
        app.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(FirstPicture)->Unit(benchmark::kMillisecond);

constexpr int framesOfSlide = 15; // 0.25 of 0.3 seconds

/// A frame while the login screen comes in. Budget: 4.2 ms.
void SlideLoginIn(benchmark::State& state) {
    while (state.KeepRunningBatch(framesOfSlide)) {
        state.PauseTiming();
        App app;
        app.OpenLogin();
        state.ResumeTiming();
        for (int i = 0; i < framesOfSlide; ++i)
            app.Frame();
    }
}
BENCHMARK(SlideLoginIn)->Unit(benchmark::kMillisecond);

/// A frame while the sheet for a forgotten password comes up. Budget: 4.2 ms.
void SlideResetSheetUp(benchmark::State& state) {
    constexpr int frames = 11; // of 0.2 seconds
    App app;
    app.OpenLogin();
    while (state.KeepRunningBatch(frames)) {
        state.PauseTiming();
        app.Advance(1);      // the one before comes to rest
        app.TapAt({0, 350}); // and is closed
        app.Advance(1);
        app.Tap("¿Olvidaste tu contraseña?");
        app.stage.Picture().Refresh();
        state.ResumeTiming();
        for (int i = 0; i < frames; ++i)
            app.Frame();
    }
}
BENCHMARK(SlideResetSheetUp)->Unit(benchmark::kMillisecond);

/// Between the signup and the dashboard; "bytes" is what a switch leaves behind.
void SwitchScenes(benchmark::State& state) {
    App app;
    app.Open();
    app.Advance();
    auto& changer = *app.container.Get<SceneChanger>();
    auto there = [&] {
        changer.SwitchScene(Scene::DashboardScene);
        Watch(app, 60);
        changer.SwitchScene(Scene::SignupScene);
        Watch(app, 60);
    };
    for (int i = 0; i < 5; ++i) // the notice that there is no network is made once and kept
        there();
    app.device.Forget();
    int nodes = Engine::Alive<Engine::Node>::Count();
    double bytes = HeldBytes();
    for (auto _ : state)
        there();
    app.device.Forget();
    state.counters["bytes"] = (HeldBytes() - bytes) / double(2 * state.iterations());
    if (Engine::Alive<Engine::Node>::Count() != nodes) state.SkipWithError("Scenes leave nodes behind");
}
BENCHMARK(SwitchScenes)->Iterations(100)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Tavro
