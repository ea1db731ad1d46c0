#include "ui/controls/BindControls.h"

#include "engine/scene/Factory.h"
#include "ui/controls/ButtonTextIcon.h"
#include "ui/controls/ClickIndicator.h"
#include "ui/controls/IconBadges.h"
#include "ui/controls/InputFieldPrimary.h"
#include "ui/controls/OptionButton.h"
#include "ui/controls/RatingBar.h"
#include "ui/controls/Switch.h"
#include "ui/controls/TextArea.h"

namespace Tavro::UI {

void BindControls(Container& container) {
    BindTemplate<ButtonText>(container);
    BindTemplate<ButtonTextIcon>(container);
    BindTemplate<ClickIndicatorPrimary>(container);
    BindTemplate<ClickIndicatorSecondary>(container);

    BindTemplate<OptionButton>(container, "Fixed", OptionButton::Template::Fixed);
    BindTemplate<OptionButton>(container, "Stretch", OptionButton::Template::Stretch);
    BindTemplate<OptionButton>(container, "Wide", OptionButton::Template::Wide);

    BindTemplate<InputFieldPrimaryGeneric>(container);
    BindTemplate<InputFieldPrimaryPassword>(container);
    BindTemplate<TextAreaPrimary>(container);
    BindTemplate<SwitchBasic>(container);
    BindTemplate<SwitchBasicText>(container);
    BindTemplate<RatingBar>(container);

    BindTemplate<IconBadgeCompleteTick>(container);
    BindTemplate<IconBadgeToggle>(container);
    BindTemplate<IconBadgeToggle>(container, "QuestionnaireToggle", IconBadgeToggle::Template::Name);
    BindTemplate<IconSeal>(container);
    BindTemplate<IconSeal>(container, "ProofProgress", "medal");
}

} // namespace Tavro::UI
