#pragma once

#include "core/services/ServiceCall.h"
#include "engine/reactive/Event.h"
#include "engine/reactive/Stream.h"

#include <optional>

namespace Tavro {

/// The way to all services outside the app. Each phone brings its own; elsewhere `ServiceRecorder` stands in.
class OutsideServices {
public:
    virtual ~OutsideServices() = default;

    /// Gives what the service answers at once; most calls have no answer.
    virtual std::optional<ServiceValue> Call(ServiceCall call) = 0;
    /// Makes the call when it is subscribed. Ends without a value when the service is absent.
    virtual Engine::Stream<ServiceValue> Ask(ServiceCall call) = 0;

    /// What a service tells by itself: who it is, what happened, and its values.
    Engine::Event<ServiceCall> told;
};

} // namespace Tavro
