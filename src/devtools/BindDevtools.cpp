#include "devtools/BindDevtools.h"

#include "core/settings/BuildSettings.h"
#include "devtools/player/DebugAutoPlayer.h"
#include "devtools/touches/TouchIndicatorsCheck.h"

namespace Tavro::UI {

void BindDevtools(Container& container) {
    container.Bind<DebugAutoPlayer>().One();
    BindTemplate<TouchIndicators>(container);
    auto touches = container.Bind<TouchIndicatorsCheck>().One();
    if (container.Get<const BuildSettings>()->isDebugMode)
        touches.OnStart([](auto& check) { check.CheckWhetherToShowTouchIndicators(); });
}

} // namespace Tavro::UI
