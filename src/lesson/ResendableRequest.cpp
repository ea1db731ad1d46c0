#include "lesson/ResendableRequest.h"

#include "core/util/Errors.h"

namespace Tavro {

void ResendableRequest::Send(Call newCall) {
    Pause();
    call = std::move(newCall);
    Resume();
}

void ResendableRequest::Pause() {
    listening.End(); // first: a cancelled request isn't answered
    cancellation.Cancel();
}

void ResendableRequest::Resume() {
    if (!call || !cancellation.Cancelled()) return; // done, or still under way
    cancellation = {};
    requests.Create(name, call(cancellation))
        .Subscribe(
            listening,
            [this](auto&) {
                log.Information("sent {request}", name);
                call = nullptr;
            },
            [this](std::exception_ptr error) {
                log.Error("{request} failed: {status} {message}", name, StatusOf(FindStatusError(error)),
                          MessageOf(error));
                call = nullptr;
            },
            [this] { call = nullptr; });
}

} // namespace Tavro
