#pragma once

#include "engine/layout/SizeListener.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>

namespace Tavro::UI {

/// For what may be longer than drawn: a part that is higher than the box around it gets smaller letters, so
/// that it doesn't run into its neighbours. It keeps the box's whole width.
class ShrinkToFit : public Engine::Component {
    void OnCreated() override {
        node.Parent()->GetOrAdd<Engine::SizeListener>().resized.Subscribe(life, [this] { OnResized(); });
    }

    void OnResized() override {
        Vec2 room = node.Parent()->rect.Size();
        if (fits) scale = 1; // something else is shown
        float excess = node.rect.Height() * scale / room.y;
        fits = excess <= 1;
        // With smaller letters there are fewer lines, too.
        if (!fits) scale *= std::min(0.97f, 1 / std::sqrt(excess));
        node.rect.SetScale(scale);
        node.rect.SetWidth(room.x / scale); // leads here again until it fits
    }

    float scale = 1;
    bool fits = true;
};

} // namespace Tavro::UI
