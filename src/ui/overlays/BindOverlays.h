#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
}

namespace Tavro::UI {

/// Popups, sheets, tooltips and the spinner.
void BindOverlays(Container& container);

} // namespace Tavro::UI
