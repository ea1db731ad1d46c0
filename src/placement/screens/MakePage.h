#pragma once

#include "placement/screens/ScreenStartingLevelBase.h"

namespace Tavro::UI {

/// The page for an item's type, filled. Its item has one.
Screen& MakePage(Node& parent, ScreenStartingLevelBase::Data data);

} // namespace Tavro::UI
