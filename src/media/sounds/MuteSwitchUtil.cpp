/*
 * Answers that the phone is not muted and passes reported changes on to `onMute`, where any text
 * but exactly "true" counts as not muted.
 */
#include "media/sounds/MuteSwitchUtil.h"

namespace Tavro::UI {

bool MuteSwitchUtil::IsMuteSwitchOn() const {
    log.Warning("Muteswitch off");
    return false;
}

void MuteSwitchUtil::OnMuteStateChanged(std::string_view message) {
    if (onMute) onMute(message == "true");
    log.Information("Switch changed {state}", message);
}

} // namespace Tavro::UI
