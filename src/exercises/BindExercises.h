#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
}

namespace Tavro::UI {

/// The exercise modes that the app can show.
void BindExercises(Container& container);

} // namespace Tavro::UI
