#pragma once

#include "engine/net/Http.h"
#include "engine/reactive/Stream.h"

#include <deque>

namespace Engine {

class Clock;
class HttpClient;

/// Fetches few files at a time, each to its end, whoever still listens. On a slow line they would hold up
/// each other, and all else that somebody waits for. One that hangs or trickles is given up, so that the next
/// can begin.
class DownloadQueue {
public:
    /// While files come within a second, the line is a good one: then it's more than `mostAtATime`.
    DownloadQueue(HttpClient& http, const Clock& clock, int mostAtATime)
        : http(http), clock(clock), mostAtATime(mostAtATime) {}

    /// Fetches the file after all others that wait.
    Stream<HttpResponse> Add(HttpRequest request);
    /// Somebody waits for the file at this address. If it waits here, it comes next.
    void PutFirst(const std::string& address);

private:
    struct Wish {
        HttpRequest request;
        Stream<HttpResponse>::Tell tell;
    };
    void BeginNext();
    void Begin(Wish wish);

    HttpClient& http;
    const Clock& clock;
    int mostAtATime;
    int underWay = 0;
    bool isLineGood = false;
    std::deque<Wish> waiting;
    Lifetime life;
};

} // namespace Engine
