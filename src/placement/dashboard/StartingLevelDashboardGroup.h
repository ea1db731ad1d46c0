#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// The heading of a day.
class StartingLevelDashboardGroup : public View {
public:
    void SetData(int day);

private:
    void Look(Build b) override;
    Handle<Label> text;
};

} // namespace Tavro::UI
