#include "lesson/screens/SkillBasedCompleted.h"

#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/text/Label.h"
#include "ui/UIExtensions.h"
#include "ui/controls/IconBadges.h"

namespace Tavro::UI {
namespace {

constexpr float lineLength = 72;
constexpr float lineSeconds = 0.4f;

constexpr Vec2 tickStart{187.5f, 21};
constexpr Vec2 tickEnd{232, 55}; ///< on the icon's rim
constexpr float tickScale = 0.6f;
constexpr float rimSize = 100;  ///< keeps the tick apart from the icon
constexpr float tickLeaves = 1; ///< when it has been drawn
constexpr float tickSeconds = 0.5f;

constexpr float othersLightUp = 1.4f;
constexpr float lightSeconds = 0.6f;

} // namespace

void SkillBasedCompleted::Look(Build b) {
    node.rect.SetSize({375, 220});
    for (int side : {0, 1}) {
        Node& line = b.Fill(Plate::Round(Colours::white.WithAlpha(0.3f))).node;
        line.rect.SetAnchors({0, 0.5f});
        line.rect.SetPivot({side ? 0.f : 1.f, 0.5f}); // it shrinks towards the tick
        line.rect.SetPosition({tickStart.x + (side ? 60.f : -60.f), tickStart.y});
        lines[side] = line;
    }
    skillBasedLessonIcon = b.Add<SkillBasedLessonIcon>(SkillBasedLessonIcon::Size::Large);
    Build tick = b.Box();
    tickMark = tick;
    tick.Disc(Colours::night);
    badge = tick.Add<IconBadgeCompleteTick>();
    for (Node* part : {&skillBasedLessonIcon->node, tickMark.Get()}) {
        part->rect.SetAnchors({0, 0.5f});
        part->rect.SetPosition(tickStart);
    }
    tickMark->rect.SetSize({rimSize, rimSize});
    b.At(32, 170, 311, 30).Translated(Type::h1.In(Colours::white).Centred(), Tr("Lesson completed"));
}

void SkillBasedCompleted::SetData(Model::SkillArea skillArea) {
    skillBasedLessonIcon->SetData(skillArea);
    skillBasedLessonIcon->node.rect.SetScale(0);
    tickMark->rect.SetPosition(tickStart);
    tickMark->rect.SetScale(1);
    for (auto& line : lines)
        line->rect.SetSize({lineLength, 3});
}

void SkillBasedCompleted::AnimateLinesCompleted(const std::vector<Handle<Engine::Group>>& dimmed) {
    badge->DOAnimation(0);
    Sequence sequence;
    for (auto& line : lines)
        sequence.Insert(0, DOWidth(*line, 0, lineSeconds));

    Node& tick = *tickMark;
    sequence.Insert(tickLeaves, DOScale(tick, tickScale, tickSeconds));
    sequence.Insert(tickLeaves, DOMoveX(tick, tickEnd.x, tickSeconds));
    sequence.Insert(tickLeaves, DOMoveY(tick, tickEnd.y, tickSeconds).Ease(Easing::InOutSine));
    sequence.Insert(tickLeaves, DOScale(skillBasedLessonIcon->node, 1, tickSeconds));

    for (auto& group : dimmed)
        sequence.Insert(othersLightUp, DOFade(*group, 1, lightSeconds));
    story = Play(sequence);
}

} // namespace Tavro::UI
