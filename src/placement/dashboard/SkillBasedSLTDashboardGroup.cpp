#include "placement/dashboard/SkillBasedSLTDashboardGroup.h"

#include "engine/layout/LinearGroup.h"

namespace Tavro::UI {

void SkillBasedSLTDashboardGroup::Look(Build) {
    node.Add<VerticalGroup>(LinearStyle{.spacing = SkillBasedLessonButton::gap});
}

void SkillBasedSLTDashboardGroup::SetData(
    const StartingLevelPage::Day& day,
    const std::function<void(const Model::StartingLevelDashboardItem&)>& onClick) {
    for (auto& part : day.parts)
        Build(node).Add<SkillBasedLessonButton>().SetData(
            {.title = part.item->name.OrEmpty(),
             .description = part.item->description.OrEmpty(),
             .icon = part.icon,
             .step = part.item->id,
             .completed = part.completed,
             .locked = part.locked,
             .activeLesson = part.Active(),
             .takesTime = true,
             .leadsOn = &part != &day.parts.back(),
             .cancelTooltip = true,
             .onClick = [=, item = part.item] { onClick(*item); }});
}

} // namespace Tavro::UI
