#include "Frames.h"
#include "app/compose/Compose.h"
#include "app/compose/OpenApp.h"

namespace Tavro {
namespace {

const std::vector<std::filesystem::path> assets{TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"};

/// Until the blue page with the logo is drawn and the interface sounds are read, in all threads. Once a
/// process, so that nothing is known yet: fonts, catalogues, drawings.
void StartToFirstPicture(benchmark::State& state) {
    for (auto _ : state) {
        Engine::TestStage app(assets);
        OpenApp(app.stage);
        while (!DrawFrame(app.stage)) {
        }
        app.scheduler.WaitForPending(10);
    }
}
BENCHMARK(StartToFirstPicture)->Iterations(1)->Unit(benchmark::kMillisecond)->MeasureProcessCPUTime();

/// Filling the container and starting the eager services: a part of the way to the first picture.
void ComposeAndStart(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        auto app = std::make_unique<Engine::TestStage>(assets);
        state.ResumeTiming();
        Compose(app->container);
        app->container.Start();
        state.PauseTiming();
        app.reset();
        state.ResumeTiming();
    }
}
BENCHMARK(ComposeAndStart)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Tavro
