#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// The two halves of the mark on a white curtain: they part to reveal a page, and close over it again.
class AnimatedLogo : public View {
public:
    /// Opens, then hides itself. `goalBackground`, a picture of the page below, settles meanwhile; it may be
    /// missing. Does nothing while the logo isn't shown.
    void SetAndAnimate(Handle<Node> goalBackground, float duration, float delay);
    /// Closes.
    void Inverse(std::function<void()> callback);
    void Hide() { node.SetActive(false); }

private:
    void Look(Build b) override;
    Sequence MoveHalves(bool apart, float seconds);
    void PlaceHalves(bool apart);

    Handle<Picture> left;
    Handle<Picture> right;
    Handle<Shape> overlay;
    TweenSlot movement;
};

} // namespace Tavro::UI
