#pragma once

#include "core/services/BackendEvents.h"
#include "engine/inject/Inject.h"

namespace Tavro {

class ObservableRequestFactory;
class TavroClient;

/// Brings the events of the core services to the backend.
class BackendEventSender : public BackendEvents {
public:
    BackendEventSender();
    ~BackendEventSender() override;

    Engine::Stream<std::string> SendMobileError(MobileError error) override;
    const Engine::Property<bool>& RequestInProgress() const override;

private:
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<TavroClient> client;
};

} // namespace Tavro
