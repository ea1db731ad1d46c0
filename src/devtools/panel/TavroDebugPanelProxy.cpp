/*
 * Edits the proxy settings and shows what has become of them. The fields are only a draft until
 * ApplyProxy stores them, has the resolver work out the address and hands that to the client. The
 * switches store their value at once and make the resolver update. The status rows compare the
 * client's proxy, the resolver's and the phone's, which can differ.
 */
#include "devtools/panel/TavroDebugPanelProxy.h"

#include "client/ProxyResolver.h"
#include "client/TavroClient.h"
#include "devtools/panel/DebugRows.h"
#include "engine/device/Platform.h"
#include "engine/text/Ascii.h"

namespace Tavro::UI {
namespace {

/// "proxy.example" of "http://proxy.example:8888".
std::string HostOf(const std::string& address) {
    // Needs an address with both "//" and a port. In the example the host begins at 7, and the
    // last colon is at 20, which gives 13 characters; the first colon would be that of "http:".
    size_t begin = address.find("//") + 2;
    return address.substr(begin, address.rfind(':') - begin);
}

} // namespace

void TavroDebugPanelProxy::OnCreated() {
    DebugPage::OnCreated();
    address = Rows().Add<DebugField>();
    address->SetLabel("Address");
    port = Rows().Add<DebugField>();
    port->SetLabel("Port");
    Build buttons = Rows().Row({.gap = 8});
    buttons.Add<DebugChip>().SetData({.text = "Apply", .onPointerClicked = [this] { ApplyProxy(); }});
    buttons.Add<DebugChip>().SetData(
        {.text = "Copy the phone's", .onPointerClicked = [this] { CopyProxy(); }});

    useProxy = AddSwitch("Use a proxy", userPreferences->useProxy);
    useCustomProxy = AddSwitch("Use this address, not the phone's", userPreferences->useCustomProxy);
    proxyOn = Rows().Add<TavroDebugTextObject>();
    currentProxy = Rows().Add<TavroDebugTextObject>();
    resolverState = Rows().Add<TavroDebugTextObject>();
    phonesProxy = Rows().Add<TavroDebugTextObject>();
}

Handle<DebugSwitch> TavroDebugPanelProxy::AddSwitch(const char* title, Preference<bool>& preference) {
    auto& row = Rows().Add<DebugSwitch>();
    row.SetData({.title = title, .onToggled = [this, &preference](bool on) {
                     preference.Set(on);
                     proxyResolver->UpdateProxyAddress();
                     // The switches are read back after the update, as the resolver may have
                     // changed them. The fields are left out, so text that isn't applied yet
                     // stays.
                     ShowSwitches();
                     ShowStatus();
                 }});
    return row;
}

void TavroDebugPanelProxy::Refresh() {
    ShowFields();
    ShowSwitches();
    ShowStatus();
}

void TavroDebugPanelProxy::ApplyProxy() {
    userPreferences->proxyIp.Set(address->Text());
    // A port that can't be read is stored as 0, which the refresh below then shows.
    userPreferences->proxyPort.Set(ToNumber<int>(port->Text()).value_or(0));
    // Must come before SetProxy, which takes the address the resolver has just worked out.
    proxyResolver->UpdateProxyAddress();
    client->SetProxy(proxyResolver->Proxy());
    Refresh();
}

void TavroDebugPanelProxy::CopyProxy() {
    std::string proxy = platform->Proxy();
    // Keeps the typed text when the phone names no proxy, which may also come as a text with
    // "null" in it.
    if (proxy.empty() || proxy.find("null") != proxy.npos) return;
    size_t colon = proxy.find(':');
    // Without a colon the whole text is the address and the port field stays as it is. Nothing is
    // stored before "Apply".
    address->SetText(proxy.substr(0, colon));
    if (colon != proxy.npos) port->SetText(proxy.substr(colon + 1));
}

void TavroDebugPanelProxy::ShowFields() {
    address->SetText(userPreferences->proxyIp.Get());
    port->SetText(std::to_string(userPreferences->proxyPort.Get()));
}

/// The resolver switches a proxy off that has no address.
void TavroDebugPanelProxy::ShowSwitches() {
    useProxy->Show(userPreferences->useProxy.Get());
    useCustomProxy->Show(userPreferences->useCustomProxy.Get());
}

void TavroDebugPanelProxy::ShowStatus() {
    std::string used = client->ConfigApi().Configuration()->proxy;
    std::string resolved = proxyResolver->Proxy();
    std::string phones = platform->Proxy();
    proxyOn->SetText("Proxy in use", used.empty() ? "False" : "True");
    currentProxy->SetText("Its host", used.empty() ? "not defined" : HostOf(used));
    resolverState->SetText("Address that was found", resolved.empty() ? "no address" : resolved);
    // Set only after the other rows, and only for display: the word tells a missing proxy on
    // Android from a platform other than Android.
    if (phones.empty()) phones = platform->IsAndroid() ? "null" : "not android";
    phonesProxy->SetText("The phone's proxy", phones);
}

} // namespace Tavro::UI
