#pragma once

#include "media/audio/AudioPlaybackStateChange.h"
#include "ui/View.h"

namespace Tavro::UI {

/// Lets a picture, such as that of the person who speaks, grow with the loudness and glow behind it.
class AudioTransformScaler : public View {
public:
    struct Data {
        Handle<Node> scaled;
        Handle<Shape> glow;
        float scalingStrength = 10;
        float maxScale = 1.1f;
        float animationDuration = 0.07f;
        int sampleSelect = 1;
        float maxOpacity = 0.5f;
    };
    void SetData(Data next);

    void SetVisualizedAudioState(AudioPlaybackStateChange state);
    void SetColor(Colour colour);
    void SetAlpha(float alpha);
    void TweenColor(Colour colour, float seconds);
    void Reset();
};

} // namespace Tavro::UI
