#pragma once

#include "engine/scene/Node.h"
#include "ui/Engine.h"

namespace Tavro::UI {

// What the automatic player does on a personalised dashboard.

/// Not while a change is told, nor when something lies over the page.
bool TakesTouches(const Node& dashboard);
/// False when none can be taken.
bool TapNextLesson(const Node& dashboard);
/// Where no lesson comes next: the card of some pages to read, or the button that a finished day or week
/// leaves.
void PressWayOn(const Node& dashboard);
/// In such pages, which lie over the dashboard.
void LeafOn(const Node& dashboard);

} // namespace Tavro::UI
