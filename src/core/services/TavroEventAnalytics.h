#pragma once

#include "core/log/Logger.h"
#include "core/services/BackendEvents.h"
#include "core/services/Learner.h"
#include "engine/device/Platform.h"
#include "engine/inject/Inject.h"

#include <deque>

namespace Tavro {

/// Sends events to the app's own backend. On Android they go one at a time, and only while no other request
/// is in flight, so that they never slow a lesson down.
class TavroEventAnalytics {
public:
    /// Sends a request whose value is its answer's text form.
    void AddTask(Engine::Stream<std::string> request);

    void SendClientError(const std::string& errorType, int errorCode, const std::string& errorMessage,
                         const std::string& sceneName, const std::string& screenName);

private:
    static constexpr Logger log = LogFactory::Create<TavroEventAnalytics>();

    void Next();
    void Send(const Engine::Stream<std::string>& request, std::function<void()> ended);

    Engine::Inject<Engine::Platform> platform;
    Engine::Inject<Engine::Scheduler> scheduler;
    Engine::InjectLazy<BackendEvents> backend;
    Engine::InjectLazy<ServerConfig> config;
    std::deque<Engine::Stream<std::string>> waiting;
    bool running = false;
    Engine::Lifetime life;
};

} // namespace Tavro
