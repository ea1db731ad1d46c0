#pragma once

#include "engine/layout/Geometry.h"
#include "engine/scene/Component.h"
#include "ui/Engine.h"

namespace Engine {
struct ScreenShape;
}

namespace Tavro::UI {

/// What a thing keeps its distance to on screens of another height than the drawn one.
enum class Hold {
    Column,      ///< the top of what it stands in
    Top,         ///< the top safe edge
    Bottom,      ///< the bottom safe edge
    TopBottom,   ///< both: it stretches
    Rising,      ///< the same, but rises on screens that would leave it less room than drawn
    Centre,      ///< the block of an exercise in the middle of the screen
    TopCentre,   ///< the top safe edge, and with its end that block: it stretches
    CentreBottom ///< that block, and with its end the bottom safe edge: it stretches, below one of those
};

/// From `top` downwards.
struct Span {
    float top;
    float height;

    bool operator==(const Span&) const = default;
};

/// Where a thing of the drawn screens, which are 812 high, stands on a screen of this height with these safe
/// edges. What reaches the drawn screen's own edge reaches every screen's edge, so a picture behind the
/// status bar has no gap above it.
Span OnScreen(Span drawn, Hold hold, float height, float safeTop, float safeBottom);

/// Keeps its node in such a place. The node's parent covers the screen.
class Held : public Component {
public:
    Held(Engine::Rect drawn, Hold hold) : drawn(drawn), hold(hold) {}

private:
    void OnCreated() override;
    void Place(const ScreenShape& screen);

    Engine::Rect drawn; ///< `y` from the top
    Hold hold;
};

/// The distances of the safe edges from the screen's, in canvas units.
Edges SafeEdges(const ScreenShape& screen);

} // namespace Tavro::UI
