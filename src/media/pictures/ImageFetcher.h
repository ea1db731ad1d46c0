#pragma once

#include "core/log/Logger.h"
#include "core/util/GenericCache.h"
#include "engine/device/Platform.h"
#include "engine/net/DownloadQueue.h"
#include "ui/Engine.h"

namespace Engine {
class HttpClient;
}

namespace Tavro {
class ProxyResolver;
}

namespace Tavro::UI {

/// Downloads the bytes of pictures and keeps them in memory for some minutes.
class ImageFetcher {
public:
    /// For a picture that is to be seen now. What isn't a picture is an error, which isn't kept.
    Stream<SharedBytes> GetImage(const std::string& url);
    /// To have a picture at hand later, it is enough to subscribe. It comes after all others.
    Stream<SharedBytes> Preload(const std::string& url);
    /// A picture that is being preloaded is to be seen soon.
    void Hurry(const std::string& url) { downloads.PutFirst(url); }

private:
    static constexpr Logger log = LogFactory::Create<ImageFetcher>();

    Stream<SharedBytes> FetchImage(const std::string& url);

    Inject<ImageCache> cache;
    Inject<HttpClient> http;
    Inject<ProxyResolver> proxy;
    Inject<Clock> clock;
    Inject<Platform> platform;
    Engine::DownloadQueue downloads{*http, *clock, platform->IsIPhone() ? 2 : 1};
};

} // namespace Tavro::UI
