/*
 * Runs the popover in which a learner asks for a link to reset the password. SetData wires the
 * field and the button and must come first, since the other methods use the popover it stores.
 * StartForgotPasswordFlow then shows it with an address filled in, and the button sends the
 * request. The answer hides the popover and ends in a message or the failure popup.
 */
#include "onboarding/account/ForgotPasswordFlow.h"

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/util/Errors.h"
#include "engine/text/Markup.h"
#include "model/service/Account.h"
#include "session/AuthenticateUser.h"
#include "ui/controls/InputFieldPrimary.h"
#include "ui/overlays/FailurePopup.h"

namespace Tavro::UI {

void ForgotPasswordFlow::SetData(Data next) {
    data = std::move(next);
    auto& popover = *data.popover;
    // Without an `onOk` the keyboard's own key sends nothing; only the button does.
    popover.SetData({.onClose = [this] { ClosePopover(); }});
    popover.ForceHide();

    auto& field = popover.EmailField();
    field.SetValidator(emailValidator.Shared());
    field.onChanged.Changes(life, [this](auto&) { ValidateForgotPasswordInputField(); });
    field.onEndEditing.Subscribe(life, [this] { ValidateForgotPasswordInputField(); });
    popover.SendButton().SetData({.onPointerClicked = [this] {
        RequestForgotPasswordChange(data.popover->EmailField().TrimmedText());
    }});
    // No change has been reported yet, so the button's first state has to be set by hand.
    ValidateForgotPasswordInputField();
}

void ForgotPasswordFlow::ActivateAsHidden() {
    data.popover->ForceHide();
}

void ForgotPasswordFlow::StartForgotPasswordFlow(const std::string& emailText) {
    // The popover is moved under this flow's parent on each start, keeping its layout.
    data.popover->node.SetParent(*data.flowParent, Node::Keep::Layout);
    data.popover->EmailField().SetText(emailText);
    data.popover->Show();
}

void ForgotPasswordFlow::ValidateForgotPasswordInputField() {
    data.popover->SendButton().SetInteractable(data.popover->EmailField().IsValid());
}

void ForgotPasswordFlow::ClosePopover() {
    authenticateUser->HideSpinner();
    data.popover->Hide();
    // The callback is optional, and a copy of it is called, so it stays alive even if `data` is
    // replaced meanwhile.
    if (auto hide = data.hideSpinner) hide();
}

// ---- The mail

void ForgotPasswordFlow::RequestForgotPasswordChange(const std::string& email) {
    // A second press while a request is under way does nothing. The flag is cleared in Finally,
    // after success and failure alike, so that the learner can try again.
    if (resetPasswordInProgress) return;
    resetPasswordInProgress = true;
    ShowSpinner();
    auto request = Make(Model::ForgotPasswordRequest{.email = email});
    requests->Create("reset-password", client->Create().UserApi().ForgotPasswordWithHttpInfoAsync(request))
        .Finally([this] {
            resetPasswordInProgress = false;
            HideSpinner();
            // The popover may be gone by the time the answer arrives, hence the test. The address
            // is captured by value below for a like reason: the field may hold another text by
            // then.
            if (data.popover) data.popover->Hide();
        })
        .Subscribe(
            life, [this, email](auto&) { OnLinkSent(email); },
            [this, email](std::exception_ptr error) { OnLinkFailed(email, error); });
}

void ForgotPasswordFlow::OnLinkSent(const std::string& email) {
    // The address is typed by the learner, so it is escaped to show as it stands and not be read
    // as markup.
    Tell(localizationContext->GetString("Change password"),
         localizationContext->GetString("A Password reset link has been sent to {0}.", EscapeMarkup(email)));
}

void ForgotPasswordFlow::OnLinkFailed(const std::string& email, const std::exception_ptr& error) {
    log.Error(error);
    // Only a refusal is reported as an unknown address; other errors go to the general failure
    // popup.
    if (!IsRefusal(error)) return failurePopup->ShowFailure(error, "Forgot password", "reset-password");
    Tell(localizationContext->GetString("Whoops"),
         localizationContext->GetString("Email address {0} not found!", EscapeMarkup(email)));
}

void ForgotPasswordFlow::Tell(const std::string& title, const std::string& text) {
    popups->Create(*data.flowParent).ShowMessage(title, text);
}

} // namespace Tavro::UI
