#include "ui/overlays/LoginFailure.h"

#include "core/util/Errors.h"

namespace Tavro::UI {

static constexpr int authenticationFailed = 401;

void LoginFailure::Show(const std::string& requestName, const std::exception_ptr& exception) {
    int status = StatusOf(exception);
    if (status != authenticationFailed)
        return failurePopup->ShowFailure(
            exception, status >= 0 ? "EmailLogin - GenericError" : "EmailLogin - NetworkError", requestName);

    popups->Create(popupCanvas->Parent())
        .ShowMessage(
            localizationContext->GetString("Login failed"),
            localizationContext->GetString("Email or password seems to be incorrect. Please try again."));
}

} // namespace Tavro::UI
