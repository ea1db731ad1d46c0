#pragma once

#include "engine/net/Http.h"

#include <optional>
#include <utility>

namespace Tavro::Client {

/// The error text of an exchange that was cancelled or took too long.
inline constexpr std::string_view CancelledText = "A task was canceled.";

/// What one exchange brought, apart from the decoded body. A failed exchange is an answer too: its status is
/// 0 and `errorText` says why. So is one that something else than the backend has answered.
struct IApiResponse {
    int statusCode = 0;
    Engine::HttpHeaders headers;
    /// Empty when the exchange and the decoding succeeded.
    std::string errorText;
    std::optional<std::string> rawContent;
    /// The record that the body is read as, for logs.
    std::string_view responseType;

    /// Whether a whole answer came that could be decoded, whatever its status.
    bool Arrived() const { return errorText.empty() && statusCode != 0; }
};

/// `T` is a `Ref` to the answer's record, or `Any` where no record belongs to the operation.
template<class T>
struct ApiResponse : IApiResponse {
    /// Nothing for an empty body, a failed exchange or a body that couldn't be decoded.
    T data{};

    ApiResponse() = default;
    ApiResponse(IApiResponse answer, T data) : IApiResponse(std::move(answer)), data(std::move(data)) {}
};

} // namespace Tavro::Client
