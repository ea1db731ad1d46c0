#include "dashboard/shared/ScrollViewBase.h"

#include "ui/UIExtensions.h"

namespace Tavro::UI {

static constexpr float secondsWithoutScrolling = 0.15f;

void ScrollViewBase::ScrollToCenterCo(Handle<Node> target, float duration) {
    if (duration <= 0) return;
    auto centre = [this, target] {
        if (!target) return;
        scrollRect->Content()->RebuildLayout(); // else the target's place is a frame old
        ScrollBelowTop(*scrollRect, *target, 0.5f);
    };
    centring = Play(Sequence().Interval(duration).OnUpdate(centre).OnComplete(centre));
}

Routine ScrollViewBase::StopScrolling() {
    scrollRect->SetEnabled(true); // a call before this one may have ended half way
    co_await Seconds(animationParams->dashboardExpandCollapseDuration);
    scrollRect->Stop();
    scrollRect->SetEnabled(false);
    co_await Seconds(secondsWithoutScrolling);
    scrollRect->SetEnabled(true);
}

} // namespace Tavro::UI
