#pragma once

#include "ui/screens/Layers.h"

namespace Tavro::UI {

/// Where popups, sheets and the spinner stand: above every scene, and there when scenes change.
class PopupCanvas {
public:
    Node& Parent() const { return layers->Get(Layer::Popups); }

private:
    Inject<Layers> layers;
};

} // namespace Tavro::UI
