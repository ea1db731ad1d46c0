#pragma once

#include "ui/Engine.h"

#include <functional>

namespace Engine {
class Node;
}

namespace Tavro::UI {

/// Explains what the microphone is for, before the system asks whether the app may use it.
class MicrophoneAccessScreen {
public:
    virtual ~MicrophoneAccessScreen() = default;

    /// Covers `parent`. The callbacks decide what becomes of the node that it returns.
    virtual Node& Show(Node& parent, std::function<void()> onClickContinue,
                       std::function<void()> onClickCancel) = 0;
};

} // namespace Tavro::UI
