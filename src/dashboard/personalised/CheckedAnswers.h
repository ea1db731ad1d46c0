#pragma once

#include "model/service/PersonalizedDashboard.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/WeekOneDashboard.h"

namespace Tavro::UI {

// What pages are built from: a copy in which every part is there, lists have no holes, progress has a
// denominator of 1 at least, and no last day or week comes before its first. Whatever had to be mended is
// told as a warning.
Model::Ref<Model::PersonalizedDashboardResponse>
Checked(const Model::Ref<Model::PersonalizedDashboardResponse>& answer);
Model::Ref<Model::PersonalizedDashboardV3Response>
Checked(const Model::Ref<Model::PersonalizedDashboardV3Response>& answer);
Model::Ref<Model::WeekOneDashboardResponse>
Checked(const Model::Ref<Model::WeekOneDashboardResponse>& answer);

} // namespace Tavro::UI
