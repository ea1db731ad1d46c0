#pragma once

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/services/BackendEvents.h"

namespace Tavro {

/// Sends the events of core/ as requests of the backend client.
class BackendEventsImpl : public BackendEvents {
public:
    Engine::Stream<std::string> SendMobileError(MobileError error) override;
    const Engine::Property<bool>& RequestInProgress() const override { return requests->RequestInProgress(); }

private:
    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
};

} // namespace Tavro
