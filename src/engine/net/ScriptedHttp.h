#pragma once

#include "engine/net/HttpClient.h"

#include "engine/reactive/Lifetime.h"

#include <deque>
#include <mutex>
#include <optional>

namespace Engine {

class Scheduler;

/// Answers as a test says, on the test's clock, and keeps what it was asked.
class ScriptedHttp : public HttpClient {
public:
    explicit ScriptedHttp(Scheduler& scheduler) : scheduler(scheduler) {}

    /// Answers the next request whose address holds `part`, `delay` seconds after it came; nothing comes
    /// before. What takes longer than the request allows ends in an error. Answers for the same address are
    /// used in the order given.
    void Next(std::string part, HttpResponse response, double delay = 0);
    /// The same from a slow network: the answer comes bit by bit, the last one after `seconds`.
    void NextSlowly(std::string part, HttpResponse response, double seconds);
    /// Answers every request that `Next` has nothing for.
    std::function<HttpResponse(const HttpRequest&)> otherwise;
    /// Takes the requests that nothing above answers: a `CurlClient` in journeys through a real server.
    /// Without it, those fail.
    HttpClient* network = nullptr;

    std::vector<HttpRequest> Requests() const;
    void ForgetRequests();

    HttpExchange Send(HttpRequest request, Done done, Thread thread = Thread::Main) override;

private:
    struct Answer {
        std::string part;
        HttpResponse response;
        double delay = 0;
        bool bitByBit = false;
    };
    std::optional<Answer> AnswerTo(const HttpRequest& request);

    Scheduler& scheduler;
    mutable std::mutex mutex;
    std::vector<HttpRequest> requests;
    std::deque<Answer> answers;
    Lifetime life;
};

} // namespace Engine
