#pragma once

#include "model/service/PersonalizedDashboard.h"
#include "ui/View.h"

namespace Tavro::UI {

/// How many days of this week's goal are done.
class WeeklyGoal : public View {
public:
    void SetData(const Model::Ref<Model::WeeklyGoal>& goal);
};

} // namespace Tavro::UI
