#include "placement/widgets/SkillIconGroup.h"

#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "lesson/screens/SkillAreas.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr size_t most = 6;
static constexpr size_t inRow = 3;
static constexpr float gap = 10;
static constexpr float cellWidth = (Space::textWidth - gap * (inRow - 1)) / inRow;
static constexpr float skillDiscSize = 56;

void SkillIconGroup::Look(Build) {
    node.Add<VerticalGroup>(LinearStyle{.padding = {0, 12, 0, 0}, .spacing = 20});
}

void SkillIconGroup::SetData(const Data& titles) {
    node.DestroyChildren();
    for (size_t i = 0; i < std::min(titles.size(), most); ++i) {
        if (i % inRow == 0)
            Build(node).Row({.width = Space::textWidth, .gap = gap, .align = Align::UpperLeft});
        Build cell =
            Build(node.Child(i / inRow)).Column({.width = cellWidth, .gap = 8, .align = Align::UpperCentre});
        cell.Sized(skillDiscSize, skillDiscSize)
            .Plate(Plate::Round(Colours::sky))
            .Icon(SkillAreaIcon(Model::SkillArea(int(i) + 1)), Colours::blue, skillDiscSize / 2);
        cell.Text(Type::small.Centred(), localization->GetString(titles[i]));
    }
}

} // namespace Tavro::UI
