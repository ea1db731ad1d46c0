#pragma once

#include "engine/inject/Inject.h"
#include "media/audio/AudioHandle.h"
#include "ui/View.h"

namespace Tavro::UI {

class SessionItemAudioController;

/// Lets a picture, such as that of the person who speaks, grow with the loudness, and a plate glow with it.
class AudioTransformScaler : public View {
public:
    struct Data {
        Handle<Node> scalingTransform;
        Handle<Shape> image; ///< what glows
        float scalingStrength = 10;
        float maxScale = 1.1f;
        float animationDuration = 0.07f;
        int sampleSelect = 1; ///< the pitch that is followed
        float maxOpacity = 0.5f;
    };
    void SetData(Data next);

    /// Moves whenever this sound is heard, until it follows the next one.
    void Follow(const AudioHandle& sound);
    void SetVisualizedAudioState(AudioPlaybackStateChange state);
    void SetColor(Colour colour);
    void SetAlpha(float alpha);
    void TweenColor(Colour colour, float seconds);
    /// Follows nothing and has its own size.
    void Reset();

private:
    Routine FollowSound();
    void ScaleTo(float scale);

    Inject<SessionItemAudioController> audio;
    Data data;
    Subscription sound;
    RoutineSlot following;
    TweenSlot scaling;
    TweenSlot colouring;
};

} // namespace Tavro::UI
