#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
}

namespace Tavro::UI {

/// Everything in this folder. The device, the core's services, the client and the toolkit are bound before.
void BindMedia(Container& container);

} // namespace Tavro::UI
