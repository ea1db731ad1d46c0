#include "lesson/ItemRun.h"

#include <utility>

namespace Tavro::UI {

void ItemRun::Begin() {
    End();
    token = std::make_shared<char>();
}

void ItemRun::End() {
    token.reset();
    StopRoutines();
    Routine::StopAll(std::exchange(kept, {}));
    life.End();
}

void ItemRun::EndWith(ItemRun& whole) {
    whole.life.Add([part = Handle(*this)] {
        if (part) part->End();
    });
}

void ItemRun::After(float seconds, std::function<void()> action) {
    if (Running()) Wait(seconds, std::move(action));
}

Routine ItemRun::Wait(float seconds, std::function<void()> action) {
    co_await Seconds(seconds);
    action();
}

Routine ItemRun::Keep(Routine routine) {
    std::erase_if(kept, [](auto& one) { return !one.Running(); });
    kept.push_back(routine);
    return routine;
}

bool ItemRun::Finish() {
    if (!Running()) return false;
    End();
    return true;
}

} // namespace Tavro::UI
