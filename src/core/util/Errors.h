#pragma once

#include <exception>
#include <stdexcept>
#include <string>

namespace Tavro {

/// A failed request.
struct StatusError : std::runtime_error {
    StatusError(int errorCode, const std::string& message)
        : std::runtime_error(message), errorCode(errorCode) {}

    /// The HTTP status, or a code of the client's own.
    int errorCode;

    /// The message for logs. It never holds what was sent or received.
    virtual std::string ForLogs() const { return what(); }
};

/// The message alone, for logs and events; empty without an error.
std::string MessageOf(const std::exception_ptr& error);
/// The status of this very error, not of one inside it; -1 when it has none.
int StatusOf(const std::exception_ptr& error);
/// Whether the backend was reached and said no, by a status or by what it left out. What stands before it may
/// answer, too: that the backend isn't there, as while it starts anew, or that the network wants a log-in.
bool WasAnswered(const std::exception_ptr& error);
/// Whether what was sent may simply come again later.
bool SaysNotNow(const std::exception_ptr& error);
/// Whether the backend won't ever take what was sent. With a 401 only the session has ended, and a 403 may
/// come from a firewall that dislikes where the learner is.
bool IsRefusal(const std::exception_ptr& error);
/// Whether the backend doesn't take the learner's tokens any more, if this is its answer to their exchange.
bool EndsSession(const std::exception_ptr& error);
/// The outermost error with a status among an error and those inside it; without one, the innermost.
std::exception_ptr FindStatusError(std::exception_ptr error);

} // namespace Tavro
