#include "dashboard/shared/LevelNames.h"

#include "core/localisation/LocalizationContext.h"

namespace Tavro::UI {

using namespace Model;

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
    switch (level) { // numbered in another order
    case GoalLevel::Beginner: return NameOfLevel(UserLevel::Beginner);
    case GoalLevel::Elementary: return NameOfLevel(UserLevel::Elementary);
    case GoalLevel::Basic: return NameOfLevel(UserLevel::Basic);
    case GoalLevel::Intermediate: return NameOfLevel(UserLevel::Intermediate);
    case GoalLevel::Upperintermediate: return NameOfLevel(UserLevel::Upperintermediate);
    case GoalLevel::Advanced: return NameOfLevel(UserLevel::Advanced);
    }
    return "";
}

} // namespace Tavro::UI
