/*
 * Registers a template each for the text button, the icon button and the two click indicators, so
 * the container can make them.
 */
#include "ui/controls/BindControls.h"

#include "engine/scene/Factory.h"
#include "ui/controls/ButtonTextIcon.h"
#include "ui/controls/ClickIndicator.h"

namespace Tavro::UI {

void BindControls(Container& container) {
    BindTemplate<ButtonText>(container);
    BindTemplate<ButtonTextIcon>(container);
    BindTemplate<ClickIndicatorPrimary>(container);
    BindTemplate<ClickIndicatorSecondary>(container);
}

} // namespace Tavro::UI
