#pragma once

#include "client/Validator.h"
#include "core/preferences/UserPreferences.h"
#include "ui/overlays/PopupGeneric.h"

namespace Tavro {
class AuthenticateUser;
class LoginState;
} // namespace Tavro

namespace Tavro::UI {

class InputFieldPrimaryPassword;
class LoginFailure;

/// Asks for the password again when the backend no longer knows the session.
class PopupLogin : public PopupGeneric {
public:
    /// "##EMAIL##" in the text becomes the learner's address. With an `onOk`, the caller's own actions count
    /// and no password is asked for.
    void SetData(Data next);
    /// Says that the session has ended. The popup is gone with the next tap.
    void ShowSessionInterrupted();

private:
    static constexpr Logger log = LogFactory::Create<PopupLogin>();

    void LookOfMore(Build texts) override;
    void AskForPassword(Data& next);
    void LogIn(const std::string& email);
    void OnLoginEnded(const std::exception_ptr& failure);
    void CheckPassword();

    Handle<InputFieldPrimaryPassword> passwordInputField;
    Subscription changes;
    Subscription endEditing;
    InjectLazy<LoginState> loginState;
    InjectLazy<AuthenticateUser> authenticateUser;
    InjectLazy<LoginFailure> loginFailure;
    Inject<Validator, "password"> passwordValidator;
    Inject<UserPreferences> userPreferences;
};

} // namespace Tavro::UI
