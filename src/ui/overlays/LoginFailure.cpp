/*
 * Sorts login failures by status: 401 gets a plain message about email or password, and everything
 * else goes to FailurePopup, without a retry, so its button says "Ok".
 */
#include "ui/overlays/LoginFailure.h"

#include "core/util/Errors.h"

namespace Tavro::UI {

static constexpr int authenticationFailed = 401;

void LoginFailure::Show(const std::string& requestName, const std::exception_ptr& exception) {
    if (StatusOf(exception) != authenticationFailed)
        return failurePopup->ShowFailure(exception, "EmailLogin", requestName);

    popups->Create(popupCanvas->Parent())
        .ShowMessage(
            localizationContext->GetString("Login failed"),
            localizationContext->GetString("Email or password seems to be incorrect. Please try again."));
}

} // namespace Tavro::UI
