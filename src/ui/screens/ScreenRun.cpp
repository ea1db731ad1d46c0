#include "ui/screens/ScreenRun.h"

#include <utility>

namespace Tavro::UI {

void ScreenRun::Begin() {
    End();
    token = std::make_shared<char>();
}

void ScreenRun::End() {
    token.reset();
    StopRoutines();
    Routine::StopAll(std::exchange(kept, {}));
    life.End();
}

void ScreenRun::EndWith(ScreenRun& whole) {
    whole.life.Add([part = Handle(*this)] {
        if (part) part->End();
    });
}

void ScreenRun::After(float seconds, std::function<void()> action) {
    if (Running()) Wait(seconds, std::move(action));
}

Routine ScreenRun::Wait(float seconds, std::function<void()> action) {
    co_await Seconds(seconds);
    action();
}

Routine ScreenRun::Keep(Routine routine) {
    std::erase_if(kept, [](auto& one) { return !one.Running(); });
    kept.push_back(routine);
    return routine;
}

bool ScreenRun::Finish() {
    if (!Running()) return false;
    End();
    return true;
}

} // namespace Tavro::UI
