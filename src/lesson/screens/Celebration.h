#pragma once

#include "ui/View.h"

namespace Engine {
class Burst;
class Picture;
} // namespace Engine

namespace Tavro::UI {

class IconBadgeCompleteTick;

/// What celebrations stand on.
inline constexpr BoxStyle celebrationPage{
    .gradient = Gradient{.from = Colours::air, .to = Colours::white, .end = 0.4f}};

/// A drawing that grows while the tick badge on it is drawn; then half discs rain from it.
class Celebration : public View {
public:
    /// `badge` is the middle of the badge on the drawing, from its upper left corner.
    Celebration(const char* drawing, Vec2 badge) : drawing(drawing), badge(badge) {}

    void Begin(float delay);
    /// The badge with its rim.
    Node& Tick() const { return *tick; }

private:
    void Look(Build b) override;

    const char* drawing;
    Vec2 badge;
    Handle<Picture> picture;
    Handle<Node> tick;
    Handle<IconBadgeCompleteTick> iconBadgeCompleteTick;
    Handle<Burst> halfDiscs;
    TweenSlot growth;
};

} // namespace Tavro::UI
