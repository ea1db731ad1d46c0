#pragma once

#include "engine/audio/AudioOutput.h"
#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "engine/reactive/Property.h"
#include "media/audio/AudioHandle.h"

#include <list>
#include <optional>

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
        float entryPoint;
        float exitPoint;
    };

    SessionItemAudioController();
    ~SessionItemAudioController() override;

    /// Begins the download. Nothing happens for an audio that is absent or has no address.
    std::shared_ptr<AudioHandle> Preload(AudioRef audio, OwnedCallback<> onPreloaded = {},
                                         OwnedCallback<> onFailed = {});
    std::shared_ptr<AudioHandle> HandleFromClip(ClipRef clip);

    void PlayAudio(AudioRef audio, AudioStateCallback callback = {});
    void PlayAudio(AudioRef audio, Segment segment, AudioStateCallback callback = {});
    void PlayClip(ClipRef clip, AudioStateCallback callback = {});
    void PlayClip(ClipRef clip, Segment segment, AudioStateCallback callback = {});
    /// Goes on where the output stands, if it holds this clip already; else from the clip's start.
    void ContinueClip(ClipRef clip, AudioStateCallback callback = {});

    /// Back to the start.
    void StopAudio();
    /// Keeps the position.
    void Pause();
    /// Stops after a short fade.
    void FadeOutAudio();

    const Property<bool>& IsAnyAudioPlaying() const { return isPlaying; }
    bool IsPlaying() const { return isPlaying.Get(); }
    /// For those who show the sound. To play, pause or stop, use the functions above.
    AudioOutput& ActiveAudioSource() { return output; }

private:
    struct Listener {
        AudioStateCallback callback;
    };
    using ListenerRef = std::shared_ptr<Listener>;

    ListenerRef Register(AudioStateCallback callback);
    void FetchAndPlay(AudioRef audio, std::optional<Segment> segment, AudioStateCallback callback);
    void Start(ClipRef clip, std::optional<Segment> segment, ListenerRef listener);
    Routine WatchUntilEnd(std::optional<int> exitSample, ListenerRef listener);
    void EndListeners();
    void ClearFade();

    Inject<AudioLoader> loader;
    AudioOutput output;
    Property<bool> isPlaying;
    std::list<ListenerRef> listeners;
    Subscription fetch;
    RoutineSlot watch;
    TweenSlot fade;
};

} // namespace Tavro::UI
