#pragma once

#include "core/preferences/TutorialType.h"

#include <string_view>

namespace Tavro::UI {

/// What a learner is told before the first item of a mode.
struct IntroScreenDataEntry {
    TutorialType type{};
    std::string_view image; ///< one of the drawings
    const char* title = ""; ///< English, marked with `Tr`
    const char* description = "";
};

} // namespace Tavro::UI
