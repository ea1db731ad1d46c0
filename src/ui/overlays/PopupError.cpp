/*
 * Turns a failure into texts for the learner, a detail line for debug mode and a report to
 * analytics. SetData does all three before the base class receives the data; Show adds the sound.
 * With an errorType the texts are chosen here, and without one the caller's own stay.
 */
#include "ui/overlays/PopupError.h"

#include "client/core/ApiException.h"
#include "engine/text/Label.h"

namespace Tavro::UI {
namespace {

/// The backend's error number, or the exception's message.
std::string DetailOf(const std::exception_ptr& exception, bool codeOnly) {
    if (!exception) return {};
    // Throwing it again is the way to get at the type behind the pointer. ApiException is caught
    // first, so that it can give its number instead of its message.
    try {
        std::rethrow_exception(exception);
    } catch (const Client::ApiException& error) {
        return codeOnly ? std::to_string(error.errorCode) : error.what();
    } catch (const std::exception& error) {
        return error.what();
    } catch (...) {
        return "unknown";
    }
}

} // namespace

PopupError::ErrorType PopupError::TypeOf(const std::exception_ptr& error) {
    // A negative status counts as a network issue, and 0 or more as an answer from the backend.
    return StatusOf(error) >= 0 ? ErrorType::Default : ErrorType::NetworkIssue;
}

void PopupError::LookOfMore(Build texts) {
    errorText = texts.Text(Type::caption.In(Colours::slate).Centred());
    errorText->node.SetActive(false);
}

void PopupError::FillTexts(Data& next) {
    // The detail line isn't touched either, so it stays hidden as LookOfMore left it.
    if (!next.errorType) return;
    auto& texts = *localizationContext;
    bool network = next.errorType == ErrorType::NetworkIssue;
    if (network) {
        next.titleText = texts.GetString("Unable to connect");
        next.contentText = texts.GetString("Please check your internet connection and try again. If the "
                                           "problem persists, please contact our support team.");
    } else {
        next.titleText =
            next.popupTitle.empty() ? texts.GetString("Error") : texts.GetString(next.popupTitle);
        next.contentText = texts.GetString(
            "Something went wrong. If the problem persists, please contact our support team.");
    }
    // For a source "Login" and error number 1042 this reads "Login: 1042"; a network issue shows
    // the exception's message instead.
    errorText->SetPlainText(next.errorSource + ": " + DetailOf(next.exception, !network));
    errorText->node.SetActive(buildSettings->isDebugMode);
}

void PopupError::SetData(Data next) {
    if (!next.onClose) next.onClose = [this] { Hide(); };
    if (!next.onOk) next.onOk = [this] { Hide(); };
    FillTexts(next);
    // Reports with each SetData, whether or not Show follows.
    tavroAnalytics->TrackPopupError(next.requestName, next.requestVariant, next.exception,
                                    uiState->activeScreenView, Name(activeScene->scene.Get()));
    // Has to be last, as it moves the texts and callbacks out of next; the base class takes only
    // its own part of the data.
    PopupGeneric::SetData(std::move(next));
}

void PopupError::Show() {
    PopupGeneric::Show();
    audioEffectController->PlayErrorPopup();
}

} // namespace Tavro::UI
