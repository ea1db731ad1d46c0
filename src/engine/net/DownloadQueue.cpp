/*
 * Holds requests back and starts them from the front while fewer than the current limit are under
 * way. Subscribing to a stream from `Add` queues a wish; a finished download frees its place, sets
 * the limit anew and starts the next. The downloads hang on the queue's own lifetime, not on the
 * listener's.
 */
#include "engine/net/DownloadQueue.h"

#include "engine/device/Clock.h"
#include "engine/net/Download.h"

#include <algorithm>

namespace Engine {

constexpr double longestSilence = 10;
constexpr double longestDownload = 300;
constexpr double longestOnGoodLine = 1;
constexpr int mostOnGoodLine = 6;

Stream<HttpResponse> DownloadQueue::Add(HttpRequest request) {
    request.longestSilence = longestSilence;
    request.longestExchange = longestDownload;
    return Stream<HttpResponse>([this, request](Lifetime&, Stream<HttpResponse>::Tell tell) {
        waiting.push_back({request, std::move(tell)});
        BeginNext();
    });
}

void DownloadQueue::PutFirst(const std::string& address) {
    std::ranges::stable_partition(waiting, [&](auto& wish) { return wish.request.address == address; });
}

void DownloadQueue::BeginNext() {
    while (!waiting.empty() && underWay < (isLineGood ? mostOnGoodLine : mostAtATime)) {
        Wish next = std::move(waiting.front());
        waiting.pop_front();
        Begin(std::move(next));
    }
}

void DownloadQueue::Begin(Wish wish) {
    ++underWay;
    auto end = [this, start = clock.Steady(), tell = std::move(wish.tell)](Outcome<HttpResponse> response) {
        --underWay;
        // Set before `BeginNext`, which reads it. With `mostAtATime` 2 and two under way, a
        // success after 0.4 s leaves one and lifts the limit to 6, so up to five more begin.
        isLineGood = response.value->Ok() && clock.Steady() - start < longestOnGoodLine;
        BeginNext();
        tell(std::move(response));
    };
    Download(http, std::move(wish.request)).Subscribe(life, end);
}

} // namespace Engine
