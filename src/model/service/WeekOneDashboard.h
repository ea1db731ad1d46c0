#pragma once

#include "model/content/Shared.h"
#include "model/service/Dashboard.h"
#include "model/service/Levels.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/StartingLevelDashboard.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/WeekOneDashboard.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
