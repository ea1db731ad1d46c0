/*
 * Sends requests to the backend and logs their answers. On Android `AddTask` puts them into a
 * queue, and `Next` takes one at a time, waits while the backend is busy, and is called again when
 * `Send` reports the end. Elsewhere a request is sent at once.
 */
#include "core/services/TavroEventAnalytics.h"

#include "engine/device/Platform.h"

namespace Tavro {

static constexpr double pause = 0.033;

void TavroEventAnalytics::AddTask(Engine::Stream<std::string> request) {
    if (!platform->IsAndroid()) return Send(request, [] {});
    waiting.push_back(std::move(request));
    if (!running) Next();
}

void TavroEventAnalytics::Next() {
    // Stays true while a request is out or a retry is scheduled, so that `AddTask` only adds to
    // the queue and doesn't start a second chain.
    running = !waiting.empty();
    if (!running) return;
    if (backend->RequestInProgress().Get()) {
        scheduler->After(life, pause, [this] { Next(); });
        return;
    }
    // Taken out before it is sent: a request that ends at once calls `Next` from within `Send`,
    // which must find the following one in front.
    auto request = std::move(waiting.front());
    waiting.pop_front();
    Send(request, [this] {
        log.Information("event send completed");
        Next();
    });
}

void TavroEventAnalytics::Send(const Engine::Stream<std::string>& request, std::function<void()> ended) {
    // The copies of `end` share one flag. If a request ends and its subscribing then throws as
    // well, `ended` still runs once, and `Next` isn't started twice.
    auto end = [ended, over = std::make_shared<bool>(false)] {
        if (!std::exchange(*over, true)) ended();
    };
    try {
        request.Subscribe(life, [end](Engine::Outcome<std::string> outcome) {
            if (outcome.error)
                log.Error(outcome.error);
            else if (outcome.value)
                log.Information("event send - {answer}", *outcome.value);
            end();
        });
    } catch (...) {
        // A request that fails as it begins must not keep the rest waiting.
        log.Error(std::current_exception());
        end();
    }
}

void TavroEventAnalytics::SendClientError(const std::string& errorType, int errorCode,
                                          const std::string& errorMessage, const std::string& sceneName,
                                          const std::string& screenName) {
    log.Error("Send MobileError for type {errorType}", errorType);
    auto request = backend->SendMobileError(
        {config->ConfigUuid(), errorType, errorCode, errorMessage, sceneName, screenName});
    AddTask(request.OnValue([](const std::string& answer) {
        log.Error("MobileError response received");
        log.Error("{answer}", answer);
    }));
}

} // namespace Tavro
