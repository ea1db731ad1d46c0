#pragma once

#include "client/request/ObservableRequestFactory.h"
#include "engine/net/Http.h"
#include "media/pictures/ImageUrlResolver.h"
#include "ui/ImageLoaderPrioritized.h"

#include <vector>

namespace Tavro::UI {

class ImageFetcher;

/// Makes pictures from addresses.
class ImageLoader {
public:
    virtual ~ImageLoader() = default;

    /// To give a load up, end the subscription.
    virtual Stream<DisposableSprite> LoadImage(const std::string& url) = 0;
    /// Whether the picture lies on the device.
    virtual bool HasLocal(const std::string& url) const = 0;
    /// Has the pictures in memory before anybody shows them.
    void Preload(const std::vector<Model::Ref<Model::Image>>& images);

protected:
    /// Downloads the picture. `store` gets the bytes on a worker, once they are known to be one.
    Stream<DisposableSprite> RequestImage(const std::string& url, ObservableRequestFactory::RequestType type,
                                          std::function<void(const std::string& bytes)> store = nullptr);

    Inject<ImageFetcher> fetcher;
    Inject<ImageUrlResolver> addresses;
    Inject<ObservableRequestFactory> requests;
    Inject<TavroAnalytics> analytics;
    Inject<Scheduler> scheduler;
    Inject<Clock> clock;
    Lifetime life;
};

/// For iPhones: every picture comes from the network, and at once.
class ImageLoaderDefault : public ImageLoader {
public:
    Stream<DisposableSprite> LoadImage(const std::string& url) override;
    bool HasLocal(const std::string&) const override { return false; }
};

} // namespace Tavro::UI
