/*
 * Controls one voice that it shares with the mixer. The constructor enters the voice in the
 * mixer's list and the destructor takes it out; the methods between reach it through Present(),
 * which locks the mixer and brings positions up to date first. Whatever ends a sound early goes
 * through the mixer's Cut(), so that it fades.
 */
#include "engine/audio/AudioOutput.h"

#include "engine/audio/AudioMixer.h"
#include "engine/audio/Spectrum.h"

#include <algorithm>
#include <array>

namespace Engine {

namespace {

/// What the first channel is about to sound like, for as long as `samples`; silence beyond the end.
void CopyAhead(const Voice& voice, std::span<float> samples) {
    std::ranges::fill(samples, 0.f);
    if (!voice.playing) return;
    const Clip& clip = *voice.clip;
    // A playing voice stands inside its clip, so the subtraction below can't go under zero.
    size_t from = size_t(voice.frame);
    size_t count = std::min(samples.size(), size_t(clip.Frames()) - from);
    for (size_t i = 0; i < count; ++i)
        samples[i] = clip.samples[(from + i) * size_t(clip.channels)];
}

} // namespace

AudioOutput::AudioOutput(AudioMixer& mixer) : mixer(mixer), voice(std::make_shared<Voice>()) {
    std::lock_guard lock(mixer.mutex);
    mixer.voices.push_back(voice);
}

AudioOutput::~AudioOutput() {
    std::lock_guard lock(mixer.mutex);
    // The fading tail is stored in the mixer, so it is still heard after the voice is gone.
    mixer.Cut(*voice);
    std::erase(mixer.voices, voice);
}

// The caller must hold the returned lock for as long as it uses the voice.
std::unique_lock<std::mutex> AudioOutput::Present() const {
    std::unique_lock lock(mixer.mutex);
    mixer.CatchUp();
    return lock;
}

void AudioOutput::SetClip(ClipRef clip) {
    auto lock = Present();
    // A clip without frames counts as none: SetSample() needs a last frame to clamp to.
    if (clip && clip->Frames() == 0) clip = nullptr;
    // Cut() still reads the old clip for the fade, so it comes before the swap.
    mixer.Cut(*voice);
    voice->frame = 0;
    std::swap(voice->clip, clip);
    // The old clip may be large; it is let go outside the lock, which the device's thread wants.
    lock.unlock();
}

ClipRef AudioOutput::GetClip() const {
    auto lock = Present();
    return voice->clip;
}

void AudioOutput::Play() {
    ClipRef clip = GetClip();
    if (!clip) return;
    // Called without the lock, since OnPlay() may call SetDrive(), which takes the same mutex.
    mixer.OnPlay(clip);
    auto lock = Present();
    voice->playing = true;
}

void AudioOutput::Pause() {
    auto lock = Present();
    mixer.Cut(*voice);
}

void AudioOutput::Stop() {
    auto lock = Present();
    mixer.Cut(*voice);
    voice->frame = 0;
}

bool AudioOutput::Playing() const {
    auto lock = Present();
    return voice->playing;
}

float AudioOutput::Seconds() const {
    auto lock = Present();
    return voice->clip ? float(voice->frame / voice->clip->rate) : 0;
}

int AudioOutput::Sample() const {
    auto lock = Present();
    // The small addition makes up for rounding in the summed position: in stereo, frame 99.995
    // gives 200 and not 198.
    return voice->clip ? int(voice->frame + 0.01) * voice->clip->channels : 0;
}

void AudioOutput::SetSample(int sample) {
    auto lock = Present();
    if (!voice->clip) return;
    // Rounds down to a whole frame: sample 7 of a stereo clip leads to frame 3.
    voice->frame = std::clamp(sample / voice->clip->channels, 0, voice->clip->Frames() - 1);
}

float AudioOutput::Volume() const {
    auto lock = Present();
    return voice->volume;
}

void AudioOutput::SetVolume(float volume) {
    auto lock = Present();
    voice->volume = std::clamp(volume, 0.f, 1.f);
}

void AudioOutput::Spectrum(std::span<float, 1024> bins) const {
    std::array<float, 2048> samples;
    {
        // The lock covers just the copying, so the device's thread needn't wait for the
        // calculation.
        auto lock = Present();
        CopyAhead(*voice, samples);
    }
    SpectrumOf(samples, bins);
}

} // namespace Engine
