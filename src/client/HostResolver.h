#pragma once

#include "core/preferences/UserPreferences.h"
#include "core/settings/BuildSettings.h"

namespace Tavro {

/// Where the backend is: at the build's address, unless a developer has stored another one.
class HostResolver {
public:
    std::string RestBaseUrl() const {
        auto address = preferences->restBaseUrlOverride.Get();
        return address && !address->empty() ? *address : settings->restBaseUrl;
    }
    /// From the next start on. An empty address takes it back.
    void SetRestBaseUrl(const std::string& baseUrl) { preferences->restBaseUrlOverride.Set(baseUrl); }

private:
    Engine::Inject<UserPreferences> preferences;
    Engine::Inject<const BuildSettings> settings;
};

} // namespace Tavro
