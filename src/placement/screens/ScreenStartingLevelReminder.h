#pragma once

#include "placement/screens/ScreenStartingLevelInfoOptions.h"

namespace Tavro::UI {

/// Asks when the learner wants to be reminded of their practice.
class ScreenStartingLevelReminder : public ScreenStartingLevelInfoOptions {};

} // namespace Tavro::UI
