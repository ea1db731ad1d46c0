#pragma once

#include "Course.h"

namespace Tavro::SandboxParts {

/// The app can't show every exercise mode yet. In place of the others, the learner types or hears sentences
/// of theirs, so that each lesson can be played. Add a mode to the list in the .cpp once the app has it.
void ReplaceNewModes(Course& course);

} // namespace Tavro::SandboxParts
