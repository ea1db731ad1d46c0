#pragma once

#include "ui/theme/Build.h"

namespace Tavro::UI {

/// A column of texts in the middle of its box, as high as it needs. Long texts get smaller letters.
Build CentredTexts(Build box, const Stack& column = {});

} // namespace Tavro::UI
