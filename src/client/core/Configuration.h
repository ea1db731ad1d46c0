#pragma once

#include "client/core/ApiResponse.h"

#include <exception>
#include <functional>
#include <map>
#include <vector>

namespace Tavro::Client {

/// Decides which answers are errors. Gives nothing for those that aren't.
using ExceptionFactory = std::function<std::exception_ptr(const std::string& operation, const IApiResponse&)>;

/// Whether the exchange itself is to be repeated at once, by its answer and the number of exchanges made.
/// Further attempts after a pause are the request wrapper's.
using RetryPolicy = std::function<bool(const IApiResponse&, int made)>;

/// A server that an operation may use in place of the usual one. Its address may hold variables in braces.
struct ServerDescription {
    struct Variable {
        std::string name;
        std::string defaultValue;
        std::vector<std::string> allowedValues;
    };
    using Values = std::map<std::string, std::string>;

    std::string url;
    std::string description;
    std::vector<Variable> variables;

    std::string Address(const Values& values = {}) const;
};

/// What the requests of one API family have in common.
struct Configuration {
    std::string basePath;
    /// Sent with every request, unless the operation has a header of the same name.
    Engine::HttpHeaders defaultHeaders;
    /// Milliseconds for a whole exchange.
    int timeout = 100'000;
    /// "http://host:port"; empty for none.
    std::string proxy;
    std::string userAgent;
    /// PEM file with the client's certificate and key; empty for none.
    std::string clientCertificate;
    RetryPolicy retryPolicy;
    std::map<std::string, std::string> apiKey;
    std::map<std::string, std::string> apiKeyPrefix;
    /// Alternative servers by operation, such as "ExerciseApi.Exercise".
    std::map<std::string, std::vector<ServerDescription>> operationServers;

    /// Empty when there is no such key.
    std::string GetApiKeyWithPrefix(const std::string& identifier) const;
    /// Empty when the operation has no servers of its own.
    std::string GetOperationServerUrl(const std::string& operation, int index,
                                      const ServerDescription::Values& values = {}) const;

    /// An `ApiException` for every status of 400 or above.
    static std::exception_ptr DefaultExceptionFactory(const std::string& operation,
                                                      const IApiResponse& response);
    /// The same, but its message leaves out the answer's body, which tells about the learner.
    static std::exception_ptr PrivateExceptionFactory(const std::string& operation,
                                                      const IApiResponse& response);
};

} // namespace Tavro::Client
