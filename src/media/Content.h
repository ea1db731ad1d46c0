#pragma once

#include "engine/net/Http.h"
#include "ui/Engine.h"

#include <string>

namespace Tavro {
struct HeldConfiguration;
}

namespace Tavro::UI {

/// Where the content server is; empty before the configuration came.
std::string ContentBase(const HeldConfiguration& configuration);

/// The address of something that the content names by an address or by a path on the content server.
std::string ContentAddress(const HeldConfiguration& configuration, const std::string& reference);

/// Why an answer is of no use; empty for a whole one.
std::string ProblemOf(const HttpResponse& response);

} // namespace Tavro::UI
