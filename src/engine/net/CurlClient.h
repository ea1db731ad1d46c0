#pragma once

#include "engine/net/HttpClient.h"

#include <mutex>
#include <thread>

namespace Engine {

class Scheduler;

/// The real client. One thread serves all exchanges and keeps connections open between them.
class CurlClient : public HttpClient {
public:
    explicit CurlClient(Scheduler& scheduler);
    /// Drops what is still under way; nobody hears of it.
    ~CurlClient() override;

    HttpExchange Send(HttpRequest request, Done done, Thread thread = Thread::Main) override;

private:
    struct Transfer;
    using Transfers = std::vector<std::unique_ptr<Transfer>>;

    void Serve();
    void Begin(Transfers& running);
    void DropCancelled(Transfers& running);
    void EndFinished(Transfers& running);

    Scheduler& scheduler;
    void* multi;
    std::mutex mutex;
    Transfers waiting;
    bool closing = false;
    std::thread server;
};

} // namespace Engine
