#pragma once

#include "ui/theme/Build.h"

namespace Tavro::UI {

/// The question over an exercise. A long one gets smaller letters.
Label& QuestionLabel(Build b);

} // namespace Tavro::UI
