#pragma once

#include "core/localisation/LocalizationContext.h"
#include "dashboard/personalised/PersonalizedLessons.h"
#include "model/service/WeekOneDashboard.h"
#include "ui/View.h"

namespace Tavro::UI {

class DayHeading;
class SkillBasedLessonButton;

/// The lessons of a day in the first week, as rows under its title.
class SkillBasedWeekOneDashboardItemGroupComponent : public View {
public:
    struct Data {
        Model::Ref<Model::WeekOneDashboardItemGroup> itemGroup;
        int currentStep = 0;
        StartPersonalizedLesson onStartExercise;
    };
    void SetData(Data next);
    /// The lesson of this step; null when it isn't in the group.
    SkillBasedLessonButton* Lesson(int step) const;

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Handle<DayHeading> title;
    Handle<Node> buttonParent;
};

} // namespace Tavro::UI
