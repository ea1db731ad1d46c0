#pragma once

#include "engine/net/HttpClient.h"
#include "engine/reactive/Scheduler.h"

#include <cstring>

namespace Tavro {

/// A network whose answers take their time on the test's clock. Each path has its own, so that later requests
/// overtake earlier ones.
class SlowHttp : public Engine::HttpClient {
public:
    SlowHttp(Engine::Scheduler& scheduler, Engine::HttpClient& network)
        : scheduler(scheduler), network(network) {}

    double longest = 0; ///< in seconds

    Engine::HttpExchange Send(Engine::HttpRequest request, Done done, Thread thread) override {
        std::string path = request.address.substr(request.address.find('/', std::strlen("https://")));
        double share = double(std::hash<std::string>()(path) % 4) / 3;
        auto cancelled = std::make_shared<std::atomic<bool>>(false);
        auto deliver = [=, this](const Engine::HttpResponse& response) {
            auto tell = [=] {
                if (!*cancelled) done(response);
            };
            thread == Thread::Network ? scheduler.OnWorker(tell) : tell();
        };
        network.Send(std::move(request), [=, this](const Engine::HttpResponse& response) {
            scheduler.After(life, share * longest, [=] { deliver(response); });
        });
        return Engine::HttpExchange(cancelled);
    }

private:
    Engine::Scheduler& scheduler;
    Engine::HttpClient& network;
    Engine::Lifetime life;
};

} // namespace Tavro
