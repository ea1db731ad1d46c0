/*
 * Holds the state that the moves between account screens and questionnaire share: the screen now
 * shown, the one to go back to, the data lent to the questionnaire, and what to do at a log-out.
 * OnCreated runs MakeScreens before Begin, because Begin uses the handles made there.
 */
#pragma once

#include "core/log/Logger.h"
#include "onboarding/questionnaire/FlowQuestionnaireController.h"
#include "ui/overlays/Spinner.h"
#include "ui/screens/SlidingScreenContainer.h"

namespace Tavro {
class AuthenticateUser;
class FeatureFlagsService;
class LocalizationContext;
class LoginState;
class SignupState;
class SkipQuestionnaireHook;
class UserPreferences;
struct BuildSettings;
} // namespace Tavro

namespace Tavro::UI {

class FailurePopup;
class PopupGeneric;
class ScreenGetStarted;
class ScreenLogin;
class SignupHandler;
class SignupScene;

/// Runs the signup scene: get started, login and the questionnaire, and the ways between them.
class FlowControllerSignup : public Component {
public:
    // Only keeps the reference, so the scene must outlive this controller. Nothing is built before
    // OnCreated.
    explicit FlowControllerSignup(SignupScene& scene);

private:
    static constexpr Logger log = LogFactory::Create<FlowControllerSignup>();

    void OnCreated() override;
    void MakeScreens();
    void Begin();
    Routine ReadFeatureFlags();
    // The member pointer says which bool of the lent data the flag switches on, so one function
    // serves both flags.
    void Ask(const Stream<bool>& flag, bool FlowQuestionnaireController::Data::*feature);

    // ---- Ways between the screens
    Handle<Screen> SetCurrentScreen(Screen& screen);
    void MoveToScreen(Screen& screen);
    void MoveBackToScreen(Screen& screen);
    void OnClickBack();
    // Always ends in a log-out, so it is not for moves that should keep the learner's answers.
    void LeaveFor(Screen& accountScreen);
    void AskBeforeLeaving();

    // ---- Ways into the app
    void OnGetStarted();
    void ClearSignupInfo();
    void SkipToDashboard();
    // The two names are passed on to the failure popup.
    void OnFailed(const std::exception_ptr& error, const char* source, const char* requestName);

    void OnUserChanged(bool signedIn);
    void LogOutAndClearStates();
    void ShowSpinner();
    void HideSpinner() { spinner.Hide(); }

    Inject<Factory<ScreenGetStarted>> screenGetStartedFactory;
    Inject<Factory<ScreenLogin>> screenLoginFactory;
    Inject<Factory<PopupGeneric>, "twoButtonLink"> popupFactory;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<UserPreferences> userPreferences;
    Inject<LocalizationContext> localizationContext;
    Inject<LoginState> loginState;
    Inject<AuthenticateUser> authenticateUser;
    Inject<FeatureFlagsService> featureFlagsService;
    Inject<SignupState> signupState;
    Inject<SignupHandler> signupHandler;
    Inject<SkipQuestionnaireHook> skipQuestionnaireHook;
    Inject<FailurePopup> failurePopup;
    Inject<const BuildSettings> buildSettings;

    SignupScene& scene;
    Handle<SlidingScreenContainer> slidingScreenContainer;
    Handle<ScreenGetStarted> screenGetStarted;
    Handle<ScreenLogin> screenLogin;
    Handle<Header> header;
    Handle<FlowQuestionnaireController> flowQuestionnaireController;
    // Kept whole, because UpdateFeatures is handed all of it again when one flag changes.
    FlowQuestionnaireController::Data lent; ///< to the questionnaire
    OwnSpinner spinner{RingAt::Top};

    // Empty until the first MoveToScreen, which may come from Begin or from the questionnaire.
    Handle<Screen> currentScreen;
    // Set from MakeScreens on, and changed only by a forward move into another group.
    Handle<Screen> cameFrom; ///< the account screen to which the questionnaire leads back
    // Filled while a user is signed in. LogOutAndClearStates empties it first, so a log-out made
    // here doesn't trigger it.
    std::function<void()> onUserLoggedOut;
};

} // namespace Tavro::UI
