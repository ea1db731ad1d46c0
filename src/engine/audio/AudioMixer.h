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

private:
    friend class AudioOutput;

    /// Brings the voices up to the present moment; the mutex is held.
    void CatchUp();

    const Clock& clock;
    std::mutex mutex;
    std::vector<std::shared_ptr<Voice>> voices;
    Drive drive = Drive::Clock;
    double lastSteady;
};

} // namespace Engine
