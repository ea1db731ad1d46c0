/*
 * Turns the generic popup into a password prompt that logs in, or into a plain message when the
 * caller brings its own onOk. SetData chooses between the two and puts the address into the text.
 * In the prompt, CheckPassword ties the continue button to the field's validity, LogIn sends the
 * request, and OnLoginEnded either hides the popup or lets the learner try again.
 */
#include "ui/overlays/PopupLogin.h"

#include "core/text/TextUtilities.h"
#include "engine/text/Markup.h"
#include "model/service/SignIn.h"
#include "session/AuthenticateUser.h"
#include "session/state/LoginState.h"
#include "ui/controls/InputFieldPrimary.h"
#include "ui/overlays/LoginFailure.h"

namespace Tavro::UI {
namespace {

constexpr auto requestName = "LoginFromPopup";

void FillIn(std::optional<std::string>& text, const std::string& email) {
    // The text is markup, so the address is escaped: its characters must not be read as tags.
    if (text) TextUtilities::ReplaceAll(*text, "##EMAIL##", EscapeMarkup(email));
}

} // namespace

void PopupLogin::LookOfMore(Build texts) {
    passwordInputField = texts.Add<InputFieldPrimaryPassword>();
    passwordInputField->SetData({.label = localizationContext->GetString("Password")});
    passwordInputField->SetValidator(passwordValidator.Shared());
}

void PopupLogin::SetData(Data next) {
    // Asked first, because AskForPassword sets onOk too and the struct is moved away further down.
    bool ownActions = next.onOk != nullptr;
    passwordInputField->node.SetActive(!ownActions);
    if (ownActions) {
        // Lets go of what an earlier prompt subscribed, so that the field no longer decides about
        // the caller's button.
        changes = endEditing = Subscription();
        FillIn(next.contentText, userPreferences->lastKnownEmail.Get().value_or(""));
    } else {
        AskForPassword(next);
    }
    PopupGeneric::SetData(std::move(next));
    if (ownActions)
        continueButton->SetInteractable(true);
    else
        CheckPassword();
}

void PopupLogin::ShowSessionInterrupted() {
    // Passed as onOk, this also makes SetData switch the password field off.
    auto close = [this] { node.Destroy(); };
    SetData({.titleText = localizationContext->GetString("Session interrupted title"),
             .contentText = localizationContext->GetString("Session interrupted body"),
             .buttonText = localizationContext->GetString("Continue"),
             .onOk = close,
             .onClose = close});
    Show();
}

void PopupLogin::AskForPassword(Data& next) {
    auto& response = loginState->Response().Get();
    std::string email = response && response->user ? response->user->email.OrEmpty() : std::string();
    FillIn(next.contentText, email);
    // Holds its own copy of the address, so the login goes to the account the text named even if
    // the login state changes meanwhile.
    next.onOk = [this, email] { LogIn(email); };
    next.onClose = [this] { node.Destroy(); };
    // A second button with a text closes the prompt, whatever action came with it.
    if (!next.secondButtonText.empty()) next.secondButtonAction = next.onClose;
    changes = passwordInputField->onChanged.Changes(life, [this](auto&) { CheckPassword(); });
    endEditing = passwordInputField->onEndEditing.Subscribe(life, [this] { CheckPassword(); });
}

void PopupLogin::CheckPassword() {
    continueButton->SetInteractable(passwordInputField->IsValid());
}

// ---- Login

void PopupLogin::LogIn(const std::string& email) {
    // Keeps a second tap from sending another request. After a failure CheckPassword decides about
    // the button again.
    continueButton->SetInteractable(false);
    Model::LoginRequest request;
    request.email = email;
    request.password = Model::Text(passwordInputField->Text());
    // Not bound to this popup: the spinner goes even if the popup went first.
    AuthenticateUser& authenticate = *authenticateUser;
    // Both outcomes end here: success as a null pointer, a failure as its exception.
    auto end = [&authenticate, popup = Handle<PopupLogin>(this)](std::exception_ptr failure) {
        authenticate.HideSpinner();
        if (popup) popup->OnLoginEnded(failure);
    };
    authenticate.TryToLogin(requestName, Model::Make(request), {authenticate, [end] { end(nullptr); }},
                            {authenticate, end});
}

void PopupLogin::OnLoginEnded(const std::exception_ptr& failure) {
    if (!failure) return Hide();
    log.Error(failure);
    CheckPassword();
    loginFailure->Show(requestName, failure);
}

} // namespace Tavro::UI
