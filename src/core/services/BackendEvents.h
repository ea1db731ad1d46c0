#pragma once

#include "core/util/Uuid.h"
#include "engine/reactive/Property.h"
#include "engine/reactive/Stream.h"

#include <string>

namespace Tavro {

struct MobileError {
    Uuid uuid; ///< the server configuration's
    std::string errorType;
    int errorCode = 0;
    std::string errorMessage;
    std::string sceneName;
    std::string screenName;
};

/// How events reach the backend. The backend client is one.
struct BackendEvents {
    virtual ~BackendEvents() = default;
    /// The request "send-event"; gives the answer's text form.
    virtual Engine::Stream<std::string> SendMobileError(MobileError error) = 0;
    /// Whether any request is in flight.
    virtual const Engine::Property<bool>& RequestInProgress() const = 0;
};

} // namespace Tavro
