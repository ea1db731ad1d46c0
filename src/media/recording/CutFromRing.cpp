/*
 * Finds the part of a ring buffer that holds the latest samples.
 */
#include "media/recording/CutFromRing.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {

RingSpan CutFromRing(int writePosition, float seconds, int ringLength, int rate) {
    float samples = std::clamp(seconds * float(rate), 0.f, float(ringLength));
    // The remainder keeps its sign: position 100 less 300 samples in a ring of 1000 gives -200,
    // which becomes 800.
    int start = int(std::floor(float(writePosition) - samples)) % ringLength;
    return {start < 0 ? start + ringLength : start, int(samples)};
}

} // namespace Tavro::UI
