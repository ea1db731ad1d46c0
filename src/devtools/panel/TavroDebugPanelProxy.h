/*
 * Declares the page that edits, applies and reports the proxy, with its rows kept as handles so
 * that they can be updated in place.
 */
#pragma once

#include "core/preferences/UserPreferences.h"
#include "devtools/panel/DebugPage.h"

namespace Engine {
class Platform;
}
namespace Tavro {
class ProxyResolver;
class TavroClient;
} // namespace Tavro

namespace Tavro::UI {

class DebugField;
class DebugSwitch;
class TavroDebugTextObject;

/// Sends the app's requests through an HTTP proxy.
class TavroDebugPanelProxy : public DebugPage {
    void OnCreated() override;
    void Refresh() override;
    Handle<DebugSwitch> AddSwitch(const char* title, Preference<bool>& preference);
    void ApplyProxy();
    void CopyProxy();
    // Apart from the other two, so that a toggled switch can update the page without overwriting
    // typed text.
    void ShowFields();
    void ShowSwitches();
    void ShowStatus();

    Inject<UserPreferences> userPreferences;
    Inject<ProxyResolver> proxyResolver;
    Inject<TavroClient> client;
    Inject<Platform> platform;

    // The rows are made in OnCreated, which has to run before any of the Show methods.
    Handle<DebugField> address;
    Handle<DebugField> port;
    Handle<DebugSwitch> useProxy;
    Handle<DebugSwitch> useCustomProxy;
    Handle<TavroDebugTextObject> proxyOn;
    Handle<TavroDebugTextObject> currentProxy;
    Handle<TavroDebugTextObject> resolverState;
    Handle<TavroDebugTextObject> phonesProxy;
};

} // namespace Tavro::UI
