#pragma once

#include "engine/reactive/Stream.h"

namespace Tavro {

/// How the client gets new tokens after a 401. The session's token lifecycle does it.
struct TokenRenewal {
    virtual ~TokenRenewal() = default;
    /// Ends once the tokens are as new as they can be: whatever is refused then, is refused for good. Fails
    /// when nobody knows, since the exchange got no answer.
    virtual Engine::Stream<Engine::Done> Renew() = 0;
};

} // namespace Tavro
