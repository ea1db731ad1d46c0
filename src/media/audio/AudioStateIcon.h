#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// A small loudspeaker that sends out waves while a line is spoken.
class AudioStateIcon : public View {
public:
    /// Keeps the subscription that switches the icon, until the line was heard or another is bound.
    void Bind(Subscription playback);
    void ToggleAudioStateAnimation(bool play);
    void ClearAnimationState();
    void Hide();

    Rectangle& Rect() const { return node.rect; }
    void SetAlpha(float alpha);
};

} // namespace Tavro::UI
