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
    queue->AddTask(requests->Create("send-event", std::move(call)).Map([](const Model::Any& answer) {
        return answer.Json();
    }));
}

} // namespace Tavro
