#pragma once

#include "core/log/Logger.h"
#include "core/util/BoundAction.h"
#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "engine/reactive/Property.h"
#include "engine/reactive/Stream.h"
#include "model/record/Ref.h"
#include "model/record/Text.h"

#include <exception>
#include <set>
#include <string>

namespace Engine {
struct Links;
}
namespace Tavro::Model {
struct LoginResponse;
}

namespace Tavro {

class AuthenticateUser;
class OutsideServices;
class TokenRefresher;
class UserPreferences;

/// Handles links that lead into the app. There is one kind: the link of a password mail, which signs the
/// learner in, whoever was signed in before.
class DeepLinkManager : public Engine::Owner {
public:
    DeepLinkManager();

    // A link may come on any page, so the spinner is the app's.
    BoundAction<> showSpinner;
    BoundAction<> hideSpinner;

    /// The app can sign learners in from now on. The last link that came before is handled now; it may be the
    /// one that opened the app.
    void Start();
    /// Whether the last link has signed its learner in. Waits while one is about to.
    Engine::Stream<bool> HasSignedIn() const;

    void OnDeepLinkActivated(const std::string& url);
    /// What the attribution service tells about a link that opened the app: JSON text.
    void OnDeepLinkData(const std::string& json);

private:
    static constexpr Logger log = LogFactory::Create<DeepLinkManager>();

    enum class Progress { None, UnderWay, SignedIn };

    void HandleForgotPassword(const Model::Text& token);
    void Exchange(const std::string& token);
    Engine::Routine HandleLogin(Model::Ref<Model::LoginResponse> response);
    void OnError(const std::string& token, const std::exception_ptr& error);

    Engine::Inject<Engine::Links> links;
    Engine::Inject<OutsideServices> services;
    Engine::Inject<UserPreferences> preferences;
    Engine::Inject<TokenRefresher> tokenRefresher;
    Engine::Inject<AuthenticateUser> authenticateUser;
    /// Those that are or have been exchanged: the system may deliver a link twice.
    std::set<std::string> usedTokens;
    std::string early; ///< the token that waits for the start
    bool started = false;
    Engine::Property<Progress> progress;
    Engine::Subscription exchange;
};

} // namespace Tavro
