#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// A finger that shows the learner which way to swipe.
class SwipeIndicator : public View {
public:
    /// Between two places in its parent.
    Sequence ShowOnce(Vec2 anchoredStart, Vec2 anchoredEnd);
    Sequence ShowLooping(Vec2 anchoredStart, Vec2 anchoredEnd);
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
    float totalLenght = 0;
    float state = 0;
};

} // namespace Tavro::UI
