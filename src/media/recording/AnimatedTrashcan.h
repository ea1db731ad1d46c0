#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// Opens as a button comes nearer, takes it and goes.
class AnimatedTrashcan : public View {
public:
    /// 0 is closed.
    void AnimateOpeningNormalized(float normalizedValue);
    void AnimateClosing();
    /// The button as it lies in the can.
    void ToggleFakeButtonGraphics(bool active);
    void Reset();

private:
    void Look(Build b) override;

    Handle<Engine::Group> group;
    Handle<Node> fakeButtonGraphics;
    Handle<Node> lid;
    TweenSlot closing;
    bool animatingClosing = false;
};

} // namespace Tavro::UI
