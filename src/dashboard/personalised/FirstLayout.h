#pragma once

#include "dashboard/personalised/DashboardLayout.h"

namespace Tavro {
class PersonalizedDashboardState;
}

namespace Tavro::UI {

/// Versions 1 and 2: the day's lessons, the week's goal and the programme. A finished day says so itself.
class FirstLayout : public DashboardLayout {
public:
    using DashboardLayout::DashboardLayout;

private:
    void LookOfPage(Build page) override;
    Routine Tell() override;

    Inject<PersonalizedDashboardState> state;
};

} // namespace Tavro::UI
