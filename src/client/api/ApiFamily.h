#pragma once

#include "client/core/ApiClient.h"
#include "client/core/Configuration.h"

#include <mutex>

namespace Tavro::Api {

/// What all API families share. Each has a configuration of its own, held as one unchanging snapshot that is
/// swapped whole, so requests can be made from it while another thread sets a header.
class ApiFamily {
public:
    ApiFamily(Engine::HttpClient& http, Engine::Scheduler& scheduler, Client::Configuration configuration,
              Client::ExceptionFactory exceptionFactory);

    std::shared_ptr<const Client::Configuration> Configuration() const;
    void SetHeader(const std::string& name, const std::string& value);
    void RemoveHeader(const std::string& name);
    void SetProxy(const std::string& proxy);

protected:
    /// The steps that every operation goes through; defined beside the operations.
    struct Steps;

private:
    void Change(const std::function<void(Client::Configuration&)>& change);

    const Client::ApiClient client;
    const Client::ExceptionFactory exceptionFactory;
    mutable std::mutex mutex;
    std::shared_ptr<const Client::Configuration> configuration;
};

} // namespace Tavro::Api
