#pragma once

#include "model/content/Shared.h"
#include "model/service/Levels.h"

namespace Tavro::UI {

/// What a level is called on its own, such as "Elementary": English, translated where it is shown.
const char* NameOfLevel(Model::GoalLevel level);
const char* NameOfLevel(Model::UserLevel level);

/// The drawing that belongs to it: one more petal for each level.
const char* BadgeOfLevel(Model::UserLevel level);
const char* BadgeOfLevel(Model::GoalLevel level);
inline constexpr auto badgeWithoutLevel = "level-0-empty";

/// What it is called within a sentence, such as "elementary"; empty without a level.
template<class Level>
std::string LevelInSentence(const Model::Opt<Level>& level) {
    return level ? Wire(*level) : "";
}

} // namespace Tavro::UI
