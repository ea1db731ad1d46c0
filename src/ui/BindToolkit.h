#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
}

namespace Tavro::UI {

/// Everything in this folder. Sounds, pictures and the core's services are the composition's to bind.
void BindToolkit(Container& container);

} // namespace Tavro::UI
