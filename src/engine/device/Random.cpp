#include "engine/device/Random.h"

namespace Engine {

int Random::Int(int from, int to) {
    if (to <= from) return from;
    // The upper half of a product spreads the bits evenly, without a division.
    uint64_t range = uint64_t(int64_t(to) - from);
    return int(from + int64_t((Bits() >> 32) * range >> 32));
}

} // namespace Engine
