#include "devtools/BindDevtools.h"

#include "core/settings/BuildSettings.h"
#include "devtools/panel/TavroDebugPanel.h"
#include "devtools/player/DebugAutoPlayer.h"
#include "devtools/touches/TouchIndicatorsCheck.h"

namespace Tavro::UI {

void BindDevtools(Container& container) {
    container.Bind<DebugAutoPlayer>().One();
    container.Bind<TavroDebugPanel>().By<TavroDebugPanel>([](Container& c) {
        auto& panel = Build(c.Get<Layers>()->Get(Layer::DebugPanel)).Add<TavroDebugPanel>();
        return std::shared_ptr<TavroDebugPanel>(std::shared_ptr<void>(), &panel); // its node owns it
    });
    BindTemplate<TouchIndicators>(container);
    auto touches = container.Bind<TouchIndicatorsCheck>().One();
    if (container.Get<const BuildSettings>()->isDebugMode)
        touches.OnStart([](auto& check) { check.CheckWhetherToShowTouchIndicators(); });
}

} // namespace Tavro::UI
