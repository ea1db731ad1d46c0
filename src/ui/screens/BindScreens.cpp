#include "ui/screens/BindScreens.h"

#include "engine/scene/Factory.h"
#include "ui/screens/PopupCanvas.h"
#include "ui/screens/SlidingScreenContainer.h"

namespace Tavro::UI {

void BindScreens(Container& container) {
    container.Bind<TavroEventSystem>().One();
    container.Bind<Layers>().One();
    container.Bind<PopupCanvas>().One();
    BindTemplate<SlidingScreenContainer>(container);
}

} // namespace Tavro::UI
