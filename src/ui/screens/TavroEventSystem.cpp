#include "ui/screens/TavroEventSystem.h"

namespace Tavro::UI {

void TavroEventSystem::DisableInput() {
    input->SetEnabled(false);
    log.Verbose("EventSystem - DisableInput");
}

void TavroEventSystem::EnableInput() {
    input->SetEnabled(true);
    log.Verbose("EventSystem - EnableInput");
}

Routine TavroEventSystem::DelayedCall(float seconds, std::function<void()> callback) {
    co_await Seconds(seconds);
    callback();
}

} // namespace Tavro::UI
