/*
 * Plays a server from a list of prepared answers. `Send` records the request and lets `AnswerTo`
 * choose: first a fitting answer, which is used up, then `otherwise`, then the real `network`,
 * else an error. The chosen answer travels through the scheduler, which supplies the delay and the
 * thread. One mutex guards the requests and the answers.
 */
#include "engine/net/ScriptedHttp.h"

#include "engine/reactive/Scheduler.h"

#include <algorithm>

namespace Engine {

void ScriptedHttp::Next(std::string part, HttpResponse response, double delay) {
    std::lock_guard lock(mutex);
    answers.push_back({std::move(part), std::move(response), delay});
}

void ScriptedHttp::NextSlowly(std::string part, HttpResponse response, double seconds) {
    std::lock_guard lock(mutex);
    answers.push_back({std::move(part), std::move(response), seconds, true});
}

std::vector<HttpRequest> ScriptedHttp::Requests() const {
    std::lock_guard lock(mutex);
    return requests;
}

void ScriptedHttp::ForgetRequests() {
    std::lock_guard lock(mutex);
    requests.clear();
}

std::optional<ScriptedHttp::Answer> ScriptedHttp::AnswerTo(const HttpRequest& request) {
    std::unique_lock lock(mutex);
    requests.push_back(request);
    auto fits = [&](const Answer& answer) { return request.address.find(answer.part) != std::string::npos; };
    if (auto found = std::ranges::find_if(answers, fits); found != answers.end()) {
        Answer answer = std::move(*found);
        answers.erase(found);
        double longest = request.longestExchange;
        // Only an answer that comes all at once is silent until then. With the default limits, a
        // delay of 120 fails after 100 seconds, while the same answer bit by bit arrives at 120.
        if (!answer.bitByBit) longest = std::min(longest, request.longestSilence);
        if (answer.delay <= longest) return answer;
        return Answer{{}, {.error = "Timeout was reached", .timedOut = true}, longest};
    }
    // `otherwise` may call back into this object, for instance `Next`, which takes the same lock.
    lock.unlock();
    if (otherwise) return Answer{{}, otherwise(request), 0};
    if (network) return std::nullopt;
    return Answer{{}, {.error = "No answer was scripted for " + request.address}, 0};
}

HttpExchange ScriptedHttp::Send(HttpRequest request, Done done, Thread thread) {
    auto scripted = AnswerTo(request);
    if (!scripted) return network->Send(std::move(request), std::move(done), thread);

    auto cancelled = std::make_shared<std::atomic<bool>>(false);
    auto answer = std::make_shared<Answer>(std::move(*scripted));
    auto deliver = [=, this] {
        auto tell = [=] {
            // Looked up at delivery, so that a cancel during the delay still counts.
            if (!*cancelled) done(std::move(answer->response));
        };
        if (thread == Thread::Network)
            scheduler.OnWorker(tell);
        else
            tell();
    };
    // `Send` may run on any thread, but timers are set on the main one. The detour also keeps
    // `done` from being called within `Send`.
    scheduler.OnMain([=, this] {
        if (answer->delay > 0)
            scheduler.After(life, answer->delay, deliver);
        else
            deliver();
    });
    return HttpExchange(cancelled);
}

} // namespace Engine
