#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
class Scenes;
} // namespace Engine

namespace Tavro::UI {

/// The starting-level test, and the flows of the first week.
void BindPlacement(Container& container);
/// The test's dashboards, and the scene of its lessons from version 4 on.
void RegisterPlacementScenes(Scenes& scenes);

} // namespace Tavro::UI
