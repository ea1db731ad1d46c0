#include "placement/widgets/SkillLevelList.h"

#include "engine/draw/Shape.h"
#include "engine/layout/LinearGroup.h"
#include "placement/widgets/SkillLevelListItem.h"

namespace Tavro::UI {

void SkillLevelList::Look(Build) {
    node.Add<Shape>(Plate::card);
    node.Add<VerticalGroup>(LinearStyle{.padding = {20, 8, 20, 8}});
}

Sequence SkillLevelList::AddItemsAndAnimate(const SkillsAndLevels& typeToLevelList) {
    Sequence rows;
    for (auto& [type, level] : typeToLevelList) {
        auto& item = Build(node).Add<SkillLevelListItem>(node.ChildCount() == 0);
        item.SetData(type, level);
        rows.Append(item.AnimateToVisible());
    }
    return rows;
}

} // namespace Tavro::UI
