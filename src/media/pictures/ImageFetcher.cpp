#include "media/pictures/ImageFetcher.h"

#include "client/ProxyResolver.h"
#include "core/util/Errors.h"
#include "engine/draw/ImageFile.h"
#include "engine/net/HttpClient.h"
#include "media/Content.h"

namespace Tavro::UI {

Stream<SharedBytes> ImageFetcher::GetImage(const std::string& url) {
    return Stream<SharedBytes>([=, this](Lifetime& life, const Stream<SharedBytes>::Tell& tell) {
        Preload(url).Run(life, tell);
        downloads.PutFirst(url);
    });
}

Stream<SharedBytes> ImageFetcher::Preload(const std::string& url) {
    return cache->GetOrAdd(url, [this, url] { return FetchImage(url); });
}

Stream<SharedBytes> ImageFetcher::FetchImage(const std::string& url) {
    log.Debug("image: fetcher needs to load {url}", url);
    auto check = [](HttpResponse response) {
        if (std::string problem = ProblemOf(response); !problem.empty()) throw std::runtime_error(problem);
        Engine::CheckPictureFile(response.body); // throws for a web page in place of the picture
        return ShareBytes(std::move(response.body));
    };
    return downloads.Add({.address = url, .proxy = proxy->Proxy()})
        .Map(check)
        .OnError([url](const std::exception_ptr& error) {
            log.Error("The picture {url} can't be fetched: {problem}", url, MessageOf(error));
        });
}

} // namespace Tavro::UI
