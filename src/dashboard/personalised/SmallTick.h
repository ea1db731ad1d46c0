#pragma once

#include "ui/View.h"

namespace Tavro::UI {

/// The green tick badge, small enough for the line of a week. It can't be seen before it appears.
class SmallTick : public View {
public:
    explicit SmallTick(float size) : size(size) {}

    /// Larger at first. `sound` comes with the badge.
    Tween Appear(std::function<void()> sound);
    void ShowAtOnce();
    Tween Vanish(float seconds);

private:
    void Look(Build b) override;

    float size;
    Handle<Engine::Group> fade;
    Handle<Node> badge;
};

/// The tick badge in another size. On white, so that no line shows through its ring.
Node& TickOnLine(Build b, float size);

} // namespace Tavro::UI
