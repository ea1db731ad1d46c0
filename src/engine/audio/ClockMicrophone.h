#pragma once

#include "engine/audio/Microphone.h"

#include <cstdint>

namespace Engine {

class Clock;

/// Hears what it is given instead of a room, at the pace of the steady clock.
class ClockMicrophone : public Microphone {
public:
    explicit ClockMicrophone(const Clock& clock) : clock(clock) {}

    /// What is heard from the start of a recording on; silence follows.
    std::vector<float> sound;
    /// Whoever takes one away while it records takes the microphone.
    std::vector<std::string> devices = {"Built-in"};
    /// By another program: no device can be opened.
    bool taken = false;

    std::vector<std::string> Devices() const override { return devices; }
    bool Start(const std::string& device) override;
    void Stop() override;
    bool Recording() const override { return recording && Has(device); }
    int Position() const override { return int(Heard() % ringLength); }
    void Read(int start, std::span<float> samples) const override;

private:
    int64_t Heard() const;
    bool Has(const std::string& name) const;

    const Clock& clock;
    std::string device;
    bool recording = false;
    double startedAt = 0;
    int64_t heardBefore = 0;
};

} // namespace Engine
