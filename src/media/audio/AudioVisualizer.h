#pragma once

#include "ui/View.h"

#include <optional>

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
        std::optional<Colour> restColour; ///< of those that don't move; without one, the same
    };
    AudioVisualizer();
    explicit AudioVisualizer(const Bars& bars) : bars(bars) {}

    /// Follows what the controller plays.
    void SetData(SessionItemAudioController& controller);
    void SetLineAmount(int amount);
    void SetColor(Colour colour);
    Colour Color() const { return bars.colour; }
    void TweenColor(Colour colour, float seconds);
    /// Brings the bars to rest; they follow nothing any more.
    void Reset();

    /// How high a bar stands for the strength of its pitch.
    static float HeightOf(float strength, float minHeight, float maxHeight);

private:
    void Look(Build b) override;
    void OnEnabled() override;
    void Draw(Painter& painter) const override;

    void Follow(bool playing);
    Routine FollowSound();
    void MoveTo(std::vector<float> heights);

    Bars bars;
    std::vector<float> heights;
    Handle<SessionItemAudioController> audio;
    Subscription playback;
    RoutineSlot following;
    TweenSlot move;
    TweenSlot colouring;
};

} // namespace Tavro::UI
