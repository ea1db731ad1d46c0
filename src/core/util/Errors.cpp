/*
 * Sorts errors by throwing them again and catching them by type. The yes-or-no questions all rest
 * on StatusOf, so an error without a status, -1, gets a no from each. They don't look inside a
 * wrapped error; FindStatusError does that.
 */
#include "core/util/Errors.h"

namespace Tavro {

std::string MessageOf(const std::exception_ptr& error) {
    if (!error) return {};
    try {
        // StatusError is a std::exception as well, so its handler has to stand first for ForLogs
        // to be used.
        std::rethrow_exception(error);
    } catch (const StatusError& withStatus) {
        return withStatus.ForLogs();
    } catch (const std::exception& known) {
        return known.what();
    } catch (...) {
        return {};
    }
}

int StatusOf(const std::exception_ptr& error) {
    if (!error) return -1;
    try {
        std::rethrow_exception(error);
    } catch (const StatusError& withStatus) {
        return withStatus.errorCode;
    } catch (...) {
        return -1;
    }
}

bool WasAnswered(const std::exception_ptr& error) {
    constexpr int badGateway = 502, gatewayTimeout = 504; // and 503 between them
    constexpr int networkWantsLogin = 511;
    int status = StatusOf(error);
    // A 500 counts as an answer; 502 to 504, 511 and the -1 of an error without a status don't.
    return status > 0 && (status < badGateway || status > gatewayTimeout) && status != networkWantsLogin;
}

bool SaysNotNow(const std::exception_ptr& error) {
    constexpr int requestTimeout = 408, tooManyRequests = 429;
    int status = StatusOf(error);
    return status == requestTimeout || status == tooManyRequests;
}

bool IsRefusal(const std::exception_ptr& error) {
    constexpr int unauthorised = 401, forbidden = 403;
    int status = StatusOf(error);
    // Of the 4xx codes this leaves out 401, 403, 408 and 429, so a 404 is a refusal.
    return EndsSession(error) && status != unauthorised && status != forbidden;
}

bool EndsSession(const std::exception_ptr& error) {
    int status = StatusOf(error);
    return status >= 400 && status < 500 && !SaysNotNow(error);
}

// Needs an error that isn't null, which the loop below makes sure of. One that wraps nothing gives
// null.
static std::exception_ptr InnerOf(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const std::nested_exception& outer) {
        return outer.nested_ptr();
    } catch (...) {
        return nullptr;
    }
}

std::exception_ptr FindStatusError(std::exception_ptr error) {
    while (error && StatusOf(error) == -1) {
        auto inner = InnerOf(error);
        if (!inner) break;
        error = inner;
    }
    return error;
}

} // namespace Tavro
