#pragma once

#include "dashboard/personalised/DashboardLayout.h"
#include "model/service/WeekOneDashboard.h"
#include "session/FeatureGates.h"

namespace Tavro {
class PersonalizedDashboardState;
}

namespace Tavro::UI {

class ProgramViewWeekOneDashboard;
class SkillBasedLessonButton;

/// The first week from version 4 on: its lessons, day by day, and the week itself.
class WeekOneLayout : public DashboardLayout {
public:
    using DashboardLayout::DashboardLayout;

private:
    void LookOfPage(Build page) override;
    void AddRows(Build page, const Model::Ref<Model::WeekOneDashboardItemGroup>& group);
    void AddCards(Build page, const Model::Ref<Model::WeekOneDashboardItemGroup>& group);
    bool IsShown(const Model::WeekOneDashboardItemGroup& group) const;
    void OnCreated() override;

    Routine Tell() override;
    Routine TellDayOrWeek();

    Inject<PersonalizedDashboardState> state;
    FeatureGates gates;
    int step = 0;
    Handle<SkillBasedLessonButton> done; ///< just now
    Handle<SkillBasedLessonButton> next;
    Handle<Node> current; ///< the learner's next step
    Handle<ProgramViewWeekOneDashboard> program;
};

} // namespace Tavro::UI
