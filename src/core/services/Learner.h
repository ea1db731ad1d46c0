#pragma once

#include "core/util/Uuid.h"
#include "engine/reactive/Property.h"

#include <optional>
#include <string>

namespace Tavro {

/// What outside services hear of the signed-in learner.
struct Learner {
    Uuid uuid;
    std::string firstName;
    std::string email;

    bool operator==(const Learner&) const = default;
};

/// Who is signed in. The session's login state is one.
struct SignedInLearner {
    virtual ~SignedInLearner() = default;
    virtual const Engine::Property<std::optional<Learner>>& CurrentLearner() const = 0;
};

/// What the core services read of the server's configuration. The session's configuration state is one.
struct ServerConfig {
    virtual ~ServerConfig() = default;
    /// All zeros before a configuration arrived.
    virtual Uuid ConfigUuid() const = 0;
    /// Empty before a configuration arrived.
    virtual std::string LearnerCountry() const = 0;
};

} // namespace Tavro
