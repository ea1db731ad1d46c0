#pragma once

#include "core/services/Learner.h"

#include <optional>
#include <string>

namespace Tavro::UI {

/// A translated text that speaks to the learner: "{0}", "{username}" and "#FIRST_NAME#" are the first name,
/// "#PROGRAM_DAY#" the day's number. The name is shown as it was typed; without one, its place is empty.
///
///     title->SetText(PersonalText(localization->GetString(info->title), signedIn->CurrentLearner().Get()));
std::string PersonalText(std::string text, const std::optional<Learner>& learner,
                         std::optional<int> programDay = {});

} // namespace Tavro::UI
