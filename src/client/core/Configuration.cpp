/*
 * Works out server addresses and API keys and decides which answers become exceptions.
 * GetOperationServerUrl finds an operation's alternative servers and lets
 * ServerDescription::Address fill in the chosen one; an empty result leaves the caller to its
 * usual address. Both exception factories go through ErrorOf and differ only in the text they hand
 * it.
 */
#include "client/core/Configuration.h"

#include "client/core/ApiException.h"
#include "core/text/TextUtilities.h"

#include <algorithm>
#include <stdexcept>

namespace Tavro::Client {

namespace {

std::string Joined(const std::vector<std::string>& texts) {
    std::string joined;
    for (auto& text : texts)
        joined += (joined.empty() ? "" : ",") + text;
    return joined;
}

std::exception_ptr ErrorOf(const std::string& operation, const IApiResponse& response,
                           const std::string& told) {
    // A failed exchange has status 0 and so gives no exception; its errorText has to be looked at
    // instead.
    if (response.statusCode < 400) return nullptr;
    return std::make_exception_ptr(ApiException(response.statusCode,
                                                "Error calling " + operation + ": " + told,
                                                response.rawContent, response.headers, operation));
}

} // namespace

std::string ServerDescription::Address(const Values& values) const {
    std::string address = url;
    for (auto& variable : variables) {
        auto given = values.find(variable.name);
        const std::string& value = given == values.end() ? variable.defaultValue : given->second;
        // Only a given value is checked against the list; the default is used as it is.
        if (given != values.end() && !std::ranges::count(variable.allowedValues, value)) {
            throw std::logic_error("The variable `" + variable.name +
                                   "` in the server URL has invalid value #" + value + ". Must be " +
                                   Joined(variable.allowedValues));
        }
        TextUtilities::ReplaceAll(address, "{" + variable.name + "}", value);
    }
    return address;
}

// Prefix "Bearer" and key "k" give "Bearer k"; without a prefix the key stands alone.
std::string Configuration::GetApiKeyWithPrefix(const std::string& identifier) const {
    auto key = apiKey.find(identifier);
    if (key == apiKey.end()) return {};
    auto prefix = apiKeyPrefix.find(identifier);
    return prefix == apiKeyPrefix.end() ? key->second : prefix->second + " " + key->second;
}

std::string Configuration::GetOperationServerUrl(const std::string& operation, int index,
                                                 const ServerDescription::Values& values) const {
    auto found = operationServers.find(operation);
    if (found == operationServers.end()) return {};
    auto& servers = found->second;
    // Two servers allow 0 and 1. An empty list refuses even the default index 0.
    if (index < 0 || index >= int(servers.size())) {
        throw std::logic_error("Invalid index " + std::to_string(index) +
                               " when selecting the server. Must be less than " +
                               std::to_string(servers.size()) + ".");
    }
    return servers[index].Address(values);
}

std::exception_ptr Configuration::DefaultExceptionFactory(const std::string& operation,
                                                          const IApiResponse& response) {
    return ErrorOf(operation, response, response.rawContent.value_or(""));
}

// A 404 of "Exercise" reads "Error calling Exercise: 404". The body still travels in the
// exception's errorContent.
std::exception_ptr Configuration::PrivateExceptionFactory(const std::string& operation,
                                                          const IApiResponse& response) {
    return ErrorOf(operation, response, std::to_string(response.statusCode));
}

} // namespace Tavro::Client
