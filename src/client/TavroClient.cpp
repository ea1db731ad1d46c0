/*
 * Keeps the API families of the backend in step: a header or proxy set here reaches every one of
 * them. ForEach goes through Get, which makes a family at its first use, so the first change to
 * all also makes all, and none misses a header that was set early.
 */
#include "client/TavroClient.h"

#include "client/HostResolver.h"
#include "client/ProxyResolver.h"
#include "client/UserAgentResolver.h"
#include "engine/net/HttpClient.h"
#include "engine/reactive/Scheduler.h"

namespace Tavro {

TavroClient& TavroClient::Create() {
    SetHeader(XTavroClientVersion, userAgentResolver->tavroClientVersion);
    SetProxy(proxyResolver->Proxy());
    return *this;
}

Client::Configuration TavroClient::NewConfiguration() const {
    return {.basePath = hostResolver->RestBaseUrl(),
            .proxy = proxyResolver->Proxy(),
            .userAgent = userAgentResolver->userAgent};
}

void TavroClient::ForEach(const std::function<void(Api::ApiFamily&)>& change) {
    // The tuple parameter serves only to deduce the list of families for the fold.
    auto changeAll = [&]<class... Families>(const Made<Families...>&) { (change(Get<Families>()), ...); };
    changeAll(families);
}

void TavroClient::SetHeader(const std::string& header, const std::string& value) {
    ForEach([&](Api::ApiFamily& family) { family.SetHeader(header, value); });
}

void TavroClient::SetProxy(const std::string& proxy) {
    ForEach([&](Api::ApiFamily& family) { family.SetProxy(proxy); });
}

} // namespace Tavro
