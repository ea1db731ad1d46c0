#pragma once

#include "model/service/WeekOneDashboard.h"
#include "ui/View.h"

namespace Tavro::UI {

/// Introduces the first week.
class WeekOneDashboardTextBlock : public View {
public:
    void SetData(const Model::Ref<Model::DashboardText>& preInfo);
};

} // namespace Tavro::UI
