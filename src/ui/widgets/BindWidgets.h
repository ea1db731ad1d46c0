#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
}

namespace Tavro::UI {

/// Bars, pickers, lists and the other parts that pages are furnished with.
void BindWidgets(Container& container);

} // namespace Tavro::UI
