#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
}

namespace Tavro::UI {

/// Drawings, animation times and their speed-up.
void BindTheme(Container& container);

} // namespace Tavro::UI
