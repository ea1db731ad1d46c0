#pragma once

#include <cstdint>
#include <span>
#include <utility>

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

    template<class T>
    void Shuffle(std::span<T> items) {
        for (int i = int(items.size()) - 1; i > 0; i--)
            std::swap(items[i], items[Int(0, i + 1)]);
    }
};

} // namespace Engine
