#pragma once

#include <cstdlib>
#include <malloc.h>
#include <unistd.h>

/// Bytes in use.
inline double HeldBytes() {
    auto heap = mallinfo2();
    return double(heap.uordblks + heap.hblkhd);
}

/// The allocator keeps freed pieces for each thread and counts them as in use, which looks like slow growth.
/// It can be told not to, but only before a program starts: so this one starts once more.
__attribute__((constructor)) static void StartWithExactMemory(int, char** arguments, char**) {
    if (getenv("GLIBC_TUNABLES")) return;
    setenv("GLIBC_TUNABLES", "glibc.malloc.tcache_count=0", 1);
    execv("/proc/self/exe", arguments);
}
