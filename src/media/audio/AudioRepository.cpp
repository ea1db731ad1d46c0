#include "media/audio/AudioRepository.h"

namespace Tavro::UI {

AudioRepository::ClipStream AudioRepository::GetOrAdd(const std::string& url,
                                                      std::function<ClipStream()> download) {
    return Stream<Done>::Of({}).Then([=, this](Done) { return UnlessJustFailed(url, download); });
}

AudioRepository::ClipStream AudioRepository::UnlessJustFailed(const std::string& url,
                                                              const std::function<ClipStream()>& download) {
    if (auto failed = failures.find(url); failed != failures.end()) {
        double since = clock->Steady() - failed->second;
        if (since < secondsToRest) {
            log.Warning("Has recently failed. Time since last fail: {seconds}, url: {url}", since, url);
            return ClipStream::Fail(std::runtime_error("The sound has just failed to load"));
        }
        failures.erase(failed);
    }
    return clips.GetOrAdd(url, [this, url, download] {
        return download().OnError(
            [this, url](const std::exception_ptr&) { failures[url] = clock->Steady(); });
    });
}

void AudioRepository::Clear() {
    clips.Clear();
    failures.clear();
}

} // namespace Tavro::UI
