#pragma once

#include "Course.h"

namespace Tavro::SandboxParts {

/// The app can't show every exercise mode yet. In their place the learner types sentences of theirs, so that
/// each lesson can be played. Add a mode to the list here once the app has it.
void TypeInsteadOfNewModes(Lesson& lesson);

} // namespace Tavro::SandboxParts
