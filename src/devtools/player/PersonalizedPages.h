#pragma once

#include "engine/scene/Node.h"
#include "ui/Engine.h"

namespace Tavro::UI {

// What the automatic player does on a personalised dashboard. False when there is nothing to press.
bool TapNextLesson(const Node& dashboard);
/// The button that a finished day or week leaves.
bool PressNextDay(const Node& dashboard);

} // namespace Tavro::UI
