#pragma once

#include "model/service/PersonalizedDashboardV3.h"
#include "ui/View.h"

namespace Tavro::UI {

/// The current practice week: its days as dots on a line. It is filled with the state before a lesson; the
/// routines then tell what the lesson has completed.
class PracticeWeek : public View {
public:
    struct Data {
        Model::Ref<Model::PracticeWeek> practiceWeek;
        bool dayCompleted = false;
        bool weekCompleted = false;
        bool isProgramCompleted = false; ///< all is told already
        std::function<void()> completedAction;
    };
    void SetData(Data next);

    /// A day. The panel that leads on is open in the end.
    Routine ExpandCompleted();
    /// A week, with or without its level.
    Routine ExpandWeekCompleted();
    Routine ProgramCompleted();
};

} // namespace Tavro::UI
