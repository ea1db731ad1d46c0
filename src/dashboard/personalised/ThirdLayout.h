#pragma once

#include "dashboard/personalised/DashboardLayout.h"
#include "model/service/PersonalizedDashboardV3.h"

namespace Tavro {
class PersonalizedDashboardState;
}

namespace Tavro::UI {

class PopoverUserProgram;
class PracticeWeek;
class ProgramViewV3;

/// From version 3 on: the day's lessons, its week, and the programme with its levels.
class ThirdLayout : public DashboardLayout {
public:
    using DashboardLayout::DashboardLayout;

private:
    void LookOfPage(Build page) override;
    void OnCreated() override;
    void OnDestroyed() override;
    void ShowPopover();

    Routine Tell() override;
    Routine TellDay();
    Routine TellWeek();
    Routine TellLevel();
    Routine TellProgramme();
    void ScrollToProgramme();
    /// Back to the week's card, if its button was left out of sight.
    Routine ShowWayOn();

    Inject<PersonalizedDashboardState> state;
    Handle<PracticeWeek> practiceWeek;
    Handle<ProgramViewV3> program;
    Model::Ref<Model::UserProgramV3Detail> explanation;
    Handle<PopoverUserProgram> popover;
};

} // namespace Tavro::UI
