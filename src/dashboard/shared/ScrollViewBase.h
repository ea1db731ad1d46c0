#pragma once

#include "engine/inject/Inject.h"
#include "engine/layout/ScrollArea.h"
#include "ui/View.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro::UI {

class SkillBasedLessonButton;

/// The part of a dashboard that scrolls up and down. A subclass fills it.
class ScrollViewBase : public View {
public:
    /// What scrolls, for things that scroll with it.
    Node& Page() const { return *scrollRect->Content(); }
    /// 1 is the top, 0 the bottom.
    float ScrollPos() const { return scrollRect->Vertical(); }
    void SetScrollPos(float position) { scrollRect->SetVertical(position); }

    /// Until the target is in the window's middle, as far as the page allows. At once without a duration.
    void ScrollToMiddle(const Node& target, float seconds = -1);

    /// Ticks off the lesson just done and moves on to the next one, or to whatever follows the last.
    Sequence HandOver(SkillBasedLessonButton& done, Node& next);
    /// Its first half.
    Sequence TickOff(SkillBasedLessonButton& done);
    /// Its second half.
    Sequence LeadTo(Node& next);

protected:
    /// The ground with the page that scrolls. Gives back the column for its content.
    Node& LookOfPage(Build b, float roomAtTheEnd);
    /// There the page fades for as long as it goes on below. Comes last in the look.
    void FadeLowerEdge(Build b);
    /// Keeps it in the window's middle for as long as things around it move; without a duration it stays
    /// where it is.
    void ScrollToCenterCo(Handle<Node> target, float duration);
    /// Once a card has opened or closed, a fling from before doesn't carry the page on.
    Routine StopScrolling();

    Inject<AnimationParams> animationParams;
    Handle<ScrollArea> scrollRect;

private:
    void UpdateLowerEdge();

    Handle<Engine::Group> lowerEdge;
    TweenSlot centring;
};

} // namespace Tavro::UI
