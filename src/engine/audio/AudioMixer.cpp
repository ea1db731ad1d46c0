/*
 * Adds the playing voices up into one stereo stream, or moves them on without a sound. Mix()
 * advances voices as it writes their samples; CatchUp() advances them by the steady time that has
 * passed, but only under Drive::Clock. Both work on the same voices under the mutex, and Cut()
 * leaves a short tail in `fading` for the next Mix().
 */
#include "engine/audio/AudioMixer.h"

#include "engine/device/Clock.h"

#include <algorithm>
#include <array>
#include <utility>

namespace Engine {

namespace {

// Sums of many short frames fall short of the true time by less than this.
constexpr double frameTolerance = 0.01;

constexpr size_t fadeFrames = AudioMixer::rate / 250; // 4 ms

// Counts in the clip's own frames: a clip at 22,050 Hz moves by 0.5 for each output frame. At the
// end the voice stops and returns to frame 0.
void Advance(Voice& voice, double seconds) {
    voice.frame += seconds * voice.clip->rate;
    if (voice.frame + frameTolerance < voice.clip->Frames()) return;
    voice.playing = false;
    voice.frame = 0;
}

// Blends two neighbouring frames: 2.25 gives three quarters of frame 2 and one quarter of frame 3.
// The last frame blends towards silence, and a mono clip answers for both channels.
float SampleAt(const Clip& clip, double frame, int channel) {
    int at = int(frame);
    float part = float(frame - at);
    const float* sample = &clip.samples[size_t(at * clip.channels + std::min(channel, clip.channels - 1))];
    float next = at + 1 < clip.Frames() ? sample[clip.channels] : 0;
    return *sample + (next - *sample) * part;
}

void AddTo(std::span<float> stereo, Voice& voice) {
    for (size_t i = 0; i + 1 < stereo.size() && voice.playing; i += 2) {
        stereo[i] += SampleAt(*voice.clip, voice.frame, 0) * voice.volume;
        stereo[i + 1] += SampleAt(*voice.clip, voice.frame, 1) * voice.volume;
        Advance(voice, 1.0 / AudioMixer::rate);
    }
}

} // namespace

AudioMixer::AudioMixer(const Clock& clock) : clock(clock), lastSteady(clock.Steady()) {}

void AudioMixer::SetDrive(Drive value) {
    std::lock_guard lock(mutex);
    // The time up to now still belongs to the old drive, so it is settled before the change.
    CatchUp();
    drive = value;
}

void AudioMixer::Mix(std::span<float> stereo) {
    std::ranges::fill(stereo, 0.f);
    std::lock_guard lock(mutex);
    for (auto& voice : voices)
        if (voice->playing) AddTo(stereo, *voice);
    size_t faded = std::min(fading.size(), stereo.size());
    for (size_t i = 0; i < faded; ++i)
        stereo[i] += fading[i];
    fading.erase(fading.begin(), fading.begin() + std::ptrdiff_t(faded));
    for (float& sample : stereo)
        sample = std::clamp(sample, -1.f, 1.f);
}

bool AudioMixer::AnyPlaying() {
    std::lock_guard lock(mutex);
    CatchUp();
    return std::ranges::any_of(voices, [](auto& voice) { return voice->playing; });
}

void AudioMixer::Cut(Voice& voice) {
    if (drive == Drive::Mix && voice.playing) {
        std::array<float, 2 * fadeFrames> end{};
        // A copy runs ahead, so the real voice keeps its position for a later Play().
        Voice ending = voice;
        AddTo(end, ending);
        fading.resize(std::max(fading.size(), end.size()));
        // `i / 2` gives left and right the same weight, falling from 1 to 1/176. Adding lets
        // several cuts fade at once.
        for (size_t i = 0; i < end.size(); ++i)
            fading[i] += end[i] * (1 - float(i / 2) / float(fadeFrames));
    }
    voice.playing = false;
}

void AudioMixer::CatchUp() {
    double now = clock.Steady();
    // The time is taken even when the clock doesn't drive; otherwise a later switch to the clock
    // would make voices jump by it.
    double passed = now - std::exchange(lastSteady, now);
    if (drive != Drive::Clock || passed <= 0) return;
    for (auto& voice : voices)
        if (voice->playing) Advance(*voice, passed);
}

} // namespace Engine
