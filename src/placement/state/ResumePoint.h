#pragma once

#include "model/service/StartingLevelDashboard.h"
#include "model/service/StartingLevelState.h"

namespace Tavro {

/// Where learners go on who come back to the starting-level test after the app was closed.
struct ResumePoint {
    enum class Where {
        Dashboard,   ///< with the part that comes next; an interrupted lesson begins anew
        NextSection, ///< on the dashboard; the last one lacked no more than its last pages
        Flow,        ///< on the page that they saw last
        LastFlow     ///< the same, and the test ends with it
    };
    Where where = Where::Dashboard;
    int page = -1; ///< of a flow

    bool operator==(const ResumePoint&) const = default;
};

/// From what was saved. With version 4 the test got sections.
ResumePoint FindResumePoint(const Model::SLTDashboardResponse& test, const Model::StartingLevelState& state,
                            bool hasSections);

} // namespace Tavro
