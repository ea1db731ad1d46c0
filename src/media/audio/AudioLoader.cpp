#include "media/audio/AudioLoader.h"

#include "core/analytics/TavroAnalytics.h"
#include "core/services/TavroCrashlytics.h"
#include "core/util/Errors.h"
#include "engine/device/Clock.h"
#include "engine/net/HttpClient.h"
#include "media/Content.h"
#include "media/audio/AudioRepository.h"
#include "model/content/Shared.h"

namespace Tavro::UI {

Stream<ClipRef> AudioLoader::LoadAudio(const Model::Ref<Model::Audio>& audio) {
    return Stream<ClipRef>([=, this](Lifetime& life, const Stream<ClipRef>::Tell& tell) {
        Preload(audio).Run(life, tell);
        if (audio) downloads.PutFirst(ContentAddress(*configuration, audio->url.OrEmpty()));
    });
}

Stream<ClipRef> AudioLoader::Preload(const Model::Ref<Model::Audio>& audio) {
    std::string url = audio ? audio->url.OrEmpty() : "";
    if (url.empty()) return Stream<ClipRef>::Fail(std::runtime_error("The audio has no address"));
    return repository->GetOrAdd(url, [this, url] { return Request(ContentAddress(*configuration, url)); });
}

Stream<ClipRef> AudioLoader::Request(const std::string& address) {
    log.Debug("Starting new audio web request, url: {url}", address);
    double start = clock->Steady();
    return downloads.Add({.address = address, .maxBytes = maxClipFileBytes})
        .Then([this, address, start](HttpResponse response) {
            analytics->TrackAudioLoadingDuration(address, int((clock->Steady() - start) * 1000));
            return ClipOf(address, std::move(response));
        });
}

Stream<ClipRef> AudioLoader::ClipOf(const std::string& address, HttpResponse response) {
    int status = response.status;
    if (std::string problem = ProblemOf(response); !problem.empty()) {
        ReportFailure(address, problem, status);
        return Stream<ClipRef>::Fail(std::runtime_error(problem));
    }
    auto decode = [address, body = ShareBytes(std::move(response.body))] {
        return DecodeClip(*body, address);
    };
    return Stream<ClipRef>::OnWorker(*scheduler, decode)
        .OnError([this, address, status](const std::exception_ptr& error) {
            ReportFailure(address, MessageOf(error), status);
        });
}

void AudioLoader::ReportFailure(const std::string& address, const std::string& problem, int status) {
    log.Error("Audio web request failed for url: {url}: {problem}", address, problem);
    if (status == 404) analytics->TrackMissingAudio(address);
    analytics->TrackAudioLoadingFail(address, problem, status);
    crashlytics->LogError(std::make_exception_ptr(std::runtime_error("Audio request error")));
}

} // namespace Tavro::UI
