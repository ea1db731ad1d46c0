#include "Frames.h"
#include "app/testing/AppStage.h"
#include "sandbox/Sandbox.h"

#include <numeric>

using namespace Tavro;

/// A new learner's phone, and somebody who looks on.
struct Phone {
    Sandbox sandbox;
    AppStage app{sandbox.Address()};
    std::vector<double> frames; ///< what each took the main thread, in milliseconds

    void WatchUntil(Scene scene, float andSeconds) {
        frames.clear();
        int left = int(60 * andSeconds);
        while (app.ActiveScene() != scene || left-- > 0) {
            app.scheduler.WaitForPending(60);
            app.device.clock.Advance(Engine::TestStage::frameSeconds);
            double start = ProcessorTime();
            DrawFrame(app.stage);
            frames.push_back(1000 * (ProcessorTime() - start));
        }
    }
    void Report(benchmark::State& state) {
        state.counters["main_ms"] = std::reduce(frames.begin(), frames.end());
        state.counters["longest_frame_ms"] = std::ranges::max(frames);
    }
};

/// From the start until a newcomer has seen the first page for a second. Once a process, so that nothing is
/// known yet.
static void OpenFirstPage(benchmark::State& state) {
    Phone phone;
    for (auto _ : state) {
        double start = ProcessorTime(CLOCK_PROCESS_CPUTIME_ID);
        phone.app.Open();
        phone.WatchUntil(Scene::SignupScene, 1);
        state.SetIterationTime(ProcessorTime(CLOCK_PROCESS_CPUTIME_ID) - start);
    }
    phone.Report(state);
}
BENCHMARK(OpenFirstPage)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

/// From the last touch until the dashboard has stood for a second.
static void SignIn(benchmark::State& state) {
    Phone phone;
    phone.app.Open();
    auto lucia = phone.sandbox.LearnerNamed("lucia");
    phone.app.FillLogin(lucia.email, lucia.password);
    phone.WatchUntil(Scene::SignupScene, 1);
    for (auto _ : state) {
        double start = ProcessorTime(CLOCK_PROCESS_CPUTIME_ID);
        phone.app.Tap("Iniciar sesión");
        phone.WatchUntil(Scene::DashboardScene, 1);
        state.SetIterationTime(ProcessorTime(CLOCK_PROCESS_CPUTIME_ID) - start);
    }
    phone.Report(state);
}
BENCHMARK(SignIn)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);
