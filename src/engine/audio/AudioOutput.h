#pragma once

#include "engine/audio/Clip.h"

#include <mutex>
#include <span>

namespace Engine {

class AudioMixer;
struct Voice;

/// Plays one clip at a time; several outputs sound together. For the main thread.
class AudioOutput {
public:
    explicit AudioOutput(AudioMixer& mixer);
    ~AudioOutput();
    AudioOutput(const AudioOutput&) = delete;
    AudioOutput& operator=(const AudioOutput&) = delete;

    /// Another clip stops the one before and begins at its start.
    void SetClip(ClipRef clip);
    ClipRef GetClip() const;

    /// Goes on from the present position.
    void Play();
    void Play(ClipRef clip) { SetClip(std::move(clip)), Play(); }
    /// Keeps the position.
    void Pause();
    /// Goes back to the start.
    void Stop();
    /// False again once the clip has ended; its position is then 0.
    bool Playing() const;

    float Seconds() const;
    /// The position among the clip's samples; every channel counts, so a second of stereo is 88,200.
    int Sample() const;
    void SetSample(int sample);

    float Volume() const;
    void SetVolume(float volume);

    /// How strong each pitch of the first channel is at this moment, from low to high; a full sine gives 1.
    void Spectrum(std::span<float, 1024> bins) const;

private:
    /// Brings the voice up to the present moment and keeps it there.
    std::unique_lock<std::mutex> Present() const;

    AudioMixer& mixer;
    std::shared_ptr<Voice> voice;
};

} // namespace Engine
