#pragma once

#include <string_view>

namespace Engine {

class Haptics {
public:
    virtual ~Haptics() = default;

    /// Plays a pattern in the iPhone's haptic format (JSON text).
    virtual void Play(std::string_view pattern) = 0;
    /// The system's own signal for something that didn't work.
    virtual void Failure() = 0;
};

} // namespace Engine
