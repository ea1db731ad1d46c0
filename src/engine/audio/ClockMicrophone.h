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
    std::vector<std::string> devices;

    std::vector<std::string> Devices() const override { return devices; }
    bool Start(const std::string& device) override;
    void Stop() override;
    bool Recording() const override { return recording; }
    int Position() const override { return int(Heard() % ringLength); }
    void Read(int start, std::span<float> samples) const override;

private:
    int64_t Heard() const;

    const Clock& clock;
    bool recording = false;
    double startedAt = 0;
    int64_t heardBefore = 0;
};

} // namespace Engine
