#include "ui/overlays/LoginFailure.h"

#include "client/core/ApiException.h"

namespace Tavro::UI {
namespace {

constexpr int authenticationFailed = 401;

/// 0 when the backend gave no answer.
int AnswerOf(const std::exception_ptr& exception) {
    try {
        std::rethrow_exception(exception);
    } catch (const Client::ApiException& error) {
        return error.errorCode;
    } catch (...) {
        return 0;
    }
}

} // namespace

void LoginFailure::Show(const std::string& requestName, const std::exception_ptr& exception) {
    int answer = AnswerOf(exception);
    std::string ok = localizationContext->GetString("Ok");
    if (answer == authenticationFailed) {
        auto& popup = popups->Create(popupCanvas->Parent());
        auto hide = [&popup] { popup.Hide(); };
        popup.SetData({.titleText = localizationContext->GetString("Login failed"),
                       .contentText = localizationContext->GetString(
                           "Email or password seems to be incorrect. Please try again."),
                       .buttonText = ok,
                       .onOk = hide,
                       .onClose = hide,
                       .onFadedOut = [&popup] { popup.node.Destroy(); }});
        return popup.Show();
    }
    PopupError::Data data;
    data.errorType = answer ? PopupError::ErrorType::Default : PopupError::ErrorType::NetworkIssue;
    data.errorSource = answer ? "EmailLogin - GenericError" : "EmailLogin - NetworkError";
    data.exception = exception;
    data.buttonText = ok;
    data.requestName = requestName;
    auto& popup = errorPopups->Create(popupCanvas->Parent());
    popup.SetData(std::move(data));
    popup.Show();
}

} // namespace Tavro::UI
