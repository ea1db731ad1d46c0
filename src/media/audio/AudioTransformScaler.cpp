#include "media/audio/AudioTransformScaler.h"

#include "engine/draw/Shape.h"
#include "media/audio/SessionItemAudioController.h"
#include "ui/UIExtensions.h"

#include <algorithm>
#include <array>

namespace Tavro::UI {

void AudioTransformScaler::SetData(Data next) {
    data = std::move(next);
    SetAlpha(0);
}

void AudioTransformScaler::SetVisualizedAudioState(AudioPlaybackStateChange state) {
    following->Stop();
    if (state == AudioPlaybackStateChange::Play)
        following = FollowSound();
    else
        ScaleTo(1);
}

void AudioTransformScaler::Follow(const AudioHandle& next) {
    sound.End();
    sound = next.IsAudioPlaying().Subscribe(life, [this](bool playing) {
        SetVisualizedAudioState(playing ? AudioPlaybackStateChange::Play
                                        : AudioPlaybackStateChange::StopOrPause);
    });
}

void AudioTransformScaler::Reset() {
    sound.End();
    SetVisualizedAudioState(AudioPlaybackStateChange::StopOrPause);
}

Routine AudioTransformScaler::FollowSound() {
    for (;;) {
        std::array<float, 1024> pitches;
        audio->ActiveAudioSource().Spectrum(pitches);
        float strength = pitches.at(size_t(data.sampleSelect));
        ScaleTo(std::min(data.maxScale, 1 + strength * data.scalingStrength));
        co_await Seconds(data.animationDuration);
    }
}

void AudioTransformScaler::ScaleTo(float scale) {
    if (!data.scalingTransform) return;
    auto glow = [this] {
        float range = data.maxScale - 1;
        float grown = data.scalingTransform->rect.Scale().x - 1;
        SetAlpha(range > 0 ? data.maxOpacity * std::clamp(grown / range, 0.f, 1.f) : 0);
    };
    Change(scaling, DOScale(*data.scalingTransform, scale, data.animationDuration).OnUpdate(glow));
}

void AudioTransformScaler::SetColor(Colour colour) {
    if (data.image) data.image->SetFill(colour);
}

void AudioTransformScaler::SetAlpha(float alpha) {
    if (data.image) data.image->SetAlpha(alpha);
}

void AudioTransformScaler::TweenColor(Colour colour, float seconds) {
    if (data.image) Change(colouring, To(*data.image, &Shape::Fill, &Shape::SetFill, colour, seconds));
}

} // namespace Tavro::UI
