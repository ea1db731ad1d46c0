#pragma once

#include "ui/theme/Build.h"

namespace Tavro::UI {

/// Says that the held button can be slid away: an arrow to the left and a few words.
Engine::Group& SlideHint(Build place, std::string_view markup);

} // namespace Tavro::UI
