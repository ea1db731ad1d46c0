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
            if (section != 2 && section != 6) continue;
            std::string when = " after " + std::to_string(section);
            state.counters["nodes" + when] = alive[0];
            state.counters["subscriptions" + when] = alive[1];
            state.counters["clips" + when] = alive[2];
            state.counters["MB" + when] = HeldBytes() / 1e6;
        }
    }
}
BENCHMARK(SixSections)->Unit(benchmark::kSecond)->Iterations(1);
