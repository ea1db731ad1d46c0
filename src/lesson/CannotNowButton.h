#pragma once

#include "lesson/QuietLink.h"

namespace Tavro::UI {

/// With this learners say that they can't listen or speak at the moment.
class CannotNowButton : public QuietLink {};

} // namespace Tavro::UI
