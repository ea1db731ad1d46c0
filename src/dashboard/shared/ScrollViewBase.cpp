#include "dashboard/shared/ScrollViewBase.h"

#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float secondsWithoutScrolling = 0.15f;

void ScrollViewBase::ScrollToCenter(ScrollArea& scrollRect, const Node& target) {
    const Rectangle& window = scrollRect.Viewport().rect;
    float distance = window.Box().Centre().y - target.rect.BoundsIn(window).Centre().y;
    float share = NormalizeScrollDistance(scrollRect, Axis::Vertical, distance);
    if (share != 0) scrollRect.SetVertical(std::clamp(scrollRect.Vertical() - share, 0.f, 1.f));
}

void ScrollViewBase::ScrollToCenterCo(Handle<Node> target, float duration) {
    if (duration <= 0) return;
    auto centre = [this, target] {
        if (!target) return;
        scrollRect->Content()->RebuildLayout(); // else the target's place is a frame old
        ScrollToCenter(*scrollRect, *target);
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
