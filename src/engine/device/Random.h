#pragma once

#include <cstdint>

namespace Engine {

class Random {
public:
    virtual ~Random() = default;

    /// 64 random bits. Safe on any thread.
    virtual uint64_t Bits() = 0;

    /// At least `from` and below `to`; `from` when there is nothing between them.
    int Int(int from, int to);
    /// At least 0 and below 1.
    float Float() { return float(Bits() >> 40) / float(1 << 24); }
};

} // namespace Engine
