#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// The app's icon, which fills from below, over its number.
class LogoPercentageAndFill : public View {
public:
    static constexpr float iconSize = 120;
    static constexpr float height = iconSize + 64; ///< with the number, which stands below the node

    /// From 0 to 1. What lies beyond is shown as the nearest of these.
    void SetPercentageAndFill(float percentage);
    /// As it was set.
    float GetPercentage() const { return fillPercentage; }

private:
    void Look(Build b) override;

    Handle<Node> fillImage; ///< the window on the full icon
    Handle<Label> percentageText;
    float fillPercentage = 0;
};

} // namespace Tavro::UI
