#pragma once

#include "core/log/Logger.h"
#include "core/services/Learner.h"
#include "core/services/OutsideServices.h"
#include "engine/device/Platform.h"
#include "engine/inject/Inject.h"

namespace Tavro {

/// Keeps the engagement service informed who the learner is, for its notifications and messages. It is the
/// one service that hears names and e-mail addresses. A desktop has none.
class BrazeHandler {
public:
    /// Follows the signed-in learner, from the start of the app.
    void Start();
    /// Listens for the service's messages inside the app.
    void Init();
    void SendEventSignup();

    void TryToTriggerNextInAppMessage();
    void OnRequestInAppMessageButtonClick();

private:
    static constexpr Logger log = LogFactory::Create<BrazeHandler>();
    static constexpr auto service = "Braze";

    void OnUserChanged(const std::optional<Learner>& user);
    void Call(std::string operation, std::vector<std::pair<std::string, ServiceValue>> values = {});

    Engine::Inject<OutsideServices> services;
    Engine::Inject<Engine::Platform> platform;
    Engine::Inject<SignedInLearner> login;
    Engine::InjectLazy<ServerConfig> config;
    std::string currentIdentity;
    Engine::Subscription listening;
    Engine::Lifetime life;
};

} // namespace Tavro
