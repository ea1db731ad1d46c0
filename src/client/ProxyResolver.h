#pragma once

#include "core/log/Logger.h"
#include "engine/inject/Inject.h"

#include <string>

namespace Engine {
class Platform;
}

namespace Tavro {

class UserPreferences;

/// The HTTP proxy that a developer may have switched on. Belongs to the main thread.
class ProxyResolver {
public:
    /// "http://host:port"; empty for none.
    const std::string& Proxy() const { return proxyAddress; }
    /// Reads the preferences, and the phone's own proxy where they say so.
    void UpdateProxyAddress();
    bool UseCustom() const;

private:
    static constexpr Logger log = LogFactory::Create<ProxyResolver>();

    void Enable(const std::string& host, int port);
    void Disable();

    Engine::Inject<UserPreferences> preferences;
    Engine::Inject<Engine::Platform> platform;
    std::string proxyAddress;
};

} // namespace Tavro
