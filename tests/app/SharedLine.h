/*
 * Puts a simulated network line between the caller and another HttpClient. Send passes the request
 * on at once and, when the answer comes, queues it with a start time, a deadline and a number of
 * bytes. Move runs every 0.02 seconds on the scheduler, divides the line's width among the
 * exchanges that have begun, and then tells the callers whose bytes have run out or whose deadline
 * has passed.
 */
#pragma once

#include "engine/device/Clock.h"
#include "engine/net/HttpClient.h"
#include "engine/reactive/Scheduler.h"

#include <algorithm>
#include <vector>

namespace Tavro {

/// A line whose exchanges share its width, on the test's clock.
class SharedLine : public Engine::HttpClient {
public:
    SharedLine(Engine::Scheduler& scheduler, const Engine::Clock& clock, Engine::HttpClient& network)
        : scheduler(scheduler), clock(clock), network(network) {
        scheduler.Every(life, betweenSteps, [this] { Move(); });
    }

    double bytesPerSecond = 2.5e6;
    double roundTrip = 0.1;
    /// In place of those in the sandbox, which are small.
    double bytesOfPicture = 460e3;

    Engine::HttpExchange Send(Engine::HttpRequest request, Done done, Thread thread) override {
        auto cancelled = std::make_shared<std::atomic<bool>>(false);
        auto tell = [=, this](const Engine::HttpResponse& response) {
            auto hear = [=] {
                // Looked up at the moment of telling, since the caller can cancel while the answer
                // waits in the queue or for a worker.
                if (!*cancelled) done(response);
            };
            thread == Thread::Network ? scheduler.OnWorker(hear) : hear();
        };
        network.Send(request, [=, this](const Engine::HttpResponse& response) {
            bool isPicture = response.headers.Get("Content-Type").starts_with("image");
            // A text of 10,000 bytes counts as 2,000, and with headers and the handshake of a new
            // connection as 7,300.
            double bytes = isPicture ? bytesOfPicture : double(response.body.size()) / packed;
            // A connection is idle when more are open than there are queued exchanges. The size is
            // read before this exchange joins them.
            bool isConnected = connections > exchanges.size();
            if (!isConnected) ++connections;
            double now = clock.Steady();
            exchanges.push_back({now + (isConnected ? 1 : 3) * roundTrip, now + request.longestExchange,
                                 headers + (isConnected ? 0 : handshake) + bytes, cancelled,
                                 [=] { tell(response); },
                                 [=] { tell({.error = "Timeout was reached", .timedOut = true}); }});
        });
        return Engine::HttpExchange(cancelled);
    }

private:
    static constexpr double betweenSteps = 0.02;
    static constexpr double headers = 800, handshake = 4500; ///< in bytes
    static constexpr double packed = 5;                      ///< times smaller is a text on its way

    struct Exchange {
        double begin, end, bytesLeft;
        std::shared_ptr<std::atomic<bool>> cancelled;
        std::function<void()> arrive, giveUp;
    };
    void Move() {
        double now = clock.Steady(), seconds = now - std::exchange(last, now);
        // Cancelled exchanges go first, so that they take no share of the width.
        std::erase_if(exchanges, [](auto& exchange) { return bool(*exchange.cancelled); });
        auto flows = [now](auto& exchange) { return exchange.begin <= now; };
        // With the defaults a step carries 2.5e6 * 0.02 = 50,000 bytes, so two flowing exchanges
        // get 25,000 each. When none flows the division by zero does no harm, because the share is
        // then subtracted from nothing.
        double share = bytesPerSecond * seconds / double(std::ranges::count_if(exchanges, flows));
        std::vector<std::function<void()>> ended;
        std::erase_if(exchanges, [&](auto& exchange) {
            if (flows(exchange)) exchange.bytesLeft -= share;
            if (exchange.bytesLeft > 0 && now < exchange.end) return false;
            // The last bytes win over the deadline: an exchange that completes in the step in
            // which its time runs out still arrives.
            ended.push_back(exchange.bytesLeft > 0 ? exchange.giveUp : exchange.arrive);
            return true;
        });
        // Called after the erasing, because a listener may send again, and a push into exchanges
        // would upset a running erase_if.
        for (auto& tell : ended)
            tell();
    }

    Engine::Scheduler& scheduler;
    const Engine::Clock& clock;
    Engine::HttpClient& network;
    std::vector<Exchange> exchanges;
    size_t connections = 0; ///< that are open
    double last = 0;
    Engine::Lifetime life;
};

} // namespace Tavro
