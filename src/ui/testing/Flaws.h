#pragma once

#include "engine/layout/Geometry.h"
#include "ui/Engine.h"

#include <string>
#include <vector>

namespace Engine {
class Node;
class TestStage;
} // namespace Engine

namespace Tavro::UI {

/// What a learner would stumble over below a node: texts that don't fit their place or have no Spanish, and
/// things too small to touch.
std::vector<std::string> Flaws(Node& top);
/// Texts that stand on another one.
std::vector<std::string> Overlaps(Engine::TestStage& stage);

} // namespace Tavro::UI
