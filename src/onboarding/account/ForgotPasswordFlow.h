#pragma once

#include "client/Validator.h"
#include "core/localisation/LocalizationContext.h"
#include "core/log/Logger.h"
#include "onboarding/account/PopoverForgotPassword.h"
#include "ui/overlays/PopupGeneric.h"
#include "ui/overlays/Spinner.h"

namespace Tavro {
class AuthenticateUser;
class ObservableRequestFactory;
class TavroClient;
} // namespace Tavro

namespace Tavro::UI {

class FailurePopup;

/// Has a link mailed to a learner who forgot the password, whom it signs in.
class ForgotPasswordFlow : public Component {
public:
    struct Data {
        Handle<PopoverForgotPassword> popover;
        Handle<Node> flowParent;           ///< the sheet opens there
        Handle<Node> overlay;              ///< and the spinner there
        std::function<void()> hideSpinner; ///< the learner closed the sheet
    };
    void SetData(Data next);

    /// Puts the sheet away, whatever it was doing.
    void ActivateAsHidden();
    void StartForgotPasswordFlow(const std::string& emailText);

private:
    static constexpr Logger log = LogFactory::Create<ForgotPasswordFlow>();

    void ValidateForgotPasswordInputField();
    void RequestForgotPasswordChange(const std::string& email);
    void OnLinkSent(const std::string& email);
    void OnLinkFailed(const std::string& email, const std::exception_ptr& error);
    void ClosePopover();
    void Tell(const std::string& title, const std::string& text);
    void ShowSpinner() { spinner.Show(*data.overlay); }
    void HideSpinner() { spinner.Hide(); }

    Inject<TavroClient> client;
    Inject<ObservableRequestFactory> requests;
    Inject<AuthenticateUser> authenticateUser;
    Inject<LocalizationContext> localizationContext;
    Inject<FailurePopup> failurePopup;
    Inject<Factory<PopupGeneric>> popups;
    Inject<Validator, "email"> emailValidator;
    OwnSpinner spinner{RingAt::Top};
    Data data;
    bool resetPasswordInProgress = false;
};

} // namespace Tavro::UI
