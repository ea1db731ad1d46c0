#pragma once

#include "core/util/BoundAction.h"

namespace Tavro {

/// Where a tester goes who skips the questionnaire. It is for the developers' panel; builds without one never
/// call it.
struct SkipQuestionnaireHook {
    BoundAction<> onSignupComplete;
};

} // namespace Tavro
