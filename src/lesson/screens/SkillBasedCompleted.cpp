/*
 * Extends the lesson summary with an area's icon and a timed sequence. Look adds the icon at scale
 * 0 and dims the name, the detail and the lists, and SetData picks the icon. AnimateLinesCompleted
 * then shrinks the tick towards the side, grows the icon and brings the dimmed groups to full
 * alpha.
 */
#include "lesson/screens/SkillBasedCompleted.h"

#include "engine/draw/Group.h"
#include "engine/text/Label.h"
#include "lesson/screens/Celebration.h"
#include "lesson/screens/SkillBasedLessonIcon.h"
#include "ui/UIExtensions.h"

namespace Tavro::UI {
namespace {

constexpr float dimmedTexts = 0.3f;
constexpr float dimmedPoints = 0.2f;

constexpr Vec2 tickMoves{44.5f, 34}; ///< to the icon's rim
constexpr float tickScale = 0.6f;
constexpr float tickLeaves = 1; ///< when it has been drawn
constexpr float tickSeconds = 0.5f;

constexpr float othersLightUp = 1.4f;
constexpr float lightSeconds = 0.6f;

} // namespace

void SkillBasedCompleted::Look(Build b) {
    // Goes first, as the celebration, name, detail and lists used below belong to the base.
    LessonSummary::Look(b);
    skillBasedLessonIcon =
        Build(celebration->node).Add<SkillBasedLessonIcon>(SkillBasedLessonIcon::Size::Large);
    skillBasedLessonIcon->node.rect.SetScale(0);
    // The tick has to lie over the icon, which was added after it.
    celebration->Tick().MoveToFront();
    around = {name->node.Add<Engine::Group>(dimmedTexts), detail->node.Add<Engine::Group>(dimmedTexts),
              Lists().Add<Engine::Group>(dimmedPoints)};
}

void SkillBasedCompleted::SetData(Model::SkillArea skillArea) {
    skillBasedLessonIcon->SetData(skillArea);
}

void SkillBasedCompleted::AnimateLinesCompleted() {
    Celebrate(0);
    Node& tick = celebration->Tick();
    Vec2 rim = tick.rect.Position() + tickMoves;
    Sequence sequence;
    sequence.Insert(tickLeaves, DOScale(tick, tickScale, tickSeconds));
    sequence.Insert(tickLeaves, DOMoveX(tick, rim.x, tickSeconds));
    sequence.Insert(tickLeaves, DOMoveY(tick, rim.y, tickSeconds).Ease(Easing::InOutSine));
    sequence.Insert(tickLeaves, DOScale(skillBasedLessonIcon->node, 1, tickSeconds));
    // Begins 0.1 seconds before the tick arrives at 1.5, and ends at 2.
    for (auto& group : around)
        sequence.Insert(othersLightUp, DOFade(*group, 1, lightSeconds));
    story = Play(sequence);
}

} // namespace Tavro::UI
