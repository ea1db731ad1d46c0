#pragma once

#include "model/content/Shared.h"
#include "model/service/Levels.h"
#include "model/service/StartingLevelDashboard.h"

namespace Tavro::Model {

// By name: the two count their levels in different orders. Nothing, or an unknown level, gives nothing.
inline Opt<GoalLevel> ToGoalLevel(Opt<UserLevel> level) {
    return FromName<GoalLevel>(Name(level));
}
inline Opt<UserLevel> ToUserLevel(Opt<GoalLevel> level) {
    return FromName<UserLevel>(Name(level));
}

// By number: both name the same kinds of screen.
inline Opt<InfoFlowItemType> ToInfoFlowItemType(Opt<StartingLevelScreenType> type) {
    return type ? Opt(static_cast<InfoFlowItemType>(*type)) : Opt<InfoFlowItemType>();
}

} // namespace Tavro::Model
