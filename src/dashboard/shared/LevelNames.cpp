/*
 * Maps levels to their English names and to the names of their badge drawings. Goal levels are
 * converted to user levels first, so both kinds share the same two switches.
 */
#include "dashboard/shared/LevelNames.h"

#include "core/localisation/LocalizationContext.h"
#include "model/service/LevelConversion.h"

namespace Tavro::UI {

using namespace Model;

const char* NameOfLevel(UserLevel level) {
    // There is no default case, so a compiler that warns about unhandled enumerators points here
    // when a level is added.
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
    // A goal level that has no user level falls back to the `UserLevel` with the value 0 and gets
    // that one's name.
    return NameOfLevel(ToUserLevel(level).Or({}));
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
    // Reached only with a value that is none of the six, such as a number cast to `UserLevel`.
    return badgeWithoutLevel;
}

const char* BadgeOfLevel(GoalLevel level) {
    return BadgeOfLevel(ToUserLevel(level).Or({}));
}

} // namespace Tavro::UI
