#pragma once

#include "model/record/Ref.h"

namespace Tavro::Model {
struct ConfigResponse;
}

namespace Tavro {

/// The last server configuration. The session holds it.
struct HeldConfiguration {
    virtual ~HeldConfiguration() = default;
    /// Nothing until the first one has arrived.
    virtual Model::Ref<Model::ConfigResponse> Current() const = 0;
};

} // namespace Tavro
