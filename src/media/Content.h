#pragma once

#include "engine/net/Http.h"
#include "engine/reactive/Stream.h"
#include "ui/Engine.h"

#include <string>

namespace Engine {
class HttpClient;
}

namespace Tavro {
struct HeldConfiguration;
}

namespace Tavro::UI {

/// Where the content server is; empty before the configuration came.
std::string ContentBase(const HeldConfiguration& configuration);

/// The address of something that the content names by an address or by a path on the content server.
std::string ContentAddress(const HeldConfiguration& configuration, const std::string& reference);

/// Sends a request on each subscription. Giving it up cancels the exchange.
Stream<HttpResponse> Download(HttpClient& http, HttpRequest request);

/// Why an answer is of no use; empty for a whole one.
std::string ProblemOf(const HttpResponse& response);

} // namespace Tavro::UI
