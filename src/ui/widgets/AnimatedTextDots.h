#pragma once

#include "ui/View.h"
#include "ui/widgets/RoundsInSight.h"

namespace Tavro::UI {

/// Lets the last three characters of its node's label, usually dots, hop one after the other.
class AnimatedTextDots : public View {
public:
    struct Style {
        bool autoplay = true;
        int fontWeight = 400;
        float dotMoveDuration = 0.3f;
        float colorChangeDuration = 0.2f;
        float dotMoveAmount = 4;
        float timeBetweenDotRise = 0.15f;
        float lowerDotAfter = 0;
        float timeBetween3Dots = 0.25f;
        Colour colorAtTop = Colours::ink;
        Colour colorAtBottom = Colours::ink.WithAlpha(50 / 255.f);
        bool inTurns = false; ///< each sinks while the next one rises
    };
    /// One red dot is up at any time; the others stand in the text's own colour.
    static Style InTurns(const Type& lettering);

    AnimatedTextDots() = default;
    explicit AnimatedTextDots(const Style& style) : style(style) {}

    void PlayAnimation();
    void StopAnimation();
    /// All characters stand and look as the label wants.
    void StopAndResetAnimation();
    void SetColors(Colour bottom, Colour top);
    Label& AnimatedText() const { return *label; }

private:
    void OnCreated() override;
    void OnFirstFrame() override;
    /// From the text and the colours of that moment.
    Sequence Round();
    /// The dots one after the other, then a pause.
    Sequence Hops(const std::vector<int>& characters);
    Sequence Turns(const std::vector<int>& characters);
    Tween Move(int character, float height);
    Tween Paint(int character, Colour colour);

    Style style;
    Handle<Label> label;
    Handle<RoundsInSight> rounds;
};

} // namespace Tavro::UI
