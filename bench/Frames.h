#pragma once

#include "engine/draw/Compositor.h"
#include "engine/testing/TestStage.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

/// So that what else the machine does isn't counted.
inline double ProcessorTime(clockid_t whose = CLOCK_THREAD_CPUTIME_ID) {
    timespec now{};
    clock_gettime(whose, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}

/// One frame as a window has it, drawn. Whether the picture changed.
inline bool DrawFrame(Engine::Stage& stage) {
    stage.Frame();
    return !stage.Picture().Refresh().empty();
}

/// Lets time go by for somebody who looks on.
inline void Watch(Engine::TestStage& stage, int frames) {
    while (frames-- > 0) {
        stage.Advance();
        stage.stage.Picture().Refresh();
    }
}

/// Times each frame of what `begin` starts, together with what `doing` does before it. Only those count that
/// change the picture. Budgets: 4 ms (median), 8 ms (99th percentile).
inline void TimeFrames(benchmark::State& state, Engine::TestStage& stage, int frames,
                       const std::function<void()>& begin, const std::function<void()>& doing = nullptr) {
    std::vector<double> times;
    int left = 0;
    for (auto _ : state) {
        if (left-- == 0) {
            stage.Advance(1);
            begin();
            stage.stage.Picture().Refresh();
            left = frames - 1;
        }
        stage.device.clock.Advance(Engine::TestStage::frameSeconds);
        double start = ProcessorTime();
        if (doing) doing();
        bool changed = DrawFrame(stage.stage);
        double time = ProcessorTime() - start;
        if (changed) times.push_back(time);
        state.SetIterationTime(time);
    }
    std::ranges::sort(times);
    state.counters["median_ms"] = 1000 * times[times.size() / 2];
    state.counters["p99_ms"] = 1000 * times[times.size() * 99 / 100];
}
