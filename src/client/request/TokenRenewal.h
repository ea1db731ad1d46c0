#pragma once

#include "engine/reactive/Stream.h"
#include "model/record/Ref.h"

namespace Tavro::Model {
struct LoginResponse;
}

namespace Tavro {

/// How the client gets new tokens after a 401. The session's token lifecycle does it.
struct TokenRenewal {
    using Renewed = Engine::Stream<Model::Ref<Model::LoginResponse>>;

    virtual ~TokenRenewal() = default;
    /// Gives the answer with the new tokens, or fails; its error then takes the place of the 401.
    virtual Renewed RefreshForApiException() = 0;
    /// The same for the items of a lesson. Ends without a value when no renewal is due.
    virtual Renewed RefreshForExercise() = 0;
    /// Makes the new tokens those of all later requests.
    virtual void Store(const Model::Ref<Model::LoginResponse>& response) = 0;
};

} // namespace Tavro
