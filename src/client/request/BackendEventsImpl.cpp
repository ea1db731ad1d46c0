#include "client/request/BackendEventsImpl.h"

#include "model/service/BackendEvents.h"

namespace Tavro {

using namespace Model;

Engine::Stream<std::string> BackendEventsImpl::SendMobileError(MobileError error) {
    auto payload = Make(SendEventRequestMobileError{.uuid = error.uuid,
                                                    .errorType = error.errorType,
                                                    .errorCode = error.errorCode,
                                                    .errorMessage = error.errorMessage,
                                                    .screenName = error.screenName,
                                                    .sceneName = error.sceneName});
    auto request =
        Make(SendEventRequest{.eventType = SendEventRequestEventType::MobileError, .mobileError = payload});
    return requests->Create("send-event", client->Create().EventApi().SendEventWithHttpInfoAsync(request))
        .Map([](const Any& answer) { return answer.Json(); });
}

} // namespace Tavro
