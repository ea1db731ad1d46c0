#pragma once

#include "core/preferences/UserPreferences.h"
#include "core/settings/BuildSettings.h"

namespace Tavro {

/// Where the backend is.
class HostResolver {
public:
    virtual ~HostResolver() = default;
    virtual std::string RestBaseUrl() const = 0;
    virtual void SetRestBaseUrl(const std::string& baseUrl) = 0;
};

/// The build's address, unless a developer has stored another one.
class HostResolverConfigImpl : public HostResolver {
public:
    std::string RestBaseUrl() const override {
        auto address = preferences->restBaseUrlOverride.Get();
        return address && !address->empty() ? *address : settings->restBaseUrl;
    }
    void SetRestBaseUrl(const std::string& baseUrl) override {
        preferences->restBaseUrlOverride.Set(baseUrl);
    }

private:
    Engine::Inject<UserPreferences> preferences;
    Engine::Inject<const BuildSettings> settings;
};

/// An address that is simply given.
class HostResolverImpl : public HostResolver {
public:
    explicit HostResolverImpl(std::string restBaseUrl) : restBaseUrl(std::move(restBaseUrl)) {}

    std::string RestBaseUrl() const override { return restBaseUrl; }
    void SetRestBaseUrl(const std::string& baseUrl) override { restBaseUrl = baseUrl; }

private:
    std::string restBaseUrl;
};

} // namespace Tavro
