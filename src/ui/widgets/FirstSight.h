#pragma once

#include "engine/draw/Painter.h"
#include "engine/reactive/Property.h"
#include "engine/scene/Node.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// Knows whether its node was ever in sight. A page is made long before it slides in, and what invites the
/// learner counts from then.
class FirstSight : public Component {
public:
    Property<bool> seen;

private:
    void OnCreated() override {
        drawn.Subscribe(life, [this] { seen.Set(true); });
    }
    void Draw(Painter& painter) const override {
        bool onlyItsShadow = painter.Visible().Intersect(node.rect.Box()).Empty();
        if (!onlyItsShadow) drawn.Fire();
    }

    Event<> drawn;
};

} // namespace Tavro::UI
