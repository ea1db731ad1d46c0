#include "media/sounds/MuteSwitchUtil.h"

#include "core/log/Logger.h"

namespace Tavro::UI {

static const Logger log = LogFactory::Create<MuteSwitchUtil>();

bool MuteSwitchUtil::IsMuteSwitchOn() const {
    log.Warning("Muteswitch off");
    return false;
}

void MuteSwitchUtil::OnMuteStateChanged(std::string_view message) {
    if (onMute) onMute(message == "true");
    log.Information("Switch changed {state}", message);
}

} // namespace Tavro::UI
