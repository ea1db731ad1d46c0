#pragma once

namespace Engine {

/// Whether the screen may go dark by itself.
class KeepAwake {
public:
    virtual ~KeepAwake() = default;

    virtual void Set(bool awake) = 0;
};

} // namespace Engine
