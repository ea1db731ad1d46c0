#include "Frames.h"
#include "exercises/sentence/SentencePanel.h"
#include "ui/testing/ToolkitStage.h"

namespace Tavro::UI {
namespace {

/// One frame while a gap blinks: only a colour changes, so the text isn't laid out again. Budget: 4 ms.
void BlinkFrame(benchmark::State& state) {
    ToolkitStage stage;
    Build(stage.Root())
        .At(32, 149.5f, 311, 354, Hold::Centre)
        .Add<SentencePanel>()
        .SetData("Can we sit outside, or is it {too} {cold} {today}?",
                 "¿Podemos sentarnos afuera o hace demasiado frío hoy?");
    stage.Advance(0.5f);
    for (auto _ : state) {
        state.PauseTiming();
        stage.device.clock.Advance(TestStage::frameSeconds);
        state.ResumeTiming();
        DrawFrame(stage.stage);
    }
}
BENCHMARK(BlinkFrame)->Unit(benchmark::kMillisecond);

} // namespace
} // namespace Tavro::UI
