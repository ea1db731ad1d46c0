#pragma once

#include "ui/theme/Build.h"

namespace Tavro::UI {

/// The top of a dashboard's page: a column for its texts, below the menu button. Behind it a band of tiles
/// fades into the page.
Build HeaderOnTiles(Build page);

} // namespace Tavro::UI
