#pragma once

#include "core/util/Errors.h"
#include "engine/net/Http.h"

#include <optional>

namespace Tavro::Client {

/// The backend refused a request, or the client did before sending it. `errorCode` is the HTTP status or a
/// code of the client's own.
class ApiException : public StatusError {
public:
    /// No item came for a lesson, though no try failed with an error.
    static constexpr int NoItem = 667;

    ApiException(int errorCode, const std::string& message) : StatusError(errorCode, message) {}
    ApiException(int errorCode, const std::string& message, std::optional<std::string> errorContent,
                 Engine::HttpHeaders headers, std::string operation)
        : StatusError(errorCode, message),
          errorContent(std::move(errorContent)),
          headers(std::move(headers)),
          operation(std::move(operation)) {}

    std::string ForLogs() const override { return operation.empty() ? what() : "Error calling " + operation; }

    /// The answer's body as it came.
    std::optional<std::string> errorContent;
    Engine::HttpHeaders headers;
    /// Such as "Exercise"; empty for the client's own errors.
    std::string operation;
};

} // namespace Tavro::Client
