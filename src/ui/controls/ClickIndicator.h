#pragma once

#include "engine/inject/Inject.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"
#include "ui/widgets/RoundsInSight.h"

namespace Tavro::UI {

/// A disc that pulses over a control to invite a tap, until it is hidden.
class ClickIndicatorBase : public View {
public:
    /// Comes up over the middle of `target`, beside it in the tree.
    void Show(Node& target);
    /// It can't be shown again.
    void Hide();

protected:
    explicit ClickIndicatorBase(float alphaHighest) : alphaHighest(alphaHighest) {}

private:
    void Look(Build b) override;
    Tween DOFadeAnimation();

    Inject<AnimationParams> animationParams;
    Handle<Engine::Group> all;
    Handle<Engine::Group> background;
    TweenSlot fadeIn;
    Handle<RoundsInSight> pulse;
    float alphaHighest;
};

class ClickIndicatorPrimary : public ClickIndicatorBase {
public:
    ClickIndicatorPrimary() : ClickIndicatorBase(0.7f) {}
};

/// Fainter.
class ClickIndicatorSecondary : public ClickIndicatorBase {
public:
    ClickIndicatorSecondary() : ClickIndicatorBase(0.3f) {}
};

} // namespace Tavro::UI
