#include "ui/screens/TavroEventSystem.h"

namespace Tavro::UI {

void TavroEventSystem::DisableInput() {
    block->Kill();
    input->SetEnabled(false);
    log.Verbose("EventSystem - DisableInput");
}

void TavroEventSystem::EnableInput() {
    block->Kill();
    input->SetEnabled(true);
    log.Verbose("EventSystem - EnableInput");
}

void TavroEventSystem::BlockFor(float seconds) {
    DisableInput();
    Sequence pause; // lasts as long as what moves meanwhile, also when a frame takes long
    pause.Interval(seconds).Call([this] { input->SetEnabled(true); });
    block = Play(pause);
}

Routine TavroEventSystem::DelayedCall(float seconds, std::function<void()> callback) {
    co_await Seconds(seconds);
    callback();
}

} // namespace Tavro::UI
