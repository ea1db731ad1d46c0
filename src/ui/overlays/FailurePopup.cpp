#include "ui/overlays/FailurePopup.h"

namespace Tavro::UI {

void FailurePopup::ShowFailure(const std::exception_ptr& error, const std::string& source,
                               const std::string& requestName) {
    Show(PopupError::TypeOf(error), error, source, requestName);
}

void FailurePopup::ShowNetworkIssue(const std::exception_ptr& error, const std::string& source,
                                    const std::string& requestName) {
    Show(PopupError::ErrorType::NetworkIssue, error, source, requestName);
}

void FailurePopup::Show(PopupError::ErrorType type, const std::exception_ptr& error,
                        const std::string& source, const std::string& requestName) {
    PopupError::Data data;
    data.errorType = type;
    data.errorSource = source;
    data.exception = error;
    data.buttonText = localizationContext->GetString("Ok");
    data.requestName = requestName;
    auto& popup = popups->Create(popupCanvas->Parent());
    popup.SetData(std::move(data));
    popup.Show();
}

} // namespace Tavro::UI
