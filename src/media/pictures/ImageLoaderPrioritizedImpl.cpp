#include "media/pictures/ImageLoaderPrioritizedImpl.h"

#include "core/analytics/TavroAnalytics.h"
#include "media/pictures/ImageLoader.h"

#include <algorithm>

namespace Tavro::UI {

// ---- Asking for pictures

bool ImageLoaderPrioritizedImpl::LoadImagePrioritized(const std::string& url, bool isPriority,
                                                      OnImageLoaded loaded, OnError failed) {
    ++urlRefs[url];
    if (auto known = shown.find(url); known != shown.end()) {
        if (auto sprite = known->second.lock()) {
            loaded(url, sprite);
            return true;
        }
    }
    if (LoadingUnit* unit = Find(url)) {
        unit->isPriority |= isPriority;
        unit->listeners.emplace_back(std::move(loaded), std::move(failed));
        return false;
    }
    LoadingUnit& unit = workQueue.emplace_back(url, isPriority);
    unit.listeners.emplace_back(std::move(loaded), std::move(failed));
    unit.isLocal = imageLoader->HasLocal(url);
    StartWorkers();
    return false;
}

void ImageLoaderPrioritizedImpl::Prioritize(const std::string& url, bool isPriority) {
    if (LoadingUnit* unit = Find(url)) unit->isPriority |= isPriority;
}

void ImageLoaderPrioritizedImpl::ReduceUrlRefCount(const std::string& url) {
    auto count = urlRefs.find(url);
    if (count == urlRefs.end()) {
        log.Error("Tried to reduce refCount for image url which is not in dictionary {url}", url);
        return;
    }
    if (--count->second > 0) return;
    urlRefs.erase(count);
    // Nobody waits for it any more.
    std::erase_if(workQueue, [&](const LoadingUnit& unit) { return unit.url == url; });
    StartWorkers();
}

bool ImageLoaderPrioritizedImpl::UrlContainsNoSubscriptions(const std::string& url) const {
    return !urlRefs.contains(url);
}

// ---- Loading them

ImageLoaderPrioritizedImpl::LoadingUnit* ImageLoaderPrioritizedImpl::Find(const std::string& url) {
    auto unit = std::ranges::find(workQueue, url, &LoadingUnit::url);
    return unit == workQueue.end() ? nullptr : &*unit;
}

ImageLoaderPrioritizedImpl::LoadingUnit* ImageLoaderPrioritizedImpl::Next(bool isLocal) {
    LoadingUnit* next = nullptr;
    for (auto& unit : workQueue) {
        if (unit.isLoading || unit.isLocal != isLocal) continue;
        if (unit.isPriority) return &unit;
        if (!next) next = &unit;
    }
    return next;
}

void ImageLoaderPrioritizedImpl::StartWorkers() {
    for (bool isLocal : {true, false}) {
        auto isBusy = [&](const LoadingUnit& unit) { return unit.isLoading && unit.isLocal == isLocal; };
        while (std::ranges::count_if(workQueue, isBusy) < maxWorkerCount) {
            LoadingUnit* next = Next(isLocal);
            if (!next) break;
            Load(*next);
        }
    }
}

void ImageLoaderPrioritizedImpl::Load(LoadingUnit& unit) {
    unit.isLoading = true;
    imageLoader->LoadImage(unit.url).Subscribe(
        unit.load, [this, url = unit.url](const Outcome<DisposableSprite>& outcome) {
            Finish(url, outcome.value.value_or(nullptr), outcome.error);
        });
}

void ImageLoaderPrioritizedImpl::Finish(const std::string& url, const DisposableSprite& sprite,
                                        const std::exception_ptr& error) {
    auto listeners = std::move(Find(url)->listeners);
    std::erase_if(workQueue, [&](const LoadingUnit& unit) { return unit.url == url; });
    std::erase_if(shown, [](const auto& entry) { return entry.second.expired(); });
    if (sprite)
        shown[url] = sprite;
    else
        analytics->TrackMissingImage(url);
    StartWorkers();

    for (auto& [loaded, failed] : listeners) {
        if (sprite)
            loaded(url, sprite);
        else
            failed(error);
    }
}

} // namespace Tavro::UI
