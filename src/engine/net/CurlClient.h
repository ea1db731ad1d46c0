#pragma once

#include "engine/net/HttpClient.h"

#include <mutex>
#include <thread>

namespace Engine {

class Clock;
class Scheduler;

/// The real client. One thread serves all exchanges and keeps connections open between them. Their time-outs
/// follow the given clock's steady time: the library's own clock also counts while a phone has the app
/// stopped.
///
/// Nobody tells an app that its connections have died, as they do when the phone leaves the house. So while
/// an exchange has had no news for some seconds, new ones use no connection from before.
class CurlClient : public HttpClient {
public:
    CurlClient(Scheduler& scheduler, const Clock& clock);
    /// Drops what is still under way; nobody hears of it.
    ~CurlClient() override;

    HttpExchange Send(HttpRequest request, Done done, Thread thread = Thread::Main) override;

private:
    struct Transfer;
    using Transfers = std::vector<std::unique_ptr<Transfer>>;

    void Serve();
    /// Notes who has news, and finds out which connections can be relied on.
    void Watch(Transfers& running, double now);
    void EndFinished(Transfers& running);
    /// Those that were cancelled, of which nobody hears, and those that take too long.
    void GiveUp(Transfers& running, double now);
    void Begin(Transfers fresh, Transfers& running);
    int MillisToSleep(const Transfers& running) const;

    Scheduler& scheduler;
    const Clock& clock;
    void* multi;
    std::shared_ptr<void> pool; ///< the open connections that new exchanges may use
    std::mutex mutex;
    Transfers waiting;
    bool closing = false;
    std::thread server;
};

} // namespace Engine
