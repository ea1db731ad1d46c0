#include "lesson/ResendableRequest.h"

#include "core/util/Errors.h"

namespace Tavro {

void ResendableRequest::Send(Call call) {
    Pause();
    request = requests.Create(name, Engine::Stream<Engine::Done>::Of({}).Then(
                                        [this, call](Engine::Done) { return call(cancellation); }));
    Resume();
}

void ResendableRequest::Pause() {
    listening.End(); // first: a cancelled request isn't answered
    cancellation.Cancel();
}

void ResendableRequest::Resume() {
    if (!request || !cancellation.Cancelled()) return; // done, or still under way
    cancellation = {};
    request->Subscribe(listening, [this](const Engine::Outcome<Answer>& outcome) {
        request.reset();
        if (outcome.value) log.Information("sent {request}", name);
        if (outcome.error)
            log.Error("{request} failed: {status} {message}", name, StatusOf(FindStatusError(outcome.error)),
                      MessageOf(outcome.error));
    });
}

} // namespace Tavro
