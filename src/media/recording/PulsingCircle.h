#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// Widens behind a button while it records, again and again.
class PulsingCircle : public View {
public:
    /// `rest` is the diameter of the button, which hides it at first.
    PulsingCircle(float rest, float wide) : rest(rest), wide(wide) {}

    void Start();
    void Stop();

private:
    void Look(Build b) override;

    float rest;
    float wide;
    Handle<Engine::Group> group;
    TweenSlot growth;
    TweenSlot pulse;
};

} // namespace Tavro::UI
