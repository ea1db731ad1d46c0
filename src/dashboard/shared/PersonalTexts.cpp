#include "dashboard/shared/PersonalTexts.h"

#include "core/text/TextUtilities.h"
#include "engine/text/Markup.h"

namespace Tavro::UI {

using TextUtilities::ReplaceAll;

std::string PersonalText(std::string text, const std::optional<Learner>& learner,
                         std::optional<int> programDay) {
    ReplaceAll(text, "#PROGRAM_DAY#", programDay ? std::to_string(*programDay) : "");
    ReplaceAll(text, "#FIRST_NAME#", "{0}");
    ReplaceAll(text, "{username}", "{0}");
    // Last, so that no placeholder is looked for within a name.
    ReplaceAll(text, "{0}", learner ? Engine::EscapeMarkup(learner->firstName) : "");
    return text;
}

} // namespace Tavro::UI
