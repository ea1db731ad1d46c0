#pragma once

#include "lesson/screens/SkillBasedLessonIcon.h"

namespace Tavro::UI {

class IconBadgeCompleteTick;

/// Says that a lesson is completed: a large tick, which then makes room for the icon of the lesson's skill
/// area. 375 × 220, on Night.
class SkillBasedCompleted : public View {
public:
    void SetData(Model::SkillArea skillArea);
    /// `dimmed` is what stands around; it lights up at the end.
    void AnimateLinesCompleted(const std::vector<Handle<Engine::Group>>& dimmed);

private:
    void Look(Build b) override;

    Handle<Node> lines[2]; ///< at both sides of the tick
    Handle<Node> tickMark; ///< the badge with a rim
    Handle<IconBadgeCompleteTick> badge;
    Handle<SkillBasedLessonIcon> skillBasedLessonIcon;
    TweenSlot story;
};

} // namespace Tavro::UI
