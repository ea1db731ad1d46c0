#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// A finger that shows the learner which way to swipe. It is there from the first `Show...` on.
class SwipeIndicator : public View {
public:
    /// Between two places in its parent.
    Sequence ShowOnce(Vec2 anchoredStart, Vec2 anchoredEnd);
    Sequence ShowLooping(Vec2 anchoredStart, Vec2 anchoredEnd);
    /// The learner knows. Wherever they are in it, it leaves once.
    void FadeOut();
    void Hide();
    /// How far the finger is on its way, 0 to 1.
    void SetNormalizedState(float state);
    float NormalizedState() const { return state; }

private:
    void Look(Build b) override;
    Sequence Swipe(Vec2 start, Vec2 end);
    void Begin();

    Handle<Engine::Group> canvasGroup;
    Handle<Node> trail;
    Handle<Engine::Group> circle;
    TweenSlot movement;
    TweenSlot leaving;
    float totalLenght = 0;
    float state = 0;
};

} // namespace Tavro::UI
