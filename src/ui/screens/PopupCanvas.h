#pragma once

#include "engine/inject/Inject.h"
#include "engine/scene/Scenes.h"
#include "ui/Engine.h"

namespace Tavro::UI {

/// Where popups, sheets and the spinner stand: above every scene, and there when scenes change.
class PopupCanvas {
public:
    PopupCanvas() : parent(scenes->Persistent().AddChild("PopupCanvas")) { parent->rect.Fill(); }
    Node& Parent() const { return *parent; }

private:
    Inject<Scenes> scenes;
    Handle<Node> parent;
};

} // namespace Tavro::UI
