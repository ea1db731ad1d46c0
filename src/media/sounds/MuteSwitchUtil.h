#pragma once

#include "core/log/Logger.h"
#include "ui/Engine.h"

#include <functional>
#include <string_view>

namespace Tavro::UI {

/// The switch at the side of some phones that silences them. No system that the app runs on tells of it:
/// it is always off.
class MuteSwitchUtil {
public:
    std::function<void(bool muted)> onMute;

    void EnforceMuteSwitch() {}
    void StartDetection() {}
    void StopDetection() {}
    bool IsMuteSwitchOn() const;
    /// For the phone's own code: "true" or "false".
    void OnMuteStateChanged(std::string_view message);

private:
    static constexpr Logger log = LogFactory::Create<MuteSwitchUtil>();
};

} // namespace Tavro::UI
