#pragma once

#include "core/util/BoundAction.h"
#include "engine/inject/Inject.h"
#include "engine/motion/Owner.h"
#include "engine/reactive/Property.h"
#include "model/record/Text.h"

#include <exception>
#include <set>
#include <string>

namespace Engine {
struct Links;
}

namespace Tavro {

class AuthenticateUser;
class ObservableRequestFactory;
class OutsideServices;
class TavroClient;
class TokenRefresher;
class UserPreferences;

/// Handles links that lead into the app. There is one kind: the link of a password mail, which signs the
/// learner in. The link that opened the app is handled as soon as this object is made.
class DeepLinkManager : public Engine::Owner {
public:
    DeepLinkManager();
    ~DeepLinkManager() override;

    // ---- Lent by the screen that asked for the mail
    BoundAction<> onSuccessFullLogIn;
    BoundAction<> showSpinner;
    BoundAction<> hideSpinner;
    void ClearActions();

    /// How far the last link has led the learner. The launch waits while one is under way.
    enum class Progress { None, UnderWay, SignedIn };
    const Engine::Property<Progress>& LinkProgress() const { return progress; }

    void OnDeepLinkActivated(const std::string& url);
    /// What the attribution service tells about a link that opened the app: JSON text.
    void OnDeepLinkData(const std::string& json);

private:
    void HandleForgotPassword(const Model::Text& token);
    void HandleLogin(const std::string& token);
    void OnLogin();
    void OnError(const std::string& token, const std::exception_ptr& error);
    void MarkQuestionnaireCompleted();

    Engine::Inject<Engine::Links> links;
    Engine::Inject<OutsideServices> services;
    Engine::Inject<TavroClient> client;
    Engine::Inject<ObservableRequestFactory> requests;
    Engine::Inject<UserPreferences> preferences;
    Engine::Inject<TokenRefresher> tokenRefresher;
    Engine::Inject<AuthenticateUser> authenticateUser;
    /// Those that are or have been exchanged: the system may deliver a link twice.
    std::set<std::string> usedTokens;
    Engine::Property<Progress> progress;
};

} // namespace Tavro
