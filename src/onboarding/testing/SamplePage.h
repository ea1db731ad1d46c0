#pragma once

#include "onboarding/questionnaire/ScreenQuestionV2.h"

namespace Tavro::UI {

/// What pages of the questionnaire ask for, after `BindMediaForSamples`.
void BindOnboardingForSamples(Container& container);

/// A page from its JSON, with the real texts and rules for a learner who has answered nothing yet. Nobody
/// hears its answers; whoever wants them adds callbacks.
ScreenQuestionV2::Data SamplePage(Container& container, std::string_view json);

} // namespace Tavro::UI
