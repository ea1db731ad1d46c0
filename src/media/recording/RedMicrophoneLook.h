#pragma once

#include "engine/draw/Colour.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// What the held red button looks like on its way to the trash can.
struct RedMicrophoneLook {
    static constexpr float size = 80; ///< at rest
    static constexpr float slidingSize = 60;
    static constexpr float sizeAtTheEnd = 14;

    float circleSize = size;
    float effectsScale = 1;
    float pulseAlpha = 1;
    float cancelCircleAlpha = 0;
    Colour cancelCircleColour;
    float iconAlpha = 1;

    /// `slide` goes from 0 at rest to 1 in the can.
    static RedMicrophoneLook At(float slide);
};

} // namespace Tavro::UI
