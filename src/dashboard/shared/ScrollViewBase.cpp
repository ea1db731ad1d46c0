/*
 * Gives a dashboard its scrolling page, a fade at the lower edge, and the movements that lead from
 * a finished lesson to the next. `LookOfPage` has to come first, since it finds the scroll area
 * that the other methods use. `HandOver` joins two stories: the old lesson is ticked off and
 * closes, then the page scrolls to the next one, which becomes active.
 */
#include "dashboard/shared/ScrollViewBase.h"

#include "dashboard/shared/SkillBasedLessonButton.h"
#include "engine/draw/Group.h"
#include "engine/draw/Shape.h"
#include "engine/scene/Stage.h"
#include "ui/UIExtensions.h"

#include <algorithm>

namespace Tavro::UI {

static constexpr float secondsWithoutScrolling = 0.15f;
static constexpr float secondsToNext = 0.4f;
static constexpr float middle = 0.5f;
static constexpr float fadeHeight = 60;

Node& ScrollViewBase::LookOfPage(Build b, float roomAtTheEnd) {
    b.Plate(Plate::airPage);
    Build page = b.Scroll({.padding = {0, 0, 0, roomAtTheEnd}});
    // `Scroll` hands back the content, and the area is found above it.
    scrollRect = page.Target().GetInParents<ScrollArea>();
    return page.Named("Parts").Column();
}

void ScrollViewBase::FadeLowerEdge(Build b) {
    auto& fade = b.Pin({0.5f, 0}, {Stage::canvasWidth, fadeHeight})
                     .Fill({.gradient = Gradient{Colours::air.WithAlpha(0), Colours::air}});
    fade.solid = false;
    lowerEdge = fade.node.Add<Engine::Group>();
    scrollRect->moved.Subscribe(life, [this](Vec2) { UpdateLowerEdge(); });
}

void ScrollViewBase::UpdateLowerEdge() {
    float share = NormalizeScrollDistance(*scrollRect, Axis::Vertical, fadeHeight);
    // The fade grows with the distance: at a share of 0.2, a position of 0.1 gives an alpha of
    // 0.5, and from 0.2 on it is 1. A share of 0 would be a division by zero and hides the fade
    // instead.
    lowerEdge->SetAlpha(share > 0 ? std::clamp(ScrollPos() / share, 0.f, 1.f) : 0);
}

void ScrollViewBase::ScrollToMiddle(const Node& target, float seconds) {
    ScrollBelowTop(*scrollRect, target, middle, seconds);
}

void ScrollViewBase::ScrollToCenterCo(Handle<Node> target, float duration) {
    if (duration <= 0) return;
    auto centre = [this, target] {
        if (!target) return;
        Page().RebuildLayout(); // else the target's place is a frame old
        ScrollToMiddle(*target);
    };
    // Centres again at each update, because the target's place may shift while the layout changes,
    // and once more at the end for the final place. The target may be destroyed meanwhile, so
    // `centre` checks it each time.
    centring = Play(Sequence().Interval(duration).OnUpdate(centre).OnComplete(centre));
}

Routine ScrollViewBase::StopScrolling() {
    scrollRect->SetEnabled(true); // a call before this one may have ended half way
    co_await Seconds(animationParams->dashboardExpandCollapseDuration);
    scrollRect->Stop();
    // Switched off for 0.15 seconds after the stop, so the area can't be set moving again right
    // away.
    scrollRect->SetEnabled(false);
    co_await Seconds(secondsWithoutScrolling);
    scrollRect->SetEnabled(true);
}

Sequence ScrollViewBase::HandOver(SkillBasedLessonButton& done, Node& next) {
    return TickOff(done).Append(LeadTo(next));
}

Sequence ScrollViewBase::TickOff(SkillBasedLessonButton& done) {
    Sequence story;
    story.Append(done.AnimateOldActiveItem());
    story.Append(done.AnimateClose());
    return story;
}

Sequence ScrollViewBase::LeadTo(Node& next) {
    Sequence story;
    story.Call([this, next = Handle<Node>(next)] {
        // Decided when the story gets here, not when it is built: by then the node may be gone, or
        // the learner may be dragging, and then the page is left to them.
        if (next && !scrollRect->Dragging()) ScrollToMiddle(*next, secondsToNext);
    });
    // `Call` takes no time of its own, so this leaves room for the scrolling. It passes even if
    // nothing scrolls.
    story.Interval(secondsToNext);
    // Looked up while the story is built. A node without such a button is only scrolled to.
    if (auto* lesson = next.Get<SkillBasedLessonButton>()) story.Append(lesson->AnimateNewActiveItem());
    return story;
}

} // namespace Tavro::UI
