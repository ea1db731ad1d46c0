/*
 * Holds the configuration of an API family and changes it by copy and swap. A reader takes the
 * current snapshot under the mutex and then works without the lock; a later change leaves that
 * snapshot as it was.
 */
#include "client/api/ApiFamily.h"

namespace Tavro::Api {

// The client takes basePath before the configuration is moved away; the order of the members in
// the class sees to that.
ApiFamily::ApiFamily(Engine::HttpClient& http, Engine::Scheduler& scheduler,
                     Client::Configuration configuration, Client::ExceptionFactory exceptionFactory)
    : client(http, scheduler, configuration.basePath),
      exceptionFactory(std::move(exceptionFactory)),
      configuration(std::make_shared<const Client::Configuration>(std::move(configuration))) {}

std::shared_ptr<const Client::Configuration> ApiFamily::Configuration() const {
    std::lock_guard lock(mutex);
    return configuration;
}

void ApiFamily::Change(const std::function<void(Client::Configuration&)>& change) {
    std::lock_guard lock(mutex);
    auto changed = std::make_shared<Client::Configuration>(*configuration);
    // Runs under the mutex, so it must not call Configuration or the setters, which would lock it
    // a second time.
    change(*changed);
    configuration = std::move(changed);
}

void ApiFamily::SetHeader(const std::string& name, const std::string& value) {
    // Has tells a header that is missing from one that is set to an empty text.
    if (Configuration()->defaultHeaders.Get(name) == value && Configuration()->defaultHeaders.Has(name))
        return;
    Change([&](auto& configuration) { configuration.defaultHeaders.Set(name, value); });
}

void ApiFamily::RemoveHeader(const std::string& name) {
    Change([&](auto& configuration) { configuration.defaultHeaders.Remove(name); });
}

void ApiFamily::SetProxy(const std::string& proxy) {
    if (Configuration()->proxy == proxy) return;
    Change([&](auto& configuration) { configuration.proxy = proxy; });
}

} // namespace Tavro::Api
