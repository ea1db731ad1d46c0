#pragma once

#include "core/log/Logger.h"
#include "core/util/BoundAction.h"
#include "engine/device/Clock.h"
#include "engine/device/Files.h"
#include "engine/device/Random.h"
#include "engine/motion/Owner.h"
#include "model/record/Ref.h"
#include "ui/overlays/Spinner.h"

#include <exception>

namespace Tavro {
class AuthenticateUser;
class BrazeHandler;
class ConfigFetcher;
class ConfigState;
class LoginState;
class MobileAttribution;
class ObservableRequestFactory;
class SignupState;
class TavroAnalytics;
class TavroClient;
class TokenRefresher;
class UserPreferences;
struct BuildSettings;
} // namespace Tavro
namespace Tavro::Model {
struct LoginResponse;
struct SignupRequest;
} // namespace Tavro::Model

namespace Tavro::UI {

class FailurePopup;

/// Makes the account while a new learner answers the questionnaire.
class SignupHandler : public Owner {
public:
    static constexpr int AccountExistErrorCode = 409;
    using Action = BoundAction<>;
    using ErrorAction = BoundAction<std::exception_ptr>;

    struct Data {
        Handle<Node> overlay;   ///< for the spinner
        Action onLoggedIn;      ///< the address had an account, whose questionnaire is done
        Action signupCompleted; ///< the account is there, or has its new name
    };
    void SetData(Data next) { data = std::move(next); }
    /// Offers a reset mail to this address: it has an account, and the password wasn't its.
    BoundAction<std::string> accountExistsFlow;

    /// Signs up with what was typed. Goes on at once when that isn't needed.
    void TryToSignup(Action onSuccess);
    void UpdateName(const std::string& name, Action onSuccess);
    /// Until the backend has answered, nothing else is sent.
    bool IsBusy() const { return spinner.IsShown() || testersSignup.Active(); }

    /// Makes a tester's account with a finished questionnaire. Only for builds with test accounts.
    void HandleEmailSignup(Action onSignupComplete, ErrorAction onError);

private:
    static constexpr Logger log = LogFactory::Create<SignupHandler>();

    using LoginRef = Model::Ref<Model::LoginResponse>;
    using Signups = Stream<LoginRef>;

    void HandleEmailSignup(const std::string& firstname, const std::string& email);
    Signups SendSignup(Model::SignupRequest request);
    void SetPDRaffleState();
    void OnSignedUp();
    void OnSignupFailed(const std::string& email, const std::exception_ptr& error);

    void TryToLoginEmail(const std::string& email);
    void OnLoggedIn();
    void EnterAccount();
    void OnAuthenticated();
    void OnLoginFailed(const std::exception_ptr& error);

    Stream<Done> FinishTestAccount(const std::string& email);
    void RefreshConfig();

    void ShowSpinner();
    void HideSpinner() { spinner.Hide(); }

    Inject<TavroAnalytics> tavroAnalytics;
    Inject<LoginState> loginState;
    Inject<SignupState> signupState;
    Inject<TavroClient> client;
    Inject<ObservableRequestFactory> requests;
    Inject<ConfigState> configState;
    Inject<ConfigFetcher> configFetcher;
    Inject<BrazeHandler> brazeHandler;
    Inject<UserPreferences> userPreferences;
    Inject<MobileAttribution> mobileAttribution;
    Inject<TokenRefresher> tokenRefresher;
    Inject<AuthenticateUser> authenticateUser;
    Inject<FailurePopup> failurePopup;
    Inject<const BuildSettings> buildSettings;
    Inject<Assets> assets;
    Inject<Clock> clock;
    Inject<Random> random;

    OwnSpinner spinner{RingAt::Top};
    Subscription testersSignup;
    Data data;
    Action onQuestionnaireNotCompleted; ///< where the questionnaire goes on once the learner has an account
};

/// What the header about the experiment with dashboard versions says for a developer's choice.
std::string GetRaffleString(int pdraffle);

} // namespace Tavro::UI
