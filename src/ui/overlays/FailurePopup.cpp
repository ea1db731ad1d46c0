#include "ui/overlays/FailurePopup.h"

#include "core/util/Errors.h"

namespace Tavro::UI {

void FailurePopup::ShowFailure(const std::exception_ptr& error, const std::string& source,
                               const std::string& requestName) {
    bool refused = StatusOf(error) >= 0;
    PopupError::Data data;
    data.errorType = refused ? PopupError::ErrorType::Default : PopupError::ErrorType::NetworkIssue;
    data.errorSource = source;
    data.exception = error;
    data.buttonText = localizationContext->GetString("Ok");
    data.requestName = requestName;
    auto& popup = popups->Create(popupCanvas->Parent());
    popup.SetData(std::move(data));
    popup.Show();
}

} // namespace Tavro::UI
