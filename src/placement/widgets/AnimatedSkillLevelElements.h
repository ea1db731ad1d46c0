#pragma once

#include "placement/widgets/SkillLevelList.h"

namespace Tavro::UI {

/// What the starting-level test found, told one after the other: each skill's level, the overall level, and
/// what it means. Where it stands in a page that scrolls, the page follows.
class AnimatedSkillLevelElements : public View {
public:
    /// Begins anew.
    void SetData(const SkillsAndLevels& levelList, const std::string& overallLevel,
                 const std::string& levelsDescription);

private:
    void Look(Build b) override;
    Sequence PerformWholeSkillLevelAnimationSequence(const SkillsAndLevels& levelList,
                                                     const std::string& overallLevel);
    Sequence AnimateDescriptionText(const std::string& levelsDescription);
    void BringIntoView();

    TweenSlot fullSequence;
};

} // namespace Tavro::UI
