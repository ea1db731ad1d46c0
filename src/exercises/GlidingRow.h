#pragma once

#include "engine/layout/LinearGroup.h"
#include "engine/motion/Tween.h"
#include "ui/Engine.h"

#include <vector>

namespace Tavro::UI {

/// A row in which the others make room gently when one comes or goes.
class GlidingRow : public HorizontalGroup {
public:
    using HorizontalGroup::HorizontalGroup;

private:
    struct Glide {
        Handle<Node> item;
        float from, to;
    };

    void Place(Axis axis) override;
    void OnDisabled() override;
    float Way() const { return way; }
    void SetWay(float next);

    std::vector<Glide> glides; ///< of all that stand in the row
    float way = 1;
    TweenSlot gliding;
};

} // namespace Tavro::UI
