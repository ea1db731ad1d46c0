#include "media/Content.h"

#include "client/request/HeldConfiguration.h"
#include "model/service/ClientConfig.h"

namespace Tavro::UI {

std::string ContentBase(const HeldConfiguration& configuration) {
    auto current = configuration.Current();
    return current ? current->cdnBaseUrl.OrEmpty() : "";
}

std::string ContentAddress(const HeldConfiguration& configuration, const std::string& reference) {
    return reference.starts_with("https://") ? reference : ContentBase(configuration) + reference;
}

std::string ProblemOf(const HttpResponse& response) {
    if (!response.error.empty()) return response.error;
    if (!response.Ok()) return "The server answered with status " + std::to_string(response.status);
    return response.body.empty() ? "The answer is empty" : "";
}

} // namespace Tavro::UI
