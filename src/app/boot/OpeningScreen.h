#pragma once

#include "engine/motion/Tween.h"
#include "ui/View.h"

namespace Tavro::UI {

/// The first thing a learner sees: the two halves of the mark find each other.
class OpeningScreen : public View {
public:
    void PlayMeeting();

private:
    void Look(Build b) override;
    void OnFirstFrame() override { PlayMeeting(); }

    Handle<Node> left;
    Handle<Node> right;
    Handle<Engine::Picture> wordmark;
    TweenSlot meeting;
};

} // namespace Tavro::UI
