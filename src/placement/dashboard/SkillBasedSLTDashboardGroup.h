#pragma once

#include "dashboard/shared/SkillBasedLessonButton.h"
#include "placement/dashboard/StartingLevelPage.h"

namespace Tavro::UI {

/// The parts of a day as rows, joined by a line.
class SkillBasedSLTDashboardGroup : public View {
public:
    void SetData(const StartingLevelPage::Day& day,
                 const std::function<void(const Model::StartingLevelDashboardItem&)>& onClick);

private:
    void Look(Build b) override;
};

} // namespace Tavro::UI
