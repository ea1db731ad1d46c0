#pragma once

#include "engine/layout/ScrollArea.h"
#include "ui/Tell.h"

namespace Tavro::UI {

/// Catches all touches in its node and shows nothing.
class EmptyUiRaycastBlocker : public TouchArea {
public:
    EmptyUiRaycastBlocker() : TouchArea({0, 0}) {}
};

/// Tells others when its node comes and goes.
class OnEnabledListener : public Component {
public:
    struct Data {
        std::function<void()> onEnabledAction;
        std::function<void()> onDisableAction;
    };
    void SetData(Data next) { data = std::move(next); }

private:
    void OnEnabled() override { Tell(data.onEnabledAction); }
    void OnDisabled() override { Tell(data.onDisableAction); }
    Data data;
};

/// Tells others of the drags on its node. Stands there after a `ScrollArea`, which has let go when it tells
/// of the end. A drag along the other axis, which the area passes on, isn't one of them.
class DragListener : public Component, public DragHandler {
public:
    struct Data {
        std::function<void()> onBegin;
        std::function<void()> onEnd;
    };
    void SetData(Data next) { data = std::move(next); }

private:
    void OnBeginDrag(Pointer&) override {
        auto* area = node.Get<ScrollArea>();
        if (!area || area->Dragging()) Tell(data.onBegin);
    }
    void OnDrag(Pointer&) override {}
    void OnEndDrag(Pointer&) override { Tell(data.onEnd); }
    Data data;
};

} // namespace Tavro::UI
