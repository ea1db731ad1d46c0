/*
 * Turns how far the held button has slid into its whole look: stretches of the way become shares
 * from 0 to 1, and the shares blend sizes, colours and alphas. Nothing is remembered between
 * calls.
 */
#include "media/recording/RedMicrophoneLook.h"

#include <algorithm>

namespace Tavro::UI {
namespace {

constexpr float slidingScale = 0.75f;
constexpr auto cancelCircleStart = Colour::Hex(0xE2E2E2);
constexpr auto cancelCircleEnd = Colour::Hex(0xF3F3F3);

// Shares of the way by which something has happened.
constexpr float pulseIsGone = 0.025f;
constexpr float isSmall = 0.1f;
constexpr float colourBegins = 0.7f;
constexpr float colourEnds = 0.75f;

float Between(float from, float to, float value) {
    // Outside its stretch a value is held at 0 or 1. The ends must differ, as their distance is
    // the divisor.
    return std::clamp((value - from) / (to - from), 0.f, 1.f);
}

} // namespace

RedMicrophoneLook RedMicrophoneLook::At(float slide) {
    float gone = Between(0, pulseIsGone, slide);
    float small = Between(0, isSmall, slide);
    float coloured = Between(colourBegins, colourEnds, slide);
    float falling = Between(colourEnds, 1, slide);
    // At 0.05 the size is 80 - 20 * 0.5 = 70, at 0.875 it is 60 - 46 * 0.5 = 37. `falling` takes
    // `small` back, so the effects return from 0.75 to full scale.
    return {
        .circleSize = size + (slidingSize - size) * small + (sizeAtTheEnd - slidingSize) * falling,
        .effectsScale = 1 + (slidingScale - 1) * (small - falling),
        .pulseAlpha = 1 - gone,
        .cancelCircleAlpha = gone,
        .cancelCircleColour = cancelCircleStart + (cancelCircleEnd - cancelCircleStart) * coloured,
        .iconAlpha = 1 - coloured,
    };
}

} // namespace Tavro::UI
