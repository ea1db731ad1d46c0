#pragma once

#include "core/log/Logger.h"
#include "engine/inject/Inject.h"
#include "engine/reactive/Stream.h"
#include "session/help/HelpDesk.h"

namespace Tavro {

class LoginState;
class ObservableRequestFactory;
class TavroClient;
struct BuildSettings;

/// Opens the help desk, which is told first who the learner is. That may take a while: one wish waits at a
/// time, and only as long as the page lives on which it was made.
class Zendesk {
public:
    void OpenHelpCenter(Engine::Lifetime& page) { Open(page, HelpDesk::View::HelpCenter); }
    void OpenSupport(Engine::Lifetime& page) { Open(page, HelpDesk::View::Support); }
    void OpenCreateRequest(Engine::Lifetime& page) { Open(page, HelpDesk::View::CreateRequest); }

private:
    static constexpr Logger log = LogFactory::Create<Zendesk>();

    void Open(Engine::Lifetime& page, HelpDesk::View view);
    Engine::Stream<Engine::Done> Identify();
    void Anonymous();
    Engine::Stream<Engine::Done> Authenticate();

    Engine::InjectLazy<HelpDesk> helpDesk;
    Engine::Inject<const BuildSettings> settings;
    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<LoginState> loginState;
    Engine::Subscription waiting;
};

} // namespace Tavro
