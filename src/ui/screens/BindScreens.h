#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
}

namespace Tavro::UI {

/// The container of screens, the input switch and the canvas for popups.
void BindScreens(Container& container);

} // namespace Tavro::UI
