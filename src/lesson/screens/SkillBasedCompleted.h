#pragma once

#include "lesson/screens/LessonSummary.h"
#include "model/content/Shared.h"

namespace Tavro::UI {

class SkillBasedLessonIcon;

/// The end of a lesson that trains one skill area: the tick makes room for the area's icon, and then all that
/// stands around lights up.
class SkillBasedCompleted : public LessonSummary {
public:
    void SetData(Model::SkillArea skillArea);
    void AnimateLinesCompleted();

private:
    void Look(Build b) override;

    Handle<SkillBasedLessonIcon> skillBasedLessonIcon;
    std::vector<Handle<Engine::Group>> around;
    TweenSlot story;
};

} // namespace Tavro::UI
