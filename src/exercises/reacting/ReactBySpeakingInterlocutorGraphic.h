#pragma once

#include "media/audio/AudioTransformScaler.h"
#include "media/pictures/ImageUrlResolver.h"
#include "model/content/Shared.h"
#include "ui/widgets/ImageContainerFetched.h"

namespace Tavro::UI {

/// Who the learner talks to. The picture grows while they speak, and a ring around it says what they think of
/// the last answer.
class ReactBySpeakingInterlocutorGraphic : public View {
public:
    static constexpr float idleSize = 110;
    static constexpr float largeSize = 150;

    enum class VoiceLineState { Initial, Correct, Incorrect };

    void SetData(const Model::Ref<Model::Image>& image);

    // Each plays at once and takes the place of the one before; wait for what it returns.
    /// The ring fills: the partner is about to begin.
    Tween PlayInitialAnimation();
    Tween FadeInBorders(VoiceLineState state, float seconds);
    Tween ScaleLarger(VoiceLineState state, float seconds);
    Tween ScaleForIdle();

    /// Pulses and glows with this sound, until the next one.
    void Follow(const AudioHandle& voice) { audioTransformScaler->Follow(voice); }

private:
    void Look(Build b) override;
    void SetColorAccordingToState(VoiceLineState state);
    Tween Move(float size, float borderAlpha, float seconds);

    Inject<ImageUrlResolver> imageUrlResolver;

    Handle<ImageContainerFetched> profileImage;
    Handle<Engine::Group> border;
    Handle<Meter> ring;
    Handle<AudioTransformScaler> audioTransformScaler;
    TweenSlot movement;
};

} // namespace Tavro::UI
