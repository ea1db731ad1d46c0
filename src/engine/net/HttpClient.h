#pragma once

#include "engine/net/Http.h"

#include <atomic>
#include <functional>

namespace Engine {

/// A request under way. Letting go of it changes nothing; the exchange goes on.
class HttpExchange {
public:
    HttpExchange() = default;
    explicit HttpExchange(std::shared_ptr<std::atomic<bool>> cancelled) : cancelled(std::move(cancelled)) {}

    /// Ends the exchange. Called on the thread that hears the answer, nobody hears of it any more.
    void Cancel() {
        if (cancelled) *cancelled = true;
    }

private:
    std::shared_ptr<std::atomic<bool>> cancelled;
};

class HttpClient {
public:
    using Done = std::function<void(HttpResponse)>;
    enum class Thread {
        Main,    ///< through the main-thread queue
        Network, ///< at once, on the client's own thread, which must not be kept waiting
    };

    virtual ~HttpClient() = default;

    /// Sends a request to an http or https address. `done` is called once, never within this call.
    /// Safe on any thread.
    virtual HttpExchange Send(HttpRequest request, Done done, Thread thread = Thread::Main) = 0;
};

} // namespace Engine
