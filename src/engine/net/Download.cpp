/*
 * Turns an HTTP exchange into a stream that tells its one answer.
 */
#include "engine/net/Download.h"

#include "engine/net/HttpClient.h"

namespace Engine {

Stream<HttpResponse> Download(HttpClient& http, HttpRequest request) {
    return Stream<HttpResponse>([&http, request](Lifetime& life, Stream<HttpResponse>::Tell tell) {
        auto exchange = http.Send(request, [tell](HttpResponse response) {
            // A failed exchange comes this way too, as a response with `error` set.
            tell({std::move(response), nullptr});
        });
        life.Add([exchange]() mutable { exchange.Cancel(); });
    });
}

} // namespace Engine
