#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// Something takes a while. Turns only while it is in sight.
class SpinningRing : public View {
public:
    explicit SpinningRing(Colour turning = Colours::blue, Colour track = Colours::skyDeep)
        : turningColour(turning), trackColour(track) {}

private:
    void Look(Build b) override;

    Colour turningColour;
    Colour trackColour;
};

} // namespace Tavro::UI
