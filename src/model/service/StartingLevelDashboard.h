#pragma once

#include "model/content/Shared.h"
#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/StartingLevelState.h"

#include "model/record/Declare.h"
namespace Tavro::Model {
#include "model/service/StartingLevelDashboard.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
