#pragma once

#include "engine/scene/Component.h"
#include "ui/Engine.h"

#include <functional>

namespace Tavro::UI {

/// Plays the same movement round after round, but only while its node is in sight: what has been scrolled
/// away costs no frames.
class RoundsInSight : public Component {
public:
    /// `round` makes each one anew. Takes the place of what was played before.
    void Begin(std::function<Tween()> round);
    void Stop();
    /// Lets the round under way come to its end. Out of sight there is none.
    void StopAfterRound();

private:
    void OnCreated() override;
    void OnDisabled() override;
    void Draw(Painter& painter) const override;

    std::function<Tween()> nextRound;
    bool isLast = false;
    Event<> seen;
    TweenSlot round;
};

} // namespace Tavro::UI
