#pragma once

#include "engine/audio/Clip.h"

#include <mutex>
#include <span>

namespace Engine {

class Clock;

/// One clip on its way through the mixer.
struct Voice {
    ClipRef clip;
    double frame = 0;
    float volume = 1;
    bool playing = false;
};

/// Brings all outputs together. This one is silent: its sounds take their time on the steady clock, so that
/// everything which waits for a sound works without a device. It outlives its outputs.
class AudioMixer {
public:
    static constexpr int rate = 44100;

    explicit AudioMixer(const Clock& clock);
    virtual ~AudioMixer() = default;
    AudioMixer(const AudioMixer&) = delete;
    AudioMixer& operator=(const AudioMixer&) = delete;

protected:
    /// A clip begins or goes on. Called on the main thread.
    virtual void OnPlay(const ClipRef&) {}

    /// What moves the sounds on.
    enum class Drive { Clock, Mix, Nothing };
    void SetDrive(Drive value);
    /// Writes the next moment of all sounds, left and right in turn. Called on the device's thread.
    void Mix(std::span<float> stereo);
    bool AnyPlaying();

    const Clock& clock;

private:
    friend class AudioOutput;

    // The mutex is held.
    /// Brings the voices up to the present moment.
    void CatchUp();
    /// Ends a voice before its clip does. It still fades for a moment, or there would be a knock.
    void Cut(Voice& voice);

    std::mutex mutex;
    std::vector<std::shared_ptr<Voice>> voices;
    std::vector<float> fading; ///< what is still to be heard of voices that were cut, left and right in turn
    Drive drive = Drive::Clock;
    double lastSteady;
};

} // namespace Engine
