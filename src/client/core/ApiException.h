#pragma once

#include "core/util/Errors.h"
#include "engine/net/Http.h"

#include <optional>

namespace Tavro::Client {

/// The backend refused a request, or the client itself did before sending it. `errorCode` is the HTTP status
/// or one of the codes below.
class ApiException : public StatusError {
public:
    /// No item came, though no try failed with an error.
    static constexpr int NoItem = 667;

    ApiException(int errorCode, const std::string& message, std::optional<std::string> errorContent = {},
                 Engine::HttpHeaders headers = {})
        : StatusError(errorCode, message),
          errorContent(std::move(errorContent)),
          headers(std::move(headers)) {}

    /// The answer's body as it came.
    std::optional<std::string> errorContent;
    Engine::HttpHeaders headers;
};

} // namespace Tavro::Client
