#pragma once

#include "engine/audio/Clip.h"
#include "engine/reactive/Property.h"
#include "media/audio/AudioPlaybackStateChange.h"
#include "model/record/Ref.h"

namespace Tavro::Model {
struct Audio;
}

namespace Tavro::UI {

class SessionItemAudioController;

/// One sound that a screen gets ready early and plays later, with a flag of its own. The controller makes it.
class AudioHandle : public std::enable_shared_from_this<AudioHandle> {
public:
    AudioHandle(SessionItemAudioController& controller, Model::Ref<Model::Audio> audio);
    AudioHandle(SessionItemAudioController& controller, ClipRef clip);

    void Play(AudioStateCallback callback = {});
    /// The part between two moments, in seconds; without one, the whole.
    void Play(float start, float end, AudioStateCallback callback = {});

    /// Not so for an item that came without one.
    bool HasSound() const;
    /// True and at once false again when the sound couldn't be loaded.
    const Property<bool>& IsAudioPlaying() const { return isPlaying; }
    /// For whoever hears `StopOrPause`: nobody stopped it.
    bool CameToItsEnd() const;

private:
    AudioStateCallback Following(AudioStateCallback callback);
    void Follow(AudioPlaybackStateChange state);

    SessionItemAudioController& controller;
    Model::Ref<Model::Audio> audio;
    ClipRef clip;
    Property<bool> isPlaying;
};

} // namespace Tavro::UI
