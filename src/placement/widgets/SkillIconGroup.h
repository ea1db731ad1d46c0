#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/View.h"

#include <vector>

namespace Tavro::UI {

/// The parts of the language that a test looks at, each with its icon.
class SkillIconGroup : public View {
public:
    /// The names of the skill areas in English, in the order of their numbers. There is room for six.
    using Data = std::vector<std::string>;
    void SetData(const Data& titles);

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localization;
};

} // namespace Tavro::UI
