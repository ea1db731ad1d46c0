#pragma once

namespace Engine {

/// How content moves behind a window, along one axis. The offset grows towards the content's end: 0 shows its
/// start, `range` its end. What is outside of that is beyond an edge.
struct ScrollState {
    float offset = 0;
    float velocity = 0; ///< units a second

    bool operator==(const ScrollState&) const = default;
};

/// How far `offset` is beyond the nearer edge; negative before the start.
float BeyondEdge(float offset, float range);

/// Where content stands that a finger wants at `offset`: beyond an edge it follows less and less, and never
/// leaves the window.
float HeldOffset(float offset, float range, float window);

/// The speed of content that a finger has moved by `moved`, evened out over some frames.
float DraggedVelocity(float velocity, float moved, float seconds);

/// Nobody holds the content: it slows down, and an elastic edge pulls it back. Gives the same way however
/// long the steps are. `deceleration` is the share of the speed that is left after a second.
ScrollState Glide(ScrollState from, float range, float seconds, bool elastic = true,
                  float deceleration = 0.135f);

} // namespace Engine
