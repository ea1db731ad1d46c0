#pragma once

#include "core/log/Logger.h"
#include "engine/device/Browser.h"
#include "engine/device/Permissions.h"
#include "engine/device/Store.h"
#include "engine/inject/Inject.h"
#include "ui/Engine.h"

#include <functional>

namespace Tavro::UI {

/// Whether the app may record.
class MicrophoneRequest {
public:
    enum class MicrophoneAccess {
        Undefined = 0, ///< the learner was never asked
        NoAccess = 1,
        AccessGiven = 2,
    };
    MicrophoneAccess GetMicrophoneAccess() const;
    bool IsPermittedToRecord() const { return GetMicrophoneAccess() == MicrophoneAccess::AccessGiven; }
    /// Has the system ask, unless it was granted already. Either callback may be empty.
    void RequestMicrophone(std::function<void()> granted, std::function<void()> denied);
    /// Opens the app's page in the system's settings.
    void TryOpenSettings();

private:
    static constexpr Logger log = LogFactory::Create<MicrophoneRequest>();

    Inject<Store> store;
    Inject<Permissions> permissions;
    Inject<Browser> browser;
};

} // namespace Tavro::UI
