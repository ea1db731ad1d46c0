#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
}

namespace Tavro::UI {

/// Factories of buttons, badges, fields and other controls.
void BindControls(Container& container);

} // namespace Tavro::UI
