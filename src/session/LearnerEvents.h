#pragma once

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/log/Logger.h"
#include "model/service/BackendEvents.h"

namespace Tavro {

class LoginState;
class TavroEventAnalytics;

/// Tells the backend what a learner does, also before there is an account. Events wait for their turn behind
/// what the learner waits for.
class LearnerEvents {
public:
    void Send(Model::SendEventRequest event);

private:
    static constexpr Logger log = LogFactory::Create<LearnerEvents>();
    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<TavroEventAnalytics> queue;
    Engine::Inject<LoginState> loginState;
};

} // namespace Tavro
