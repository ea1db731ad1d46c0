#pragma once

#include "engine/scene/Node.h"
#include "ui/Engine.h"

#include <filesystem>

namespace Tavro::UI::Playground {

/// Saves each page as a picture, as on a phone of 375 × 812 points.
void SaveShots(const std::filesystem::path& folder);

} // namespace Tavro::UI::Playground
