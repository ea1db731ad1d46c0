#pragma once

#include "client/core/Cancellation.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/log/Logger.h"
#include "model/record/Any.h"

namespace Tavro {

/// A small message to the backend that the learner doesn't wait for. It is cancelled when the app leaves the
/// screen and sent again, unchanged, when it comes back; once it has an answer of any kind, it is done.
class ResendableRequest {
public:
    using Answer = Model::Any;
    /// Makes the request, anew for each time it is sent.
    using Call =
        std::function<Engine::Stream<Client::ApiResponse<Answer>>(const Client::Cancellation& cancellation)>;

    ResendableRequest(ObservableRequestFactory& requests, std::string name)
        : requests(requests), name(std::move(name)) {}

    /// Takes the place of the one under way.
    void Send(Call call);
    void Pause();
    void Resume();
    /// It has an answer of any kind, or was never sent.
    bool Done() const { return !request; }

private:
    static constexpr Logger log = LogFactory::Create<ResendableRequest>();

    ObservableRequestFactory& requests;
    std::string name;
    std::optional<Engine::Stream<Answer>> request; ///< while it is under way or paused
    Client::Cancellation cancellation;
    Engine::Lifetime listening;
};

} // namespace Tavro
