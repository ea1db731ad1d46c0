#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// Something takes a while. Turns only while it can be seen.
class SpinningRing : public View {
private:
    void Look(Build b) override;
    void OnEnabled() override;
    void OnDisabled() override { turning = Tween(); }

    TweenSlot turning;
};

} // namespace Tavro::UI
