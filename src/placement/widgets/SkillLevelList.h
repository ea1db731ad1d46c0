#pragma once

#include "ui/View.h"

#include <utility>
#include <vector>

namespace Tavro::UI {

/// Skills and their levels, in the order in which they are shown.
using SkillsAndLevels = std::vector<std::pair<std::string, std::string>>;

/// The card with the level reached in each skill.
class SkillLevelList : public View {
public:
    /// For the caller to play: the levels come one after the other. The skills are seen at once.
    Sequence AddItemsAndAnimate(const SkillsAndLevels& typeToLevelList);

private:
    void Look(Build b) override;
};

} // namespace Tavro::UI
