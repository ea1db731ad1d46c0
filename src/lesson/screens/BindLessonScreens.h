#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
}

namespace Tavro::UI {

/// The pages around the items. Each is made anew whenever it is shown.
void BindLessonScreens(Container& container);

} // namespace Tavro::UI
