#pragma once

#include "ui/theme/Build.h"

namespace Tavro::UI {

/// The band of tiles at the upper edge of a dashboard. It fades into the page.
Build TopTiles(Build page);

} // namespace Tavro::UI
