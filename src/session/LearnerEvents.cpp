#include "session/LearnerEvents.h"

#include "core/services/TavroEventAnalytics.h"
#include "core/util/Enumeration.h"
#include "session/state/LoginState.h"

namespace Tavro {

void LearnerEvents::Send(Model::SendEventRequest event) {
    log.Debug("Send event {kind}", Name(event.eventType));
    auto& api = client->Create().EventApi();
    if (!loginState->IsLoggedIn()) api.RemoveHeader(TavroClient::Authorization);
    auto call = api.SendEventWithHttpInfoAsync(Make(std::move(event)));
    auto request = requests->Create("send-event", std::move(call)).Map([](const Model::Any& answer) {
        return answer.Json();
    });
    // It may have to wait, and whoever signs in meanwhile has nothing to do with it.
    auto isOfAnother = [state = loginState.Shared(), learner = loginState->LearnerId().Get()] {
        return learner && state->LearnerId().Get() != learner;
    };
    queue->AddTask(Engine::Stream<Engine::Done>::Of({}).Then(
        [=](Engine::Done) { return isOfAnother() ? Engine::Stream<std::string>::Empty() : request; }));
}

} // namespace Tavro
