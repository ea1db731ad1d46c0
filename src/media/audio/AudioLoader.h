#pragma once

#include "client/request/HeldConfiguration.h"
#include "core/log/Logger.h"
#include "engine/audio/Clip.h"
#include "engine/inject/Inject.h"
#include "engine/net/DownloadQueue.h"
#include "engine/reactive/Stream.h"
#include "ui/Engine.h"

namespace Tavro {
class TavroAnalytics;
class TavroCrashlytics;
} // namespace Tavro

namespace Tavro::Model {
struct Audio;
}

namespace Engine {
class Clock;
class HttpClient;
} // namespace Engine

namespace Tavro::UI {

class AudioRepository;

/// Turns the audio records of the content into clips.
class AudioLoader {
public:
    /// For a sound that is to be heard now. A clip that is in memory comes at once.
    Stream<ClipRef> LoadAudio(const Model::Ref<Model::Audio>& audio);
    /// For one that is to be heard later: it comes after all others.
    Stream<ClipRef> Preload(const Model::Ref<Model::Audio>& audio);

private:
    static constexpr Logger log = LogFactory::Create<AudioLoader>();

    Stream<ClipRef> Request(const std::string& address);
    Stream<ClipRef> ClipOf(const std::string& address, HttpResponse response);
    void ReportFailure(const std::string& address, const std::string& problem, int status);

    Inject<AudioRepository> repository;
    Inject<HeldConfiguration> configuration;
    Inject<HttpClient> http;
    Inject<Scheduler> scheduler;
    Inject<Clock> clock;
    Inject<TavroAnalytics> analytics;
    Inject<TavroCrashlytics> crashlytics;
    Engine::DownloadQueue downloads{*http, *clock, 2}; // one that hangs doesn't stop the others
};

} // namespace Tavro::UI
