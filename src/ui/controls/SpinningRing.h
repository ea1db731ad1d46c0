#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// Something takes a while. Turns only while it can be seen.
class SpinningRing : public View {
public:
    explicit SpinningRing(Colour turning = Colours::blue, Colour track = Colours::skyDeep)
        : turningColour(turning), trackColour(track) {}

private:
    void Look(Build b) override;
    void OnEnabled() override;
    void OnDisabled() override { turning = Tween(); }

    Handle<Meter> ring;
    TweenSlot turning;
    Colour turningColour;
    Colour trackColour;
};

} // namespace Tavro::UI
