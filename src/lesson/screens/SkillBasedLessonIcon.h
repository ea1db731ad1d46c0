#pragma once

#include "core/localisation/LocalizationContext.h"
#include "model/content/Shared.h"
#include "ui/View.h"

namespace Tavro::UI {

class Sparkle;

/// The icon of a skill area: small with its name beside it, or large and alone. Stands on Night.
class SkillBasedLessonIcon : public View {
public:
    enum class Size { Small, Large };
    explicit SkillBasedLessonIcon(Size size = Size::Small) : size(size) {}

    void SetData(Model::SkillArea skillArea);

private:
    void Look(Build b) override;

    Inject<LocalizationContext> localizationContext;
    Size size;
    Handle<Icon> icon;
    Handle<Sparkle> sparkle; ///< for role-plays
    Handle<Label> text;      ///< missing on the large one
};

} // namespace Tavro::UI
