#include "session/help/Zendesk.h"

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/settings/BuildSettings.h"
#include "model/service/Account.h"
#include "model/service/User.h"
#include "session/AuthenticateUser.h"
#include "session/state/LoginState.h"

namespace Tavro {

Engine::Routine Zendesk::Prepare(HelpDesk::View view) {
    co_await Engine::First<bool>(helpDesk->Initialized(), [](bool initialized) { return initialized; });
    if (settings->IsUsingZendeskJwt()) {
        Authenticate(view);
        co_return;
    }
    Anonymous();
    helpDesk->Open(view);
}

void Zendesk::Anonymous() {
    auto& user = loginState->User().Get();
    if (user) helpDesk->SetAnonymousIdentity(user->email.OrEmpty(), user->firstName.OrEmpty());
}

void Zendesk::Authenticate(HelpDesk::View view) {
    requests->Create("zendesk", client->Create().ZendeskApi().ZendeskJWTWithHttpInfoAsync())
        .Subscribe(
            authenticateUser->session,
            [this, view](auto& response) {
                log.Debug("Setting token");
                helpDesk->SetTokenIdentity(response->jwt);
                log.Debug("Performing action");
                helpDesk->Open(view);
            },
            [](std::exception_ptr error) { log.Error(error); });
}

} // namespace Tavro
