/*
 * Turns an app error into a backend event and sends it with the client's event operation. The call
 * goes out under the name "send-event" through the request factory, which also supplies the
 * progress reported here. The caller receives the answer as JSON text.
 */
#include "client/BackendEventSender.h"

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "model/service/BackendEvents.h"

namespace Tavro {

BackendEventSender::BackendEventSender() = default;
BackendEventSender::~BackendEventSender() = default;

Engine::Stream<std::string> BackendEventSender::SendMobileError(MobileError error) {
    using namespace Model;
    // Only the part that belongs to the event type is filled.
    auto event = Make(SendEventRequest{
        .eventType = SendEventRequestEventType::MobileError,
        .mobileError = Make(SendEventRequestMobileError{.uuid = error.uuid,
                                                        .errorType = error.errorType,
                                                        .errorCode = error.errorCode,
                                                        .errorMessage = error.errorMessage,
                                                        .screenName = error.screenName,
                                                        .sceneName = error.sceneName}),
    });
    return requests->Create("send-event", client->Create().EventApi().SendEventWithHttpInfoAsync(event))
        .Map([](const Any& answer) { return answer.Json(); });
}

// The factory keeps this state; the sender has none of its own.
const Engine::Property<bool>& BackendEventSender::RequestInProgress() const {
    return requests->RequestInProgress();
}

} // namespace Tavro
