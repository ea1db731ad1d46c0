#include "Frames.h"
#include "Memory.h"
#include "app/RepeatSection.h"

using namespace Tavro;

/// A frame while one page of the starting-level test follows the other.
static void SlideBetweenPages(benchmark::State& state) {
    Sandbox sandbox;
    LevelTestTaker taker(sandbox);
    taker.Begin("hugo");
    auto& flow = *taker.container.Get<UI::FlowStartingLevelController>();
    taker.TakeUntilPage(1);
    TimeFrames(state, taker, 16, [&] {
        flow.Init(1);
        taker.Advance(0.5f);
        taker.TestStage::Tap("Empezar"); // the learner's own waits for the page
    });
}
BENCHMARK(SlideBetweenPages)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1600);

/// Six sections with their lessons. What lives after the last is to be what lived after the second.
static void SixSections(benchmark::State& state) {
    for (auto _ : state) {
        Sandbox sandbox;
        LevelTestTaker taker(sandbox);
        taker.Begin("hugo");
        for (int section = 1; section <= 6; ++section) {
            auto alive = RepeatSection(taker);
            if (section == 2 || section == 6) ReportAlive(state, alive, section);
        }
    }
}
BENCHMARK(SixSections)->Unit(benchmark::kSecond)->Iterations(1);
