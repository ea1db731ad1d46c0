#pragma once

#include "core/log/Logger.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Lifetime.h"
#include "ui/ImageLoaderPrioritized.h"

#include <list>
#include <map>

namespace Tavro {
class TavroAnalytics;
}

namespace Tavro::UI {

class ImageLoader;

class ImageLoaderPrioritizedImpl : public ImageLoaderPrioritized {
public:
    static constexpr int maxWorkerCount = 2;

    bool LoadImagePrioritized(const std::string& url, bool isPriority, OnImageLoaded loaded,
                              OnError failed) override;
    void Prioritize(const std::string& url, bool isPriority) override;
    void ReduceUrlRefCount(const std::string& url) override;
    bool UrlContainsNoSubscriptions(const std::string& url) const override;

private:
    static constexpr Logger log = LogFactory::Create<ImageLoaderPrioritizedImpl>();

    /// A load that waits or runs, with all who wait for it.
    struct LoadingUnit {
        std::string url;
        bool isPriority;
        bool isLoading = false;
        bool isLocal = false; ///< doesn't wait behind slow downloads
        std::vector<std::pair<OnImageLoaded, OnError>> listeners;
        Lifetime load;
    };
    LoadingUnit* Find(const std::string& url);
    /// The next to load: one with priority before others, older ones first.
    LoadingUnit* Next(bool isLocal);
    void StartWorkers();
    void Load(LoadingUnit& unit);
    void Finish(const std::string& url, const DisposableSprite& sprite, const std::exception_ptr& error);

    Inject<ImageLoader> imageLoader;
    Inject<TavroAnalytics> analytics;
    std::list<LoadingUnit> workQueue;
    std::map<std::string, int> urlRefs;
    std::map<std::string, std::weak_ptr<const Engine::Image>> shown;
};

} // namespace Tavro::UI
