#pragma once

#include "dashboard/shared/LessonSplashPresenter.h"
#include "ui/screens/SlidingScreenContainer.h"
#include "ui/widgets/AnimatedLogo.h"
#include "ui/widgets/TopBarProgress.h"

namespace Tavro::UI {

/// Where the pages of a flow stand. It covers every scene and its top bar, so that it stays when scenes
/// change, and slides in and out as a whole.
class FlowLayer : public View {
public:
    /// With room for pages. What was there before goes at once if it is on its way out.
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

private:
    void Look(Build b) override;
    void OnCreated() override;
    void Leave(Tween way);

    Inject<AnimationParams> animationParams;
    Handle<Node> content;
    Handle<Engine::Group> group;
    TweenSlot slide;
    bool isLeaving = false;
};

} // namespace Tavro::UI
