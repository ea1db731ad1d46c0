#include "placement/widgets/SkillLevelListItem.h"

#include "engine/draw/Group.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Shape.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

static constexpr float width = 295;
static constexpr float seconds = 0.25f;
static constexpr Vec2 levelFrom{30, 0};
static constexpr Vec2 tickFrom{-20, 0};

void SkillLevelListItem::Look(Build b) {
    node.Add<HorizontalGroup>(
        LinearStyle{.padding = {0, 12, 0, 12}, .spacing = 12, .align = Align::MiddleLeft});
    if (!first)
        b.Pin({0.5f, 1}, {width, 1})
            .Fill({.fill = Colours::track})
            .node.Add<LayoutElement>()
            .SetIgnored(true);
    typeText = b.Text(Type::body);
    skillLevelText = b.Text(Type::bodyBold.In(Colours::blue).Right());
    skillLevelText->node.Add<LayoutElement>().SetFlexible({1, -1});
    checkmark = b.Sized(24, 24).Icon(Icons::rightDisc, Colours::green, 22);
}

void SkillLevelListItem::SetData(const std::string& type, const std::string& level) {
    typeText->SetText(type);
    skillLevelText->SetText(level);
}

Sequence SkillLevelListItem::AnimateToVisible() {
    Sequence arrival;
    auto arrive = [&](Node& part, Vec2 from) {
        auto& group = part.GetOrAdd<Engine::Group>();
        group.SetAlpha(0);
        arrival.Insert(0, DOArrive(part, from, seconds));
        arrival.Insert(0, DOFade(group, 1, seconds));
    };
    arrive(skillLevelText->node, levelFrom);
    arrive(checkmark->node, tickFrom);
    return arrival;
}

} // namespace Tavro::UI
