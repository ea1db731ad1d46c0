#pragma once

#include "engine/input/Pointer.h"
#include "ui/Engine.h"

#include <functional>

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
    static void Tell(std::function<void()> action) {
        if (action) action();
    }
    void OnEnabled() override { Tell(data.onEnabledAction); }
    void OnDisabled() override { Tell(data.onDisableAction); }
    Data data;
};

/// Tells others that a drag begins. Stands on the node that is dragged, beside its `ScrollArea`.
class OnDragBeginListener : public Component, public DragHandler {
public:
    struct Data {
        std::function<void()> onDraggedAction;
    };
    void SetData(Data next) { data = std::move(next); }

private:
    void OnBeginDrag(Pointer&) override {
        if (auto action = data.onDraggedAction) action();
    }
    void OnDrag(Pointer&) override {}
    Data data;
};

/// Tells others that a drag has ended, once the `ScrollArea` beside it has let go. One along the other axis,
/// which the area passes on, isn't its drag.
class OnDragEndListener : public Component, public DragHandler {
public:
    struct Data {
        std::function<void()> onDragEnd;
    };
    void SetData(Data next) { data = std::move(next); }

private:
    void OnDrag(Pointer&) override {}
    void OnEndDrag(Pointer&) override {
        if (auto action = data.onDragEnd) action();
    }
    Data data;
};

} // namespace Tavro::UI
