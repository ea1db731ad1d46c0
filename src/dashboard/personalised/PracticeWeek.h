#pragma once

#include "core/localisation/LocalizationContext.h"
#include "model/service/PersonalizedDashboardV3.h"
#include "ui/AudioEffectController.h"
#include "ui/View.h"

namespace Tavro::UI {

class CompletionPanel;
class PracticeWeekProgress;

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
    /// The panel that leads on, or the place where it opens.
    Node& WayOn() const;

private:
    void Look(Build b) override;
    /// Opens the panel when that is over.
    Routine ExpandAfter(Tween completion);

    Inject<LocalizationContext> localizationContext;
    Inject<AudioEffectController> audioEffectController;
    Handle<Label> title;
    Handle<Label> description;
    Handle<PracticeWeekProgress> progress;
    Handle<CompletionPanel> completed;
};

} // namespace Tavro::UI
