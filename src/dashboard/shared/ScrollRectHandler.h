#pragma once

#include "engine/input/Pointer.h"
#include "ui/Engine.h"

#include <functional>

namespace Tavro::UI {

/// Tells when the learner begins to drag a scroll area, and when they tap it. Stands in the area's own node.
class ScrollRectHandler : public Component, public DragHandler, public ClickHandler {
public:
    struct Data {
        std::function<void()> dragged;
        std::function<void()> onClick;
    };
    void SetData(Data next) { data = std::move(next); }

    void OnBeginDrag(Pointer&) override { Tell(data.dragged); }
    void OnDrag(Pointer&) override {}
    void OnPointerClick(Pointer&) override { Tell(data.onClick); }

private:
    static void Tell(std::function<void()> callback) {
        if (callback) callback();
    }
    Data data;
};

} // namespace Tavro::UI
