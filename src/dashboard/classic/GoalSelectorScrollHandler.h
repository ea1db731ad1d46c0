#pragma once

#include "engine/input/Pointer.h"
#include "ui/Engine.h"

#include <cmath>
#include <functional>

namespace Tavro::UI {

/// Tells when the learner takes hold of a strip that scrolls sideways, and when they let it go. Stands beside
/// its `ScrollArea`, and after it: that one knows the speed by then.
class GoalSelectorScrollHandler : public Component, public DragHandler {
public:
    struct Data {
        std::function<void()> onHeld;
        std::function<void()> onReleased;
    };
    void SetData(Data next) { data = std::move(next); }

private:
    void OnBeginDrag(Pointer& pointer) override {
        Vec2 way = pointer.position - pointer.start;
        // The other way it is the page that is dragged.
        if (std::abs(way.x) >= std::abs(way.y)) data.onHeld();
    }
    void OnDrag(Pointer&) override {}
    void OnEndDrag(Pointer&) override { data.onReleased(); }

    Data data;
};

} // namespace Tavro::UI
