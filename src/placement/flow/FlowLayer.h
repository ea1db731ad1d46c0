#pragma once

#include "dashboard/shared/LessonSplashPresenter.h"
#include "ui/screens/SlidingScreenContainer.h"
#include "ui/widgets/AnimatedLogo.h"
#include "ui/widgets/TopBarProgress.h"

namespace Tavro::UI {

/// Where the pages of a flow stand. It covers every scene and its top bar, so that it stays when scenes
/// change, and slides in and out as a whole. While it moves, nothing can be touched, neither here nor below.
class FlowLayer : public View {
public:
    /// With room for new pages. What was there before is gone at once.
    void Open();
    /// From beyond the right edge.
    void AnimateIn();
    /// To the left or right, and gone then.
    void AnimateOut(bool toLeft);
    void FadeOut();
    void Clear();

    Handle<TopBarProgress> topBar;
    Handle<SlidingScreenContainer> pages; ///< while it is open; the pages go with it
    Handle<AnimatedLogo> animatedLogo;
    /// Brings a lesson's splash over the last page.
    Handle<LessonSplashPresenter> splash;
    /// The learner can answer the present page. Ends when they do, or when the layer leaves.
    ScreenRun answering;

private:
    void Look(Build b) override;
    void OnCreated() override;
    void Leave(Tween way);
    Tween SlideTo(float x);

    Inject<AnimationParams> animationParams;
    Handle<Node> sheet; ///< all that moves
    Handle<Node> content;
    Handle<Engine::Group> group;
    Handle<Node> shield;
    TweenSlot movement;
    bool isLeaving = false;
};

} // namespace Tavro::UI
