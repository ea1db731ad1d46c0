#include "core/localisation/LocalizationFetcher.h"

#include <stdexcept>

namespace Tavro {

namespace {

constexpr std::size_t maxCatalogueBytes = 4 << 20; // ten times the app's own

} // namespace

Engine::Stream<std::string> LocalizationFetcher::GetLocalization(std::string_view url,
                                                                 double longestSilence) const {
    Engine::HttpRequest request;
    request.address = url;
    request.longestSilence = longestSilence;
    request.maxBytes = maxCatalogueBytes;

    using Result = Engine::Stream<std::string>;
    return Result([http = http, request](Engine::Lifetime& life, const Result::Tell& tell) {
        log.Verbose("GetLocalization {url}", request.address);
        auto exchange = http->Send(request, [tell, url = request.address](Engine::HttpResponse response) {
            if (response.Ok()) return tell({std::move(response.body), nullptr});
            const auto reason =
                response.error.empty() ? "status " + std::to_string(response.status) : response.error;
            tell({std::nullopt, std::make_exception_ptr(std::runtime_error(url + ": " + reason))});
        });
        life.Add([exchange]() mutable { exchange.Cancel(); });
    });
}

} // namespace Tavro
