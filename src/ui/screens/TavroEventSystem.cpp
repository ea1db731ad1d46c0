#include "ui/screens/TavroEventSystem.h"

namespace Tavro::UI {

void TavroEventSystem::DisableInput() {
    block = Routine();
    input->SetEnabled(false);
    log.Verbose("EventSystem - DisableInput");
}

void TavroEventSystem::EnableInput() {
    block = Routine();
    input->SetEnabled(true);
    log.Verbose("EventSystem - EnableInput");
}

void TavroEventSystem::BlockFor(float seconds) {
    DisableInput();
    block = Unblock(seconds);
}

Routine TavroEventSystem::Unblock(float seconds) {
    co_await Seconds(seconds);
    input->SetEnabled(true);
}

Routine TavroEventSystem::DelayedCall(float seconds, std::function<void()> callback) {
    co_await Seconds(seconds);
    callback();
}

} // namespace Tavro::UI
