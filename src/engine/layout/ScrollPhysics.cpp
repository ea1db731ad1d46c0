/*
 * Computes scroll offsets and speeds for one axis from the arguments alone, keeping no state. The
 * other functions rest on BeyondEdge, except for DraggedVelocity.
 */
#include "engine/layout/ScrollPhysics.h"

#include <algorithm>
#include <cmath>

namespace Engine {

float BeyondEdge(float offset, float range) {
    float beyond = offset - std::clamp(offset, 0.f, range);
    return std::abs(beyond) < 0.01f ? 0 : beyond; // rounding is no movement
}

float HeldOffset(float offset, float range, float window) {
    float beyond = BeyondEdge(offset, range);
    if (beyond == 0 || window <= 0) return offset - beyond;
    // Pulled 100 beyond a window of 100, content follows by about 35; the result nears the
    // window's size without reaching it.
    float reached = (1 - 1 / (std::abs(beyond) * 0.55f / window + 1)) * window;
    return offset - beyond + std::copysign(reached, beyond);
}

float DraggedVelocity(float velocity, float moved, float seconds) {
    if (seconds <= 0) return velocity;
    // A step of 0.02 s gives the new speed a weight of 0.2; from 0.1 s on it counts alone.
    return std::lerp(velocity, moved / seconds, std::min(1.f, seconds * 10));
}

ScrollState Glide(ScrollState from, float range, float seconds, bool elastic, float deceleration) {
    if (seconds <= 0) return from;
    float beyond = BeyondEdge(from.offset, range);
    if (beyond != 0 && elastic) {
        // A spring that is damped just enough not to swing.
        constexpr float stiffness = 20;
        float pull = from.velocity + stiffness * beyond;
        float fade = std::exp(-stiffness * seconds);
        float left = (beyond + pull * seconds) * fade;
        float velocity = (from.velocity - stiffness * pull * seconds) * fade;
        // Crossing the edge also counts as home, so a fast return stops there.
        bool home = left * beyond <= 0 || (std::abs(left) < 0.1f && std::abs(velocity) < 5);
        if (home) return {from.offset - beyond, 0};
        return {from.offset - beyond + left, velocity};
    }
    float velocity = from.velocity * std::pow(deceleration, seconds);
    // The exact distance under exponential slowing, which is why step length doesn't matter.
    // `deceleration` has to lie between 0 and 1, as its logarithm divides.
    float offset = from.offset + (velocity - from.velocity) / std::log(deceleration);
    if (std::abs(velocity) < 1) velocity = 0;
    if (!elastic && BeyondEdge(offset, range) != 0) return {std::clamp(offset, 0.f, range), 0};
    return {offset, velocity};
}

} // namespace Engine
