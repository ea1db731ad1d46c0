#pragma once

#include "model/content/Shared.h"
#include "model/service/Levels.h"
#include "model/service/PersonalizedDashboard.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/PersonalizedDashboardV3.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
