#pragma once

#include "core/localisation/LocalizationContext.h"
#include "model/service/WeekOneDashboard.h"
#include "ui/View.h"

namespace Tavro::UI {

class CompletionPanel;
class ProgressDotContainerLocked;
class ProgressDotContainerWeekOne;

/// The card of the first week: its days on a line that ends at a lock. Once the week is done, only a title
/// and a tick are left of it.
class PracticeWeekOne : public View {
public:
    struct Data {
        Model::Ref<Model::WeekOneDashboardPostInfoPracticeWeek> info;
        bool usePrevious = false; ///< shows the day before the active one as current
        bool isV7Plus = false;    ///< a panel leads on to the next day
        std::function<void()> completedAction;
    };
    void SetData(Data next);
    bool IsCompleted() const { return current >= int(dayDots.size()); }

    // ---- From the previous day to how things are now. Without fitting days on the line that is shown at
    // once.
    Routine AnimateDayCompletion();
    Routine AnimateWeekCompletion(std::function<void()> activateButton);

private:
    void Look(Build b) override;
    void AddDays();
    void ShowWeekCompleted();
    void ShowPresentState();

    Tween AnimateTick(ProgressDotContainerWeekOne& day);
    Tween AnimateBarToNext();
    Tween AnimateBarAway();
    Tween AnimateTitleChange();
    float FoldedShare() const { return folded; }
    void SetFoldedShare(float share);

    Inject<LocalizationContext> localizationContext;
    Handle<Node> week; ///< all above the panel
    Handle<Engine::Group> openTexts;
    Handle<Label> title;
    Handle<Label> description;
    Handle<Label> titleComplete; ///< takes their place
    Handle<Engine::Group> titleCompleteFade;
    Handle<Node> line;                     ///< as wide as the week
    Handle<Engine::Group> practiceWeekBar; ///< the days on it, and what joins them
    Handle<Meter> practiceWeekProgress;
    Handle<ProgressDotContainerLocked> lockedContainer;
    Handle<CompletionPanel> completed;

    Data data;
    std::vector<Handle<ProgressDotContainerWeekOne>> dayDots;
    int current = 0;  ///< among `dayDots`; past the last one, the week is done
    float folded = 0; ///< between the whole card and what is left of it in the end
};

} // namespace Tavro::UI
