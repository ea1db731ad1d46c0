#pragma once

#include <stdexcept>
#include <string>

namespace Tavro {

/// A failed request. Its message never holds what was sent or received.
struct StatusError : std::runtime_error {
    StatusError(int errorCode, const std::string& message)
        : std::runtime_error(message), errorCode(errorCode) {}

    /// The HTTP status, or a code of the client's own.
    int errorCode;
};

} // namespace Tavro
