#include "media/audio/AudioHandle.h"

#include "media/audio/SessionItemAudioController.h"
#include "model/content/Shared.h"

namespace Tavro::UI {

AudioHandle::AudioHandle(SessionItemAudioController& controller, Model::Ref<Model::Audio> audio)
    : controller(controller), audio(std::move(audio)) {}

AudioHandle::AudioHandle(SessionItemAudioController& controller, ClipRef clip)
    : controller(controller), clip(std::move(clip)) {}

void AudioHandle::Play(AudioStateCallback callback) {
    Play(0, 0, std::move(callback));
}

void AudioHandle::Play(float start, float end, AudioStateCallback callback) {
    SessionItemAudioController::Segment part;
    if (end > start) part = {start, end};
    if (clip)
        controller.PlayClip(clip, part, Following(std::move(callback)));
    else
        controller.PlayAudio(audio, part, Following(std::move(callback)));
}

bool AudioHandle::HasSound() const {
    return clip || (audio && !audio->url.OrEmpty().empty());
}

bool AudioHandle::CameToItsEnd() const {
    return controller.CameToItsEnd();
}

AudioStateCallback AudioHandle::Following(AudioStateCallback callback) {
    return {controller, [weak = weak_from_this(), callback](AudioPlaybackStateChange state) {
                if (auto handle = weak.lock()) handle->Follow(state);
                callback(state);
            }};
}

void AudioHandle::Follow(AudioPlaybackStateChange state) {
    // After an error the flag goes up and down, so that whoever waits for the end goes on.
    if (state != AudioPlaybackStateChange::StopOrPause) isPlaying.Set(true);
    if (state != AudioPlaybackStateChange::Play) isPlaying.Set(false);
}

} // namespace Tavro::UI
