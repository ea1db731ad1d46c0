#include "media/pictures/ImageLoaderAndroid.h"

#include "core/util/Errors.h"
#include "engine/device/Files.h"
#include "media/pictures/ImageFetcher.h"

#include <algorithm>

namespace Tavro::UI {

constexpr size_t longestName = 255;

static std::string PathOf(const std::string& name) {
    return "Images/" + name;
}

std::optional<std::string> PictureFileName(std::string_view address, std::string_view contentBase) {
    if (address.find("/pictures/") != address.npos) return std::nullopt;
    std::string name(address);
    if (!contentBase.empty()) {
        for (size_t at = 0; (at = name.find(contentBase, at)) != name.npos;)
            name.erase(at, contentBase.size());
    }
    std::ranges::replace(name, '/', '_');

    bool hasControls = std::ranges::any_of(name, [](char c) { return uint8_t(c) < 0x20 || c == 0x7F; });
    if (name.empty() || name == "." || name == ".." || name.size() > longestName || hasControls)
        return std::nullopt;
    return name;
}

ImageLoaderAndroid::ImageLoaderAndroid() {
    using Names = std::vector<std::string>;
    Stream<Names>::OnWorker(*scheduler, [&files = *files] {
        return files.List("Images");
    }).Subscribe(life, [this](const Outcome<Names>& names) {
        if (names.value) stored.insert(names.value->begin(), names.value->end());
        listed = true;
    });
}

std::optional<std::string> ImageLoaderAndroid::NameOf(const std::string& url) const {
    return PictureFileName(url, addresses->BaseUrl());
}

bool ImageLoaderAndroid::HasLocal(const std::string& url) const {
    auto name = NameOf(url);
    return name && stored.contains(*name);
}

Stream<DisposableSprite> ImageLoaderAndroid::LoadImage(const std::string& url) {
    auto name = NameOf(url);
    bool mayBeStored = name && (!listed || stored.contains(*name));
    if (!mayBeStored) return FetchWhenIdle(url);
    return ReadFile(*name).Then([this, url](DisposableSprite sprite) {
        return sprite ? Stream<DisposableSprite>::Of(sprite) : FetchWhenIdle(url);
    });
}

Stream<DisposableSprite> ImageLoaderAndroid::ReadFile(const std::string& name) {
    auto read = [&files = *files, name]() -> DisposableSprite {
        try {
            auto open = [&files, path = PathOf(name)] {
                auto bytes = files.Read(path);
                return bytes ? ShareBytes(std::move(*bytes)) : nullptr;
            };
            auto bytes = open();
            return bytes ? Engine::Image::Decode(*bytes, open) : nullptr;
        } catch (const std::exception& error) {
            log.Warning("The stored picture {name} can't be used: {problem}", name, error.what());
            files.Remove(PathOf(name));
            return nullptr;
        }
    };
    return Stream<DisposableSprite>::OnWorker(*scheduler, read)
        .OnValue([this, name](const DisposableSprite& sprite) {
            if (!sprite) stored.erase(name);
        });
}

Stream<DisposableSprite> ImageLoaderAndroid::FetchWhenIdle(const std::string& url) {
    fetcher->Hurry(url);
    auto name = NameOf(url);
    auto store = [&files = *files, name](const std::string& bytes) {
        try {
            if (name) files.Write(PathOf(*name), bytes);
        } catch (const std::exception& error) {
            log.Warning("The picture {name} can't be stored: {problem}", *name, error.what());
        }
    };
    auto request = [this, url, store](bool) {
        return RequestImage(url, ObservableRequestFactory::RequestType::Image, store);
    };
    return First<bool>(requests->RequestInProgress(), [](bool inProgress) { return !inProgress; })
        .Then(request)
        .OnValue([this, name](const DisposableSprite&) {
            if (name) stored.insert(*name);
        });
}

} // namespace Tavro::UI
