/*
 * Gives an HTTP status an exception type, so that callers can catch one status by its type or all
 * of them as RestException. The factory picks the type and wraps the exception in a pointer
 * without throwing it.
 */
#pragma once

#include <exception>
#include <stdexcept>
#include <string>

namespace Tavro {

/// Errors by status, for services other than the app's own backend, whose errors are `ApiException`s.
struct RestException : std::runtime_error {
    explicit RestException(int status)
        : std::runtime_error("Status " + std::to_string(status)), responseStatusCode(status) {}
    int responseStatusCode;
};

template<int status>
struct RestExceptionOf : RestException {
    RestExceptionOf() : RestException(status) {}
};
using RestExceptionUnauthorized = RestExceptionOf<401>;
using RestExceptionForbidden = RestExceptionOf<403>;
using RestExceptionNotFound = RestExceptionOf<404>;
using RestExceptionUpgradeRequired = RestExceptionOf<426>;
using RestExceptionInternalServerError = RestExceptionOf<500>;
// Keeps statuses without a type of their own apart from the named ones: 503 arrives as this type,
// with 503 in responseStatusCode.
struct RestExceptionOther : RestException {
    using RestException::RestException;
};

// Any code gives an exception, even 200, so the caller decides beforehand whether there is an
// error. Each case names its type because make_exception_ptr stores the static type of its
// argument.
struct RestExceptionFactory {
    static std::exception_ptr NewFromStatusCode(int code) {
        switch (code) {
        case 401: return std::make_exception_ptr(RestExceptionUnauthorized());
        case 403: return std::make_exception_ptr(RestExceptionForbidden());
        case 404: return std::make_exception_ptr(RestExceptionNotFound());
        case 426: return std::make_exception_ptr(RestExceptionUpgradeRequired());
        case 500: return std::make_exception_ptr(RestExceptionInternalServerError());
        default: return std::make_exception_ptr(RestExceptionOther(code));
        }
    }
};

} // namespace Tavro
