#pragma once

#include <benchmark/benchmark.h>
#include <cstdlib>
#include <malloc.h>
#include <string>
#include <unistd.h>
#include <vector>

/// Bytes in use.
inline double HeldBytes() {
    auto heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd);
}

/// Reports what `WhatIsAlive` gave after so many rounds, and the memory.
inline void ReportAlive(benchmark::State& state, const std::vector<int>& alive, int rounds) {
    std::string when = " after " + std::to_string(rounds);
    state.counters["nodes" + when] = alive[0];
    state.counters["subscriptions" + when] = alive[1];
    state.counters["clips" + when] = alive[2];
    state.counters["MB" + when] = HeldBytes() / 1e6;
}

/// The allocator keeps freed pieces for each thread and counts them as in use, which looks like slow growth.
/// It can be told not to, but only before a program starts: so this one starts once more.
__attribute__((constructor)) static void StartWithExactMemory(int, char** arguments, char**) {
    if (getenv("GLIBC_TUNABLES")) return;
    setenv("GLIBC_TUNABLES", "glibc.malloc.tcache_count=0", 1);
    execv("/proc/self/exe", arguments);
}
