#pragma once

#include "core/log/Logger.h"
#include "engine/inject/Inject.h"
#include "engine/input/Input.h"
#include "engine/motion/Owner.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// One switch for all touches, for as long as something slides or is handed over. Nobody counts: the last
/// call wins.
class TavroEventSystem : public Owner {
public:
    void DisableInput();
    void EnableInput();
    /// For a moment, after a tap that starts something. Ends by itself, whatever becomes of the one who asks,
    /// unless somebody uses the switch meanwhile.
    void BlockFor(float seconds);
    /// Something new to tap comes under the finger: a second tap wasn't meant for it.
    void IgnoreDoubleTap() { BlockFor(0.3f); }
    /// The tap leads to another page: nothing else on this one counts any more.
    void BlockWhileLeaving() { BlockFor(0.5f); }

    /// Calls back later, also when the one who asks becomes inactive meanwhile. Capture handles.
    Routine DelayedCall(float seconds, std::function<void()> callback);

    /// A dialog of the phone covers the app.
    bool nativePopupOn = false;

private:
    static constexpr Logger log = LogFactory::Create<TavroEventSystem>();

    Inject<Input> input;
    TweenSlot block;
};

} // namespace Tavro::UI
