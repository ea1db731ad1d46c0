#pragma once

#include "core/services/OutsideServices.h"
#include "core/util/Enumeration.h"
#include "engine/device/Console.h"
#include "engine/device/Platform.h"
#include "engine/inject/Inject.h"

namespace Tavro {

/// Whether Google Play services, which much of an Android phone's outside world needs, can be used.
class GooglePlayServicesCheck {
public:
    // Google's own codes and names.
    enum class ConnectionResult {
        UNKNOWN = -1,
        SUCCESS,
        SERVICE_MISSING,
        SERVICE_VERSION_UPDATE_REQUIRED,
        SERVICE_DISABLED,
        SIGN_IN_REQUIRED,
        INVALID_ACCOUNT,
        RESOLUTION_REQUIRED,
        NETWORK_ERROR,
        INTERNAL_ERROR,
        SERVICE_INVALID,
        DEVELOPER_ERROR,
        LICENSE_CHECK_FAILED,
        CANCELED = 13,
        TIMEOUT,
        INTERRUPTED,
        API_UNAVAILABLE,
        SIGN_IN_FAILED,
        SERVICE_UPDATING,
        SERVICE_MISSING_PERMISSION,
        RESTRICTED_PROFILE,
        RESOLUTION_ACTIVITY_NOT_FOUND = 22,
        API_DISABLED,
        API_DISABLED_FOR_CONNECTION,
        DRIVE_EXTERNAL_STORAGE_REQUIRED = 1500,
    };
    friend EnumTable TableOf(ConnectionResult);

    /// Always a success on anything but Android.
    ConnectionResult CheckGooglePlayServices();

private:
    Engine::Inject<OutsideServices> services;
    Engine::Inject<Engine::Platform> platform;
    Engine::Inject<Engine::Console> console;
};

} // namespace Tavro
