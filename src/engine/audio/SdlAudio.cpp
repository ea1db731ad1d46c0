/*
 * Connects the mixer and the microphone to SDL's audio devices. Playing a clip may open the output
 * on another thread; from then on SDL's callback pulls sound through Mix(), and a repeated check
 * closes the device after a quiet time. When opening fails, the clock drives the voices instead.
 * The microphone works the other way round: SDL's callback pushes samples into a ring, which
 * Position() and Read() look at under a mutex.
 */
#include "engine/audio/SdlAudio.h"

#include "engine/device/Clock.h"
#include "engine/device/Console.h"
#include "engine/reactive/Scheduler.h"

#include <SDL.h>
#include <algorithm>
#include <utility>

namespace Engine {

namespace {

constexpr int framesAtOnce = 1024; // half of it stuttered on a busy machine
constexpr double idleSeconds = 15;
constexpr double secondsBetweenTries = 3;

// Native floats let AsFloats() view SDL's buffer directly. The devices are opened with no changes
// allowed, so SDL converts whatever the hardware wants.
SDL_AudioSpec Wanted(int channels, SDL_AudioCallback callback, void* owner) {
    SDL_AudioSpec spec{};
    spec.freq = AudioMixer::rate;
    spec.format = AUDIO_F32SYS;
    spec.channels = Uint8(channels);
    spec.samples = framesAtOnce;
    spec.callback = callback;
    spec.userdata = owner;
    return spec;
}

/// Whoever ends SDL as a whole ends this as well.
bool StartAudio() {
    return SDL_WasInit(SDL_INIT_AUDIO) || SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
}

std::span<float> AsFloats(Uint8* bytes, int length) {
    return {reinterpret_cast<float*>(bytes), size_t(length) / sizeof(float)};
}

} // namespace

SdlAudioMixer::SdlAudioMixer(const Clock& clock, Scheduler& scheduler, Console& console)
    : AudioMixer(clock), scheduler(scheduler), console(console) {}

SdlAudioMixer::~SdlAudioMixer() {
    // Waiting for the last job is enough, as each job waits for the one before. Closing the device
    // then ends the callbacks before the mixer goes away.
    if (deviceWork.valid()) deviceWork.wait();
    if (device) SDL_CloseAudioDevice(device);
}

void SdlAudioMixer::OnPlay(const ClipRef&) {
    wasIdle = false;
    double now = clock.Steady();
    // A lost device no longer reports that it is playing, so the next sound gets past this line
    // and opens a new one.
    if (opening || now < nextTry || SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_PLAYING) return;
    nextTry = now + secondsBetweenTries;
    if (!StartAudio()) return GoOnSilently();
    opening = true;
    // The voices stand still while the device opens, so the beginning of the sound isn't missed.
    // Open() then sets Mix, or Clock on failure.
    SetDrive(Drive::Nothing);
    // The old id is taken out at once, so no other job can close the same device again.
    OnDeviceThread([this, lost = device.exchange(0)] {
        if (lost) SDL_CloseAudioDevice(lost);
        Open();
        opening = false;
    });
    watch.End();
    scheduler.Every(watch, idleSeconds, [this] { CloseWhenIdle(); });
}

void SdlAudioMixer::Open() {
    auto spec = Wanted(
        2,
        [](void* self, Uint8* out, int length) {
            static_cast<SdlAudioMixer*>(self)->Mix(AsFloats(out, length));
        },
        this);
    device = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    if (!device) return GoOnSilently();
    silent = false;
    SetDrive(Drive::Mix);
    // SDL opens a device paused; it starts after the drive is set, so the first callback already
    // finds it on Mix.
    SDL_PauseAudioDevice(device, 0);
}

void SdlAudioMixer::GoOnSilently() {
    // Warns once for a run of failures; a successful opening clears the flag.
    if (!silent.exchange(true))
        console.Warn(std::string("No sound output, going on silently: ") + SDL_GetError());
    SetDrive(Drive::Clock);
}

void SdlAudioMixer::CloseWhenIdle() {
    // Closes at the second quiet check in a row, 15 to 30 seconds after the last sound. A sound
    // played between two checks clears `wasIdle` and so starts the count again.
    if (!device || !std::exchange(wasIdle, !AnyPlaying()) || !wasIdle) return;
    // The next sound may open the device at once, without waiting out the pause between tries.
    nextTry = 0;
    watch.End();
    OnDeviceThread([id = device.exchange(0)] { SDL_CloseAudioDevice(id); });
}

void SdlAudioMixer::OnDeviceThread(std::function<void()> job) {
    // The previous future moves into the new job. Were it still in `deviceWork`, the assignment
    // would wait for it here, as futures of std::async do when they are dropped.
    deviceWork = std::async(std::launch::async, [before = std::move(deviceWork), job = std::move(job)] {
        if (before.valid()) before.wait();
        job();
    });
}

SdlMicrophone::~SdlMicrophone() {
    Stop();
}

std::vector<std::string> SdlMicrophone::Devices() const {
    std::vector<std::string> names;
    if (!StartAudio()) return names;
    int count = SDL_GetNumAudioDevices(1);
    for (int i = 0; i < count; ++i)
        if (const char* name = SDL_GetAudioDeviceName(i, 1)) names.push_back(name);
    return names;
}

bool SdlMicrophone::Start(const std::string& name) {
    // Closing the old device ends its callbacks, so none can write while the ring is filled anew
    // without the lock.
    Stop();
    ring.assign(ringLength, 0);
    position = 0;
    auto spec = Wanted(
        1,
        [](void* self, Uint8* in, int length) {
            static_cast<SdlMicrophone*>(self)->Record(AsFloats(in, length));
        },
        this);
    if (StartAudio())
        device = SDL_OpenAudioDevice(name.empty() ? nullptr : name.c_str(), 1, &spec, nullptr, 0);
    if (!device) {
        console.Warn("Can't record from \"" + name + "\": " + SDL_GetError());
        return false;
    }
    SDL_PauseAudioDevice(device, 0);
    return true;
}

void SdlMicrophone::Stop() {
    if (device) SDL_CloseAudioDevice(std::exchange(device, 0));
}

bool SdlMicrophone::Recording() const {
    return SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_PLAYING;
}

int SdlMicrophone::Position() const {
    std::lock_guard lock(mutex);
    return position;
}

void SdlMicrophone::Read(int start, std::span<float> samples) const {
    std::lock_guard lock(mutex);
    // Before the first Start() the ring is empty and gives silence.
    for (size_t i = 0; i < samples.size(); ++i)
        samples[i] = ring.empty() ? 0 : ring[(size_t(start) + i) % ringLength];
}

// Runs on SDL's thread. Start() has given the ring its full length by then, and after place
// 1,322,999 comes 0.
void SdlMicrophone::Record(std::span<const float> samples) {
    std::lock_guard lock(mutex);
    for (float sample : samples) {
        ring[size_t(position)] = sample;
        position = (position + 1) % ringLength;
    }
}

} // namespace Engine
