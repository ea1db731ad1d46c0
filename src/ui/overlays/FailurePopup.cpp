/*
 * Turns a failed request into a new error popup. The three public methods differ only in how they
 * choose the error type; Show fills in the data, with a button that retries or merely closes.
 */
#include "ui/overlays/FailurePopup.h"

namespace Tavro::UI {

void FailurePopup::ShowFailure(const std::exception_ptr& error, const std::string& source,
                               const std::string& requestName, const BoundAction<>& tryAgain) {
    Show(PopupError::TypeOf(error), error, source, requestName, tryAgain);
}

void FailurePopup::ShowError(const std::exception_ptr& error, const std::string& source,
                             const std::string& requestName) {
    Show(PopupError::ErrorType::Default, error, source, requestName);
}

void FailurePopup::ShowNetworkIssue(const std::exception_ptr& error, const std::string& source,
                                    const std::string& requestName) {
    Show(PopupError::ErrorType::NetworkIssue, error, source, requestName);
}

void FailurePopup::Show(PopupError::ErrorType type, const std::exception_ptr& error,
                        const std::string& source, const std::string& requestName,
                        const BoundAction<>& tryAgain) {
    auto& popup = popups->Create(popupCanvas->Parent());
    PopupError::Data data;
    data.errorType = type;
    // A `source` of "EmailLogin" becomes "EmailLogin - NetworkError" when the connection is at
    // fault, and "EmailLogin - GenericError" otherwise.
    data.errorSource =
        source + (type == PopupError::ErrorType::NetworkIssue ? " - NetworkError" : " - GenericError");
    data.exception = error;
    data.buttonText = localizationContext->GetString(tryAgain ? "Retry" : "Ok");
    data.requestName = requestName;
    // `tryAgain` is copied, for the caller's action may be gone by the time of the tap. Hiding
    // comes first, so that a retry that fails at once can put up its own popup.
    data.onOk = [&popup, tryAgain] {
        popup.Hide();
        tryAgain();
    };
    popup.SetData(std::move(data));
    popup.Show();
}

} // namespace Tavro::UI
