#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// A disc that grows behind something worth working for, again and again.
class AnimatedProofOfProgressPulse : public View {
private:
    void Look(Build b) override;
};

} // namespace Tavro::UI
