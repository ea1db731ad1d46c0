#pragma once

#include "engine/scene/Node.h"
#include "ui/Engine.h"

namespace Tavro::UI {

// What the automatic player does on a personalised dashboard. False when there is nothing to press.

/// Not while a change is told, nor when something lies over the page.
bool TakesTouches(const Node& dashboard);
bool TapNextLesson(const Node& dashboard);
/// The button that a finished day or week leaves.
bool PressNextDay(const Node& dashboard);

} // namespace Tavro::UI
