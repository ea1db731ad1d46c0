#pragma once

#include "engine/net/Http.h"
#include "engine/reactive/Stream.h"

namespace Engine {

class HttpClient;

/// Sends a request on each subscription. Giving it up cancels the exchange.
Stream<HttpResponse> Download(HttpClient& http, HttpRequest request);

} // namespace Engine
