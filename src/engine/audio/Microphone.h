#pragma once

#include <span>
#include <string>
#include <vector>

namespace Engine {

/// Records without end into a ring of the last 30 seconds, one channel at 44,100 Hz.
class Microphone {
public:
    static constexpr int rate = 44100;
    static constexpr int seconds = 30;
    static constexpr int ringLength = rate * seconds;

    virtual ~Microphone() = default;

    /// The names of the input devices, as the system gives them.
    virtual std::vector<std::string> Devices() const = 0;
    /// Begins with an empty ring. False when the device can't be opened.
    virtual bool Start(const std::string& device) = 0;
    virtual void Stop() = 0;
    /// False also once the device is lost.
    virtual bool Recording() const = 0;
    /// Where in the ring the next sample goes.
    virtual int Position() const = 0;
    /// Copies from the ring, beginning at `start` and going round its end.
    virtual void Read(int start, std::span<float> samples) const = 0;
};

} // namespace Engine
