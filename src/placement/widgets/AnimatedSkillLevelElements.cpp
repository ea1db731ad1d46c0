#include "placement/widgets/AnimatedSkillLevelElements.h"

#include "engine/draw/Group.h"
#include "engine/layout/LayoutElement.h"
#include "engine/layout/LinearGroup.h"
#include "engine/layout/ScrollArea.h"
#include "engine/text/Label.h"
#include "placement/widgets/OverallLevelDisplay.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {

static constexpr float cardToLevel = 18;
static constexpr float levelToText = 6;
static constexpr float textSeconds = 1;
static constexpr Vec2 textFrom{0, -20};
static constexpr float scrollSeconds = 0.6f;

void AnimatedSkillLevelElements::Look(Build) {
    node.rect.SetWidth(Space::cardWidth);
    node.Add<VerticalGroup>(LinearStyle{.align = Align::UpperCentre});
    node.Add<LayoutElement>().SetMinWidth(Space::cardWidth).SetFlexible({0, -1});
}

void AnimatedSkillLevelElements::SetData(const SkillsAndLevels& levelList, const std::string& overallLevel,
                                         const std::string& levelsDescription) {
    fullSequence = Tween();
    node.DestroyChildren();
    Sequence whole = PerformWholeSkillLevelAnimationSequence(levelList, overallLevel);
    whole.Append(AnimateDescriptionText(levelsDescription));
    node.RebuildLayout(); // what arrives knows its place
    fullSequence = Play(whole);
}

Sequence
AnimatedSkillLevelElements::PerformWholeSkillLevelAnimationSequence(const SkillsAndLevels& levelList,
                                                                    const std::string& overallLevel) {
    Build b(node);
    Sequence levels;
    if (!levelList.empty()) {
        levels.Append(b.Add<SkillLevelList>().AddItemsAndAnimate(levelList));
        b.Sized(Space::cardWidth, cardToLevel).Box();
    }
    levels.Call([this] { BringIntoView(); });
    levels.Append(b.Add<OverallLevelDisplay>().DisplayAnimated(overallLevel));
    b.Sized(Space::cardWidth, levelToText).Box();
    return levels;
}

Sequence AnimatedSkillLevelElements::AnimateDescriptionText(const std::string& levelsDescription) {
    Build place = Build(node).Column({.width = Space::textWidth});
    place.Text(Type::body.In(Colours::slate).Centred(), levelsDescription);
    auto& group = place.Target().Add<Engine::Group>(0.f);
    Sequence text;
    text.Insert(0, DOArrive(place, textFrom, textSeconds).Ease(Easing::OutCubic));
    text.Insert(0, DOFade(group, 1, textSeconds).Ease(Easing::OutCubic));
    return text;
}

void AnimatedSkillLevelElements::BringIntoView() {
    if (auto* page = node.GetInParents<ScrollArea>())
        ScrollToBottomIfOutsideBounds(*page, node, scrollSeconds);
}

} // namespace Tavro::UI
