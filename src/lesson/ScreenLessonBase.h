#pragma once

#include "core/localisation/LocalizationContext.h"
#include "ui/screens/Screen.h"

namespace Tavro::UI {

/// What the pages around a lesson have in common: splashes, end screens, mastery.
class ScreenLessonBase : public Screen {
protected:
    /// English words of new content and of the review part on Night.
    static constexpr const char* contentEmphasis = "#86B8E6";
    static constexpr const char* revisionEmphasis = "#FF9090";

    /// A point of the backend's lists as markup, with what it stresses in `color`, or as it is.
    std::string ReplaceTags(std::string text, std::string_view color, bool stripTags = false) const;

    Inject<TagReplacer> tagReplacer;
    Inject<LocalizationContext> localizationContext;
};

} // namespace Tavro::UI
