#pragma once

#include "engine/draw/Colour.h"
#include "engine/scene/Component.h"

#include <vector>

namespace Engine {

/// A handful of half discs that fly up from the middle of the node, turn and fall. Equal seeds fly alike.
class Burst : public Component {
public:
    struct Look {
        std::vector<Colour> colours;
        int count = 36;
        float size = 10;   ///< width of the largest
        float reach = 160; ///< how far they get to the sides
        float seconds = 1.2f;
        unsigned seed = 1;
    };

    explicit Burst(Look look) : look(std::move(look)) {}

    /// Starts it, or starts it anew. Over when the tween is.
    Tween Fire();

private:
    void Draw(Painter& painter) const override;
    Rect DrawnBox() const override;

    Look look;
    float progress = 1;
    TweenSlot flight;
};

} // namespace Engine
