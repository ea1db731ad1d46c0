#pragma once

#include "core/log/Logger.h"
#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "session/help/HelpDesk.h"

namespace Tavro {

class AuthenticateUser;
class LoginState;
class ObservableRequestFactory;
class TavroClient;
struct BuildSettings;

/// Opens the help desk, which is told first who the learner is.
class Zendesk : public Engine::Owner {
public:
    void OpenHelpCenter() { Prepare(HelpDesk::View::HelpCenter); }
    void OpenSupport() { Prepare(HelpDesk::View::Support); }
    void OpenCreateRequest() { Prepare(HelpDesk::View::CreateRequest); }

private:
    static constexpr Logger log = LogFactory::Create<Zendesk>();

    Engine::Routine Prepare(HelpDesk::View view);
    void Anonymous();
    void Authenticate(HelpDesk::View view);

    Engine::InjectLazy<HelpDesk> helpDesk;
    Engine::Inject<const BuildSettings> settings;
    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<LoginState> loginState;
    Engine::Inject<AuthenticateUser> authenticateUser;
};

} // namespace Tavro
