#pragma once

#include "placement/screens/ScreenStartingLevelInfoOptions.h"

namespace Tavro::UI {

/// Asks whether the level that was found suits. The answer counts before it leads on.
class ScreenStartingLevelQuestion : public ScreenStartingLevelInfoOptions {
public:
    /// What comes next below the same picture stays on this page.
    bool UpdateData(const Data& next) override;

private:
    bool HasPicture() const override { return true; }
    void BuildFoot(Build foot) override;
    void OnOption(size_t index) override;
};

} // namespace Tavro::UI
