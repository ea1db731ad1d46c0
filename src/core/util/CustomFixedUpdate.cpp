/*
 * Turns frames of any length into callbacks of one fixed step. The timer falls by the frame's time
 * and rises by a step for each callback, so the rest carries over: with a step of 0.02, a frame of
 * 0.05 makes three calls and leaves 0.01 in advance.
 */
#include "core/util/CustomFixedUpdate.h"

#include "engine/device/Clock.h"

#include <algorithm>
#include <stdexcept>

namespace Tavro {

CustomFixedUpdate::CustomFixedUpdate(float timeStep, Callback callback) : callback(std::move(callback)) {
    if (timeStep <= 0) throw std::invalid_argument("TimeStep needs to be greater than 0");
    if (!this->callback) throw std::invalid_argument("CustomFixedUpdate needs a valid callback");
    SetDeltaTime(timeStep);
}

CustomFixedUpdate::CustomFixedUpdate(float timeStep, Callback callback, float maxAllowedTimeStep,
                                     const Engine::Clock& clock)
    : CustomFixedUpdate(timeStep, std::move(callback)) {
    this->maxAllowedTimeStep = maxAllowedTimeStep;
    this->clock = &clock;
}

void CustomFixedUpdate::SetDeltaTime(float seconds) {
    // A step of 0 would never lift the timer, and the loop in Update wouldn't end.
    fixedTimeStep = std::max(seconds, 1e-6f);
}

void CustomFixedUpdate::Update(float frameSeconds) {
    timer -= frameSeconds;
    bool limited = clock && maxAllowedTimeStep > 0;
    double limit = limited ? clock->Steady() + maxAllowedTimeStep : 0;
    while (timer < 0 && !(limited && clock->Steady() >= limit)) {
        callback(fixedTimeStep);
        timer += fixedTimeStep;
    }
}

} // namespace Tavro
