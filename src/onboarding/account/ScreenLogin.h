/*
 * Holds the state of the login page, whose layout and behaviour live in two sources. Look creates
 * the controls and fills the handles, OnCreated attaches validators and listeners to them, and
 * SetData passes the sheet and overlay on to the forgotten-password flow. The handles must
 * therefore be filled by the time Screen::OnCreated returns.
 */
#pragma once

#include "client/Validator.h"
#include "core/localisation/LocalizationContext.h"
#include "core/log/Logger.h"
#include "ui/overlays/Spinner.h"
#include "ui/screens/Screen.h"

namespace Tavro {
class AuthenticateUser;
class UserPreferences;
struct BuildSettings;
} // namespace Tavro

namespace Tavro::UI {

class ButtonText;
class ForgotPasswordFlow;
class InputFieldPrimaryGeneric;
class InputFieldPrimaryPassword;
class LoginFailure;
class PopoverForgotPassword;

/// Lets a learner back in.
class ScreenLogin : public Screen {
public:
    struct Data {
        std::function<void()> onLoginDone; ///< the learner's first scene is on its way
        std::function<void()> onClickBack;
        Handle<Node> overlay; ///< for the spinner and the sheet
    };
    ScreenLogin();
    void SetData(Data next);
    void OnAnimatingIn() override;

private:
    static constexpr Logger log = LogFactory::Create<ScreenLogin>();

    void Look(Build b) override;
    void OnCreated() override;
    void Prefill();
    void ValidateLoginInputFields();

    void OnClickedLoginButton();
    void HandleEmailLogin();
    void HandleLogin();
    void OnLoginFailed(const std::exception_ptr& error);

    // Two validators of one type, told apart by the name they are injected under.
    Inject<Validator, "email"> emailValidator;
    Inject<Validator, "password"> passwordValidator;
    Inject<AuthenticateUser> authenticateUser;
    Inject<UserPreferences> userPreferences;
    Inject<const BuildSettings> buildSettings;
    Inject<LoginFailure> loginFailure;
    Inject<LocalizationContext> localizationContext;

    Handle<InputFieldPrimaryGeneric> emailInputField;
    Handle<InputFieldPrimaryPassword> passwordInputField;
    Handle<ButtonText> loginButton;
    Handle<PopoverForgotPassword> forgotPasswordPopover;
    Handle<ForgotPasswordFlow> forgotPasswordFlow;
    // Doubles as the sign that a login is running: OnClickedLoginButton looks at it before it
    // starts another.
    OwnSpinner spinner{RingAt::Top};
    Data data;
};

} // namespace Tavro::UI
