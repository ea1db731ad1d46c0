#pragma once

#include "model/service/PersonalizedDashboardV3.h"
#include "ui/View.h"

namespace Tavro::UI {

/// The learner's programme: each level as a path of weeks to its badge.
class ProgramViewV3 : public View {
public:
    struct Data {
        Model::Ref<Model::UserProgramV3> userProgram;
        std::function<void()> onOpenPopover;
    };
    void SetData(Data next);

    /// The current week, seen with some of the path before it. Null without one.
    Handle<Node> GetScrollFocusPoint() const;
    /// The current week turns into a tick. Nothing to play without one.
    Tween PlayWeekCompletion();
    /// The badge of the current level fills.
    Tween PlayLevelCompletion();
};

} // namespace Tavro::UI
