#include "ui/overlays/LoginFailure.h"

#include "core/util/Errors.h"

namespace Tavro::UI {

static constexpr int authenticationFailed = 401;

void LoginFailure::Show(const std::string& requestName, const std::exception_ptr& exception) {
    int status = StatusOf(exception);
    if (status != authenticationFailed)
        return failurePopup->ShowFailure(
            exception, status >= 0 ? "EmailLogin - GenericError" : "EmailLogin - NetworkError", requestName);

    auto& popup = popups->Create(popupCanvas->Parent());
    auto hide = [&popup] { popup.Hide(); };
    popup.SetData({.titleText = localizationContext->GetString("Login failed"),
                   .contentText = localizationContext->GetString(
                       "Email or password seems to be incorrect. Please try again."),
                   .buttonText = localizationContext->GetString("Ok"),
                   .onOk = hide,
                   .onClose = hide,
                   .onFadedOut = [&popup] { popup.node.Destroy(); }});
    popup.Show();
}

} // namespace Tavro::UI
