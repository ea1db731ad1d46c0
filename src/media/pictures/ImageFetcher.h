#pragma once

#include "core/log/Logger.h"
#include "core/util/GenericCache.h"
#include "engine/net/Http.h"
#include "ui/Engine.h"

namespace Engine {
class HttpClient;
}

namespace Tavro {
class ProxyResolver;
}

namespace Tavro::UI {

/// Downloads the bytes of pictures and keeps them in memory for some minutes. To have a picture at hand
/// later, it is enough to subscribe.
class ImageFetcher {
public:
    /// What isn't a picture is an error, which isn't kept.
    Stream<SharedBytes> GetImage(const std::string& url);

private:
    static constexpr Logger log = LogFactory::Create<ImageFetcher>();

    Stream<SharedBytes> FetchImage(const std::string& url);

    Inject<ImageCache> cache;
    Inject<HttpClient> http;
    Inject<ProxyResolver> proxy;
};

} // namespace Tavro::UI
