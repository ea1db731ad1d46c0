/*
 * Works out the proxy address from the preferences or from the phone's own setting, and keeps it
 * as one URL. UpdateProxyAddress decides and ends in Enable or Disable, which also write the
 * outcome back to the preferences. The URL stays empty until an update has enabled a proxy.
 */
#include "client/ProxyResolver.h"

#include "core/preferences/UserPreferences.h"
#include "engine/device/Platform.h"
#include "engine/text/Ascii.h"

namespace Tavro {

namespace {

struct Address {
    std::string host;
    int port;
};

/// What a phone says of its proxy: "host:port". Without one it may say "null".
Address ParseSystemProxy(const std::string& text) {
    constexpr int usualPort = 8888;
    size_t colon = text.find(':');
    std::string host = text.substr(0, colon);
    if (host.find("null") != host.npos) {
        LogFactory::Create<ProxyResolver>().Warning("Proxy address in android settings contains null");
        return {};
    }
    if (colon == text.npos) return {host, usualPort};
    std::string port = text.substr(colon + 1, text.find(':', colon + 1) - colon - 1);
    return {host, Engine::ToNumber<int>(port).value_or(usualPort)};
}

} // namespace

bool ProxyResolver::UseCustom() const {
    return preferences->useCustomProxy.Get();
}

void ProxyResolver::UpdateProxyAddress() {
    if (!preferences->useProxy.Get()) return Disable();
    try {
        Address address = UseCustom() ? Address{preferences->proxyIp.Get(), preferences->proxyPort.Get()}
                                      : ParseSystemProxy(platform->Proxy());
        if (address.host.empty()) return Disable();
        Enable(address.host, address.port);
    } catch (const std::exception& error) {
        log.Error(error);
        Disable();
    }
}

void ProxyResolver::Enable(const std::string& host, int port) {
    // The address in use replaces the stored one, even when it came from the phone.
    preferences->proxyIp.Set(host);
    preferences->proxyPort.Set(port);
    proxyAddress = "http://" + host + ":" + std::to_string(port);
    log.Debug("Setting proxy ip to: {address} | UseCustom: {custom}", proxyAddress, UseCustom());
}

void ProxyResolver::Disable() {
    log.Debug("The proxy is turned off");
    // Stored, so later updates stop at their first check until the preference is switched on
    // again.
    preferences->useProxy.Set(false);
    proxyAddress.clear();
}

} // namespace Tavro
