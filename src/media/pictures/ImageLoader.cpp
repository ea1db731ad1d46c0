#include "media/pictures/ImageLoader.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/log/Logger.h"
#include "engine/device/Clock.h"
#include "media/pictures/ImageFetcher.h"
#include "model/content/Shared.h"

namespace Tavro::UI {

void ImageLoader::Preload(const std::vector<Model::Ref<Model::Image>>& images) {
    for (auto& image : images)
        fetcher->Preload(addresses->UrlForImage(image)).Subscribe(life, [](const Outcome<SharedBytes>&) {});
}

Stream<DisposableSprite> ImageLoader::RequestImage(const std::string& url,
                                                   ObservableRequestFactory::RequestType type,
                                                   std::function<void(const std::string& bytes)> store) {
    auto start = std::make_shared<double>();
    auto decode = [store](const SharedBytes& bytes) {
        auto sprite = Engine::Image::Decode(*bytes, [bytes] { return bytes; });
        if (store) store(*bytes);
        return sprite;
    };
    auto work = fetcher->GetImage(url).Then([&scheduler = *scheduler, decode](SharedBytes bytes) {
        return Stream<DisposableSprite>::OnWorker(scheduler, [=] { return decode(bytes); });
    });
    // Not of one that was given up.
    auto report = [this, start, url](const auto&) {
        analytics->TrackImageLoadingTime(url, int((clock->Steady() - *start) * 1000));
    };
    return requests->CreateExerciseOrImageObservable("getImage", work, type)
        .OnSubscribe([this, start] { *start = clock->Steady(); })
        .OnValue(report)
        .OnError(report);
}

Stream<DisposableSprite> ImageLoaderDefault::LoadImage(const std::string& url) {
    return RequestImage(url, ObservableRequestFactory::RequestType::RepeatedImage);
}

} // namespace Tavro::UI
