#include "dashboard/shared/LevelNames.h"

#include "core/localisation/LocalizationContext.h"

namespace Tavro::UI {

using namespace Model;

/// The same level, numbered in another order.
static UserLevel AsUserLevel(GoalLevel level) {
    switch (level) {
    case GoalLevel::Beginner: return UserLevel::Beginner;
    case GoalLevel::Elementary: return UserLevel::Elementary;
    case GoalLevel::Basic: return UserLevel::Basic;
    case GoalLevel::Intermediate: return UserLevel::Intermediate;
    case GoalLevel::Upperintermediate: return UserLevel::Upperintermediate;
    case GoalLevel::Advanced: return UserLevel::Advanced;
    }
    return {};
}

const char* NameOfLevel(UserLevel level) {
    switch (level) {
    case UserLevel::Beginner: return Tr("Beginner");
    case UserLevel::Elementary: return Tr("Elementary");
    case UserLevel::Basic: return Tr("Basic");
    case UserLevel::Intermediate: return Tr("Intermediate");
    case UserLevel::Upperintermediate: return Tr("Upperintermediate");
    case UserLevel::Advanced: return Tr("Advanced");
    }
    return "";
}

const char* NameOfLevel(GoalLevel level) {
    return NameOfLevel(AsUserLevel(level));
}

const char* BadgeOfLevel(UserLevel level) {
    switch (level) {
    case UserLevel::Beginner: return "level-1-beginner";
    case UserLevel::Elementary: return "level-2-elementary";
    case UserLevel::Basic: return "level-3-basic";
    case UserLevel::Intermediate: return "level-4-intermediate";
    case UserLevel::Upperintermediate: return "level-5-upper-intermediate";
    case UserLevel::Advanced: return "level-6-advanced";
    }
    return badgeWithoutLevel;
}

const char* BadgeOfLevel(GoalLevel level) {
    return BadgeOfLevel(AsUserLevel(level));
}

} // namespace Tavro::UI
