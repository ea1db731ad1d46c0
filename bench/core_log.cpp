/*
 * Measures what a log line costs when the minimum level drops it and when a sink takes it to the
 * console. Both benchmarks write the same verbose line through one shared logger, and the Logging
 * object in scope decides what becomes of it.
 */
#include "core/log/DebugLogPanelSink.h"
#include "engine/device/TestDevice.h"
#include "engine/reactive/Scheduler.h"

#include <benchmark/benchmark.h>

namespace Tavro {
namespace {

const Logger log = LogFactory::Create<Logger>();

void LineBelowTheMinimum(benchmark::State& state) {
    // Verbose lies below Error, so no line gets through.
    Logging logging(LogLevel::Error, {});
    std::string url = "https://www.tavro.example/pictures/market.jpg";
    for (auto _ : state)
        log.Verbose("Fetching {url}, attempt {attempt}", url, 3);
}
BENCHMARK(LineBelowTheMinimum);

void LineIntoThePanel(benchmark::State& state) {
    Engine::Scheduler scheduler(0);
    Engine::TestDevice device(scheduler);
    Logging logging(LogLevel::Verbose, {std::make_shared<DebugLogPanelSink>(device.console, device.clock)});
    std::string url = "https://www.tavro.example/pictures/market.jpg";
    for (auto _ : state)
        log.Verbose("Fetching {url}, attempt {attempt}", url, 3);
}
BENCHMARK(LineIntoThePanel);

} // namespace
} // namespace Tavro
