#pragma once

#include <filesystem>

namespace Tavro::UI::Playground {

/// Saves each page as a picture, as on a phone of 375 × 812 points.
void SaveShots(const std::filesystem::path& folder);

/// Shows them to be touched, until the window is closed.
void RunInWindow();

} // namespace Tavro::UI::Playground
