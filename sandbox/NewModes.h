#pragma once

#include "Course.h"

namespace Tavro::SandboxParts {

/// The app can't show every exercise mode yet. Take a mode off the list in the .cpp once the app has it.
void LeaveOutNewModes(Course& course);

} // namespace Tavro::SandboxParts
