#pragma once

#include "engine/inject/Inject.h"
#include "engine/scene/Factory.h"
#include "model/service/Dashboard.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Engine {
class ScrollArea;
}

namespace Tavro {
class DashboardState;
}

namespace Tavro::UI {

class GoalSelectorIndicator;
class GoalSelectorItem;
class GoalSelectorTabButton;
class ImageUrlResolver;

/// All goals side by side, with a tab for each level above and dots below. A tap on a goal's card asks for
/// that goal.
class GoalSelectorDashboard : public View {
public:
    struct Data {
        Model::List<Model::Ref<Model::Goal>> goals;
        std::function<void(int goalId)> onChangeGoal;
    };
    /// Once.
    void SetData(Data next);

    /// Without a duration it takes the usual time. Takes the place of a slide that is under way.
    void MoveToFocus(int goalId, float duration = 0);
    void StopSlide() { slide = Tween(); }
    /// Highlights the tab and brings its first goal.
    void ChangeCurrentTab(int index);

private:
    void Look(Build b) override;
    void CreateTabs();
    void CreateContent();
    void UpdateTab(int index);
    void ShowTab(const Node& tab);
    void OnReleased();
    void OnImageClicked(int goalId);
    int IndexOf(int goalId) const;

    Handle<ScrollArea> tabsArea;
    Handle<Node> tabsContent;
    Handle<ScrollArea> scrollRect;
    Handle<Node> panelContent;
    Handle<GoalSelectorIndicator> indicator;

    Inject<AnimationParams> animationParams;
    Inject<DashboardState> dashboardState;
    Inject<ImageUrlResolver> imageUrlResolver;
    Inject<Factory<GoalSelectorTabButton>> tabButtonFactory;
    Inject<Factory<GoalSelectorItem>> goalItemFactory;

    Data data;
    std::vector<Model::GoalLevel> goalGroups; ///< the levels, in the order of the goals
    std::vector<Handle<GoalSelectorTabButton>> tabButtons;
    std::vector<Handle<GoalSelectorItem>> goalSelectorItems;
    TweenSlot slide;
    TweenSlot tabsSlide;
};

/// Where a strip of cards comes to rest that was let go: which card, when it begins to slide there, and for
/// how long. A duration of 0 is the usual one.
struct Snap {
    int index;
    float delay;
    float duration;
};
/// `position` of the strip is 0 for the first card and falls towards the last; `speed` is its change in a
/// second, `rate` the share of the speed that is left after one.
Snap SnapTarget(float position, float speed, float rate, float pitch, int count);

} // namespace Tavro::UI
