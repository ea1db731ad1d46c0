#pragma once

#include "engine/device/Clock.h"
#include "engine/inject/Inject.h"

namespace Tavro {

/// Milliseconds since an item was set up, by the clock on the wall.
class ExerciseDuration {
public:
    ExerciseDuration() { Reset(); }

    void Reset() { start = clock->Utc(); }
    int Now() const { return int((clock->Utc() - start).count()); }

private:
    Engine::Inject<Engine::Clock> clock;
    Engine::WallTime start;
};

} // namespace Tavro
