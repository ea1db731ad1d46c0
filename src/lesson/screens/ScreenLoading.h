#pragma once

#include "ui/screens/Screen.h"

namespace Tavro::UI {

/// Between a lesson and the dashboard: a dashboard without its contents.
class ScreenLoading : public Screen {
private:
    void Look(Build b) override;
};

} // namespace Tavro::UI
