#pragma once

#include "engine/inject/Inject.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro::UI {

/// One of several panels that an exercise shows one after the other. Forward, the old one leaves to the left
/// while the new one comes from the right; back is the other way round.
class ScreenSubViewBase : public View {
public:
    bool IsActive() const { return isActive; }
    void Activate();
    void Deactivate();
    /// At once; a slide under way ends.
    void SetPositionToMiddle();

    /// Both play at once; wait for what they return.
    virtual Tween MoveToView(bool fromLeft);
    virtual Tween MoveOutOfView(bool toLeft);

protected:
    /// Waits for its first `Activate` or `MoveToView`. Overrides call it after their look is made.
    void OnCreated() override;

    virtual void OnActivated() {}
    virtual void OnDeactivated() {}
    virtual void OnMovedInView() {}
    virtual void OnMovedOutFromView() { Deactivate(); }

    Inject<AnimationParams> animationParams;

private:
    Tween SlideTo(float x, void (ScreenSubViewBase::*then)());

    TweenSlot slide;
    bool isActive = false;
};

} // namespace Tavro::UI
