#pragma once

#include "ui/widgets/Progress.h"

namespace Tavro::UI {

/// A large ring with its value, which says that it calculates until it is full.
class CalculatingRing : public ProgressCircular {
public:
    void SetProgress(float progress) override;

private:
    void Look(Build b) override;
    Handle<Node> calculatingText;
};

} // namespace Tavro::UI
