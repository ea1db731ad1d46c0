#include "model/content/Shared.h"
#include "model/content/SpeechResponse.h"
#include "model/service/Dashboard.h"
#include "model/service/PersonalizedDashboard.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "model/service/StartingLevelDashboard.h"
#include "model/service/StartingLevelState.h"
#include "model/service/WeekOneDashboard.h"

#include "model/record/Describe.h"
namespace Tavro::Model {
#include "model/service/Dashboard.records"
#include "model/service/PersonalizedDashboard.records"
#include "model/service/PersonalizedDashboardV3.records"
#include "model/service/StartingLevelDashboard.records"
#include "model/service/StartingLevelState.records"
#include "model/service/WeekOneDashboard.records"
} // namespace Tavro::Model
#include "model/record/Done.h"
