#pragma once

#include "engine/audio/AudioMixer.h"
#include "engine/audio/Microphone.h"
#include "engine/reactive/Lifetime.h"

#include <atomic>
#include <cstdint>
#include <future>

namespace Engine {

class Console;
class Scheduler;

/// The phone's loudspeaker. It is opened for the first sound and closed when none was heard for a while,
/// since an open device keeps a phone awake. Without one, sounds run silently against the clock, and a later
/// one looks for a device again. So it does when the device was lost.
class SdlAudioMixer : public AudioMixer {
public:
    SdlAudioMixer(const Clock& clock, Scheduler& scheduler, Console& console);
    ~SdlAudioMixer() override;

private:
    void OnPlay(const ClipRef& clip) override;
    void Open();
    void GoOnSilently();
    void CloseWhenIdle();
    /// Opening and closing take longer than a frame, so they happen elsewhere, one after the other.
    void OnDeviceThread(std::function<void()> job);

    Scheduler& scheduler;
    Console& console;
    double nextTry = 0; ///< in steady time
    bool wasIdle = false;
    Lifetime watch;
    std::atomic<uint32_t> device = 0;
    std::atomic<bool> opening = false;
    std::atomic<bool> silent = false;
    std::future<void> deviceWork;
};

class SdlMicrophone : public Microphone {
public:
    explicit SdlMicrophone(Console& console) : console(console) {}
    ~SdlMicrophone() override;

    std::vector<std::string> Devices() const override;
    bool Start(const std::string& name) override;
    void Stop() override;
    bool Recording() const override;
    int Position() const override;
    void Read(int start, std::span<float> samples) const override;

private:
    void Record(std::span<const float> samples);

    Console& console;
    uint32_t device = 0;
    mutable std::mutex mutex;
    std::vector<float> ring;
    int position = 0;
};

} // namespace Engine
