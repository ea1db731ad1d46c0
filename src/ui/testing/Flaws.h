#pragma once

#include "engine/layout/Geometry.h"
#include "ui/Engine.h"

#include <string>
#include <vector>

namespace Engine {
class Node;
}

namespace Tavro::UI {

/// What a learner would stumble over below a node: texts that don't fit their place or have no Spanish, and
/// things too small to touch.
std::vector<std::string> Flaws(Node& top);

} // namespace Tavro::UI
