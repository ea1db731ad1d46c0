/*
 * Downloads a catalogue as a stream that yields the body of a good answer and raises an error for
 * any other.
 */
#include "core/localisation/LocalizationFetcher.h"

#include "engine/net/Download.h"

#include <stdexcept>

namespace Tavro {

Engine::Stream<std::string> LocalizationFetcher::GetLocalization(std::string_view url,
                                                                 double longestSilence) const {
    log.Verbose("GetLocalization {url}", url);
    Engine::HttpRequest request{.address = std::string(url), .longestSilence = longestSilence};
    // The closure owns a copy of the address, because `url` is only a view and may be gone when
    // the answer comes.
    return Engine::Download(*http, request).Map([address = request.address](Engine::HttpResponse response) {
        if (response.Ok()) return std::move(response.body);
        // Without an error text the status stands in, as in "status 404".
        const auto reason =
            response.error.empty() ? "status " + std::to_string(response.status) : response.error;
        throw std::runtime_error(address + ": " + reason);
    });
}

} // namespace Tavro
