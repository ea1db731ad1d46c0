#include "lesson/ItemRun.h"

namespace Tavro::UI {

void ItemRun::Begin() {
    End();
    token = std::make_shared<char>();
}

void ItemRun::End() {
    token.reset();
    StopRoutines();
    life.End();
}

void ItemRun::After(float seconds, std::function<void()> action) {
    if (Running()) Wait(seconds, std::move(action));
}

Routine ItemRun::Wait(float seconds, std::function<void()> action) {
    co_await Seconds(seconds);
    action();
}

Routine ItemRun::Keep(Routine routine) {
    life.Add([routine] { routine.Stop(); });
    return routine;
}

bool ItemRun::Finish() {
    if (!Running()) return false;
    End();
    return true;
}

} // namespace Tavro::UI
