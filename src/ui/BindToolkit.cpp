/*
 * Registers the whole toolkit by handing one container in turn to the binders of theme, screens,
 * controls, overlays and widgets.
 */
#include "ui/BindToolkit.h"

#include "ui/controls/BindControls.h"
#include "ui/overlays/BindOverlays.h"
#include "ui/screens/BindScreens.h"
#include "ui/theme/BindTheme.h"
#include "ui/widgets/BindWidgets.h"

namespace Tavro::UI {

void BindToolkit(Container& container) {
    BindTheme(container);
    BindScreens(container);
    BindControls(container);
    BindOverlays(container);
    BindWidgets(container);
}

} // namespace Tavro::UI
