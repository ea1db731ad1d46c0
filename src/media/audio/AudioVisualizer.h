#pragma once

#include "ui/View.h"

namespace Tavro::UI {

class SessionItemAudioController;

/// A row of bars that move with the sound of the lesson.
class AudioVisualizer : public View {
public:
    struct Bars {
        int amount = 30;
        float width = 2;
        float gap = 2;
        float minHeight = 2;
        float maxHeight = 40;
        Colour colour = Colours::blue;
    };
    explicit AudioVisualizer(Bars bars);

    /// Follows what the controller plays.
    void SetData(SessionItemAudioController& controller);
    void SetLineAmount(int amount);
    void SetColor(Colour colour);
    Colour Color() const;
    void TweenColor(Colour colour, float seconds);
    /// Brings the bars to rest and follows nothing any more.
    void Reset();
};

} // namespace Tavro::UI
