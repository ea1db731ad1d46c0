/*
 * Runs the login in two steps: TryToLogin sends the typed address and password, and HandleLogin
 * then has TryAuthenticate open the account before onLoginDone is called. Either step can fail,
 * and both failures end in OnLoginFailed. The button is enabled only while both fields are valid,
 * which is checked again whenever one changes or loses the focus.
 */
#include "onboarding/account/ScreenLogin.h"

#include "core/preferences/UserPreferences.h"
#include "core/settings/BuildSettings.h"
#include "model/service/SignIn.h"
#include "onboarding/account/ForgotPasswordFlow.h"
#include "session/AuthenticateUser.h"
#include "ui/controls/InputFieldPrimary.h"
#include "ui/overlays/LoginFailure.h"

namespace Tavro::UI {

static constexpr auto requestName = "login";

ScreenLogin::ScreenLogin() {
    screenGroup = ScreenGroup::Login;
}

void ScreenLogin::OnCreated() {
    Screen::OnCreated();
    emailInputField->SetValidator(emailValidator.Shared());
    passwordInputField->SetValidator(passwordValidator.Shared());
    // The fields have different types, and the list needs one common type, hence the casts to
    // their base.
    for (InputFieldBase* field : {static_cast<InputFieldBase*>(emailInputField.Get()),
                                  static_cast<InputFieldBase*>(passwordInputField.Get())}) {
        field->onChanged.Changes(life, [this](auto&) { ValidateLoginInputFields(); });
        field->onEndEditing.Subscribe(life, [this] { ValidateLoginInputFields(); });
    }
    Prefill();
    // Sets the button's first state, whether or not Prefill changed a field.
    ValidateLoginInputFields();
}

void ScreenLogin::Prefill() {
    if (buildSettings->isDebugMode && buildSettings->HasTestAccounts()) {
        emailInputField->SetText("test@" + buildSettings->testAccountDomain);
        passwordInputField->SetText(buildSettings->testAccountPassword);
    }
    // Comes after the test account, so a remembered address replaces the test address, while the
    // test password stays.
    std::string known = userPreferences->lastKnownEmail.Get().value_or("");
    if (!known.empty()) emailInputField->SetText(known);
}

void ScreenLogin::SetData(Data next) {
    data = std::move(next);
    // The popover is made in Look, so SetData must come after it. Sheet and spinner share one
    // overlay here.
    forgotPasswordFlow->SetData(
        {.popover = forgotPasswordPopover, .flowParent = data.overlay, .overlay = data.overlay});
}

void ScreenLogin::OnAnimatingIn() {
    Screen::OnAnimatingIn();
    forgotPasswordFlow->ActivateAsHidden();
}

void ScreenLogin::ValidateLoginInputFields() {
    loginButton->SetInteractable(emailInputField->IsValid() && passwordInputField->IsValid());
}

// ---- Login

void ScreenLogin::OnClickedLoginButton() {
    // A press while the spinner shows is dropped, so a second login can't start beside the first.
    if (!spinner.IsShown()) HandleEmailLogin();
}

void ScreenLogin::HandleEmailLogin() {
    spinner.LendTo(*authenticateUser, data.overlay);
    // The address loses its outer spaces; the password goes as typed, since spaces may belong to
    // it.
    auto request = Make(
        Model::LoginRequest{.email = emailInputField->TrimmedText(), .password = passwordInputField->Text()});
    authenticateUser->TryToLogin(requestName, request, {*this, [this] { HandleLogin(); }},
                                 {*this, [this](auto error) { OnLoginFailed(error); }});
}

void ScreenLogin::HandleLogin() {
    userPreferences->questionnaireCompleted.Set(true); // who has an account doesn't see it again
    spinner.LendTo(*authenticateUser, data.overlay);
    auto onSuccess = [this] {
        tavroAnalytics->Login(AuthenticationMethod::Email);
        if (auto done = data.onLoginDone) done();
    };
    authenticateUser->TryAuthenticate({*this, onSuccess}, {},
                                      {*this, [this](auto error) { OnLoginFailed(error); }});
}

void ScreenLogin::OnLoginFailed(const std::exception_ptr& error) {
    spinner.Hide();
    log.Error("login error {exception}", error);
    loginFailure->Show(requestName, error);
}

} // namespace Tavro::UI
