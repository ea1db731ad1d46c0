#pragma once

#include "dashboard/shared/ScrollViewBase.h"
#include "model/service/StartingLevelDashboard.h"
#include "model/service/StartingLevelState.h"

namespace Tavro {
class LocalizationContext;
class TavroAnalytics;
class TutorialTracker;
} // namespace Tavro

namespace Tavro::UI {

class ButtonText;
class FlowTutorialController;
class StartingLevelViewDashboard;

/// The page of the starting-level test: its parts, day by day. It comes up at the part that the learner does
/// next, and points at it. After a lesson it first shows the one just done, and hands over to the next.
class ScrollViewStartingLevel : public ScrollViewBase {
public:
    struct Data {
        Model::Ref<Model::StartingLevelDashboard> dashboard;
        Model::Ref<Model::StartingLevelState> state;
        int version = 1;     ///< of the test
        int selectedId = -1; ///< the item that the learner started last
        std::function<void(const Model::StartingLevelDashboardItem&)> onStartExercise;
        std::function<void()> onStartPostFlow;
    };
    /// Again after every change.
    void CreateItems(Data next);
    /// The page has slid in: the hand-over may play.
    void OnReady();

    /// Null where the page has none.
    Handle<Node> GoalImage() const;
    /// Null before there are items.
    Handle<ButtonText> ContinueButton() const;

private:
    void Look(Build b) override;
    void OnCreated() override;
    void CreateContent();
    void ScrollTo(Node& target);

    /// Once for each part. Only its looks wait for it: the next part can be tapped all the while.
    bool IsHandOverDue() const;
    void PrepareHandOver();
    void HandOver();

    Handle<Node> goalsContainer;
    Handle<StartingLevelViewDashboard> view;

    Inject<FlowTutorialController> tutorialController;
    Inject<LocalizationContext> localizationContext;
    Inject<TutorialTracker> tutorialTracker;
    Inject<TavroAnalytics> tavroAnalytics;

    Data data;
    bool ready = false;
    int handedOver = -1; ///< the last part that was
    TweenSlot handingOver;
};

} // namespace Tavro::UI
