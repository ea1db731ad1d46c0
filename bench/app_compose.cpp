#include "app/compose/Compose.h"
#include "engine/testing/TestStage.h"

#include <benchmark/benchmark.h>

namespace Tavro {
namespace {

/// Filling the container and starting the eager services: a part of the way to the first picture.
void ComposeAndStart(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        auto app = std::make_unique<Engine::TestStage>(
            std::vector<std::filesystem::path>{TAVRO_SOURCE_DIR "/assets", TAVRO_BUILD_DIR "/assets"});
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
