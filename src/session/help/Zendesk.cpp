#include "session/help/Zendesk.h"

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/settings/BuildSettings.h"
#include "model/service/Account.h"
#include "model/service/User.h"
#include "session/state/LoginState.h"

namespace Tavro {

using Engine::Done;
using Engine::Stream;

void Zendesk::Open(Engine::Lifetime& page, HelpDesk::View view) {
    waiting.End();
    waiting = Engine::First<bool>(helpDesk->Initialized(), [](bool initialized) { return initialized; })
                  .Then([this](bool) { return Identify(); })
                  .Subscribe(
                      page, [this, view](Done) { helpDesk->Open(view); },
                      [](const std::exception_ptr& error) { log.Error(error); });
}

Stream<Done> Zendesk::Identify() {
    if (settings->IsUsingZendeskJwt()) return Authenticate();
    Anonymous();
    return Stream<Done>::Of({});
}

void Zendesk::Anonymous() {
    auto& user = loginState->User().Get();
    if (user) helpDesk->SetAnonymousIdentity(user->email.OrEmpty(), user->firstName.OrEmpty());
}

Stream<Done> Zendesk::Authenticate() {
    return requests->Create("zendesk", client->Create().ZendeskApi().ZendeskJWTWithHttpInfoAsync())
        .Map([this](const auto& response) {
            log.Debug("Setting token");
            helpDesk->SetTokenIdentity(response->jwt);
            return Done();
        });
}

} // namespace Tavro
