#pragma once

#include "core/log/Logger.h"
#include "engine/audio/AudioOutput.h"
#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "engine/reactive/Property.h"
#include "media/audio/AudioHandle.h"

#include <optional>
#include <vector>

namespace Tavro::UI {

class AudioLoader;

/// Plays everything that is spoken in a lesson. There is one output: a new sound stops the one before.
///
/// A callback hears `Play` once the sound can be heard and `StopOrPause` once when it ended in any way. It
/// may start the next sound.
class SessionItemAudioController : public Owner {
public:
    using AudioRef = Model::Ref<Model::Audio>;
    /// Seconds within a clip.
    struct Segment {
        float entryPoint = 0;
        std::optional<float> exitPoint; ///< without one, to the end
    };

    SessionItemAudioController();

    /// Begins the download. Nothing happens for an audio that is absent or has no address.
    std::shared_ptr<AudioHandle> Preload(AudioRef audio, BoundAction<> onPreloaded = {},
                                         BoundAction<> onFailed = {});
    std::shared_ptr<AudioHandle> HandleFromClip(ClipRef clip);

    void PlayAudio(const AudioRef& audio, AudioStateCallback callback = {});
    void PlayAudio(const AudioRef& audio, Segment segment, AudioStateCallback callback = {});
    void PlayClip(ClipRef clip, AudioStateCallback callback = {});
    void PlayClip(ClipRef clip, Segment segment, AudioStateCallback callback = {});

    /// Back to the start.
    void StopAudio();
    /// Keeps the position.
    void Pause();
    /// Stops after a short fade.
    void FadeOutAudio();

    const Property<bool>& IsAnyAudioPlaying() const { return isPlaying; }
    bool IsPlaying() const { return isPlaying.Get(); }
    /// For whoever hears `StopOrPause`: the sound was played to its end, nobody stopped it.
    bool CameToItsEnd() const { return cameToItsEnd; }
    /// For those who show the sound. To play, pause or stop it, use the functions above.
    AudioOutput& ActiveAudioSource() { return output; }

private:
    static constexpr Logger log = LogFactory::Create<SessionItemAudioController>();

    /// Stands in the list from the wish for a sound until the sound has ended.
    using Listener = std::shared_ptr<const AudioStateCallback>;

    Listener Register(AudioStateCallback callback);
    bool IsWaiting(const Listener& listener) const;
    void Start(const ClipRef& clip, const Segment& segment, Listener listener);
    Routine WatchUntilEnd(double exitSample, Listener listener);
    void End(void (AudioOutput::*how)());

    Inject<AudioLoader> loader;
    AudioOutput output;
    Property<bool> isPlaying;
    bool cameToItsEnd = false;
    std::vector<Listener> listeners;
    Lifetime fetch;
    RoutineSlot watch;
    TweenSlot fade;
};

} // namespace Tavro::UI
