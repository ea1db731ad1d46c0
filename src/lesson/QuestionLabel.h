#pragma once

#include "ui/theme/Build.h"

namespace Tavro::UI {

/// The question over an exercise. A long one gets smaller letters. `top` is where its two lines may begin.
Label& QuestionLabel(Build b, float top = 119.5f);

} // namespace Tavro::UI
