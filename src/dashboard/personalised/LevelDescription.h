#pragma once

#include "model/service/PersonalizedDashboardV3.h"

#include <string>

namespace Tavro {
class LocalizationContext;
}

namespace Tavro::UI {

/// What a programme says of one of its levels, as markup.
struct LevelDescription {
    std::string title;
    std::string days; ///< or weeks: when it is the level's turn; may be empty
    std::string preview;
    std::string rest; ///< for whoever wants to know more; may be empty
    bool hasTick = true;
    bool done = false;
};

/// `first`: the programme's first level.
LevelDescription Describe(const Model::UserProgramItem& item, bool first, const LocalizationContext& texts);
LevelDescription Describe(const Model::UserProgramV3DetailItem& item, bool first,
                          const LocalizationContext& texts);

} // namespace Tavro::UI
