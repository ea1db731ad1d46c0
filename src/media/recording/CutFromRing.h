#pragma once

namespace Tavro::UI {

/// Some samples of a ring: `count` of them from `start` on, going round its end.
struct RingSpan {
    int start = 0;
    int count = 0;

    bool operator==(const RingSpan&) const = default;
};

/// The last seconds before the write position; at most the whole ring.
RingSpan CutFromRing(int writePosition, float seconds, int ringLength, int rate);

} // namespace Tavro::UI
