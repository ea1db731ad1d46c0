#pragma once

#include <functional>

namespace Engine {
class Clock;
}

namespace Tavro {

/// Calls back in steps of equal length, however long the frames are.
class CustomFixedUpdate {
public:
    using Callback = std::function<void(float step)>;

    CustomFixedUpdate(float timeStep, Callback callback);
    /// Gives the callbacks of one update no more than `maxAllowedTimeStep` seconds of real time; what is cut
    /// off stays owed.
    CustomFixedUpdate(float timeStep, Callback callback, float maxAllowedTimeStep,
                      const Engine::Clock& clock);

    void Update(float frameSeconds);

    float DeltaTime() const { return fixedTimeStep; }
    void SetDeltaTime(float seconds);

private:
    float fixedTimeStep;
    Callback callback;
    float maxAllowedTimeStep = 0;
    const Engine::Clock* clock = nullptr;
    float timer = 0; // below 0 when steps are due
};

} // namespace Tavro
