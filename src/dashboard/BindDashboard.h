#pragma once

#include "ui/Engine.h"

namespace Engine {
class Container;
class Scenes;
} // namespace Engine

namespace Tavro::UI {

void BindDashboard(Container& container);
void RegisterDashboardScenes(Scenes& scenes);

} // namespace Tavro::UI
