/*
 * Refreshes the dashboard the user has, personalised or classic, and then loads its scene and
 * switches to it. Go starts one refresh with two callbacks: an answer runs onAnswer and
 * LoadAndSwitch, an error goes to OnRefreshError. That one sorts by status, so a 401 leads to
 * signup and the rest to a popup. Once the popup has faded out, tryAgain hands the next attempt to
 * whoever supplied the data.
 */
#include "lesson/WayToDashboard.h"

#include "core/localisation/LocalizationContext.h"
#include "core/settings/BuildSettings.h"
#include "core/util/Errors.h"
#include "model/record/Record.h"
#include "model/service/Dashboard.h"
#include "session/AuthenticateUser.h"
#include "session/FeatureVersions.h"
#include "session/SceneChanger.h"
#include "session/state/DashboardState.h"
#include "session/state/LoginState.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro::UI {

static constexpr float dashboardSettles = 1; // its first picture is made behind what is there

WayToDashboard::WayToDashboard(Data data) : data(std::move(data)) {}

void WayToDashboard::Go() {
    BoundAction<std::exception_ptr> onError{*this,
                                            [this](std::exception_ptr error) { OnRefreshError(error); }};
    // Builds the success callback for either dashboard. The scene is captured by value because the
    // callback can run after Go has returned.
    auto leadTo = [this](Scene scene) {
        return BoundAction<>{*this, [this, scene] {
                                 data.onAnswer();
                                 LoadAndSwitch(scene, dashboardSettles);
                             }};
    };
    if (authenticateUser->HasPersonalizedDashboard())
        return personalizedDashboardState->Refresh(leadTo(Scene::PersonalizedDashboardScene), onError);
    dashboardState->Refresh(Make(Model::DashboardRequest{.language = buildSettings->studyLanguage}),
                            leadTo(Scene::DashboardScene), onError);
}

Routine WayToDashboard::LoadAndSwitch(Scene scene, float delay) {
    // Input goes off before the wait, so that nothing can be tapped while the scene loads. This
    // routine doesn't turn it on again.
    tavroEventSystem->DisableInput();
    co_await sceneChanger->LoadScene(scene);
    sceneChanger->SwitchScene(scene, true, delay);
}

// ---- Failures

void WayToDashboard::OnRefreshError(const std::exception_ptr& error) {
    data.onFailure();
    // The popup waits for a tap, so input has to be on before it is shown.
    tavroEventSystem->EnableInput();
    int status = StatusOf(FindStatusError(error)); // below 0 when the backend didn't answer
    log.Error("Return to dashboard failed: {status} {message}", status, MessageOf(error));
    // The order matters, as 401 is above 0 too. For example, 401 leads to signup, 500 to the
    // generic popup with "Ok", and -1 or 0 to the network popup with "Retry".
    if (status == 401)
        LeadToSignup();
    else if (status > 0)
        ResultGenericError(error);
    else
        ResultNetworkError(error);
}

void WayToDashboard::LeadToSignup() const {
    forcedLogout.LeadToSignup("Return oldDashboard", data.origin);
}

/// The analysts want to know which dashboard it was.
PopupError::Data WayToDashboard::About(const std::exception_ptr& error) const {
    PopupError::Data popup;
    popup.exception = error;
    popup.requestName = "dashboard";
    popup.requestVariant = authenticateUser->HasPersonalizedDashboard()
                               ? "personalizedDashboard_version_" + DashboardVersion(*loginState)
                               : "classicDashboard";
    return popup;
}

void WayToDashboard::ResultGenericError(const std::exception_ptr& error) {
    PopupError::Data popup = About(error);
    popup.errorSource = "Dashboard - GenericError";
    popup.errorType = PopupError::ErrorType::Default;
    popup.buttonText = localizationContext->GetString("Ok");
    ShowAndTryAgain(std::move(popup));
}

void WayToDashboard::ResultNetworkError(const std::exception_ptr& error) {
    PopupError::Data popup = About(error);
    popup.errorSource = "Dashboard - NetworkError";
    popup.errorType = PopupError::ErrorType::NetworkIssue;
    popup.buttonText = localizationContext->GetString("Retry");
    ShowAndTryAgain(std::move(popup));
}

/// Behind the popup is only the empty page, so closing it has to lead on.
void WayToDashboard::ShowAndTryAgain(PopupError::Data popupData) {
    auto& popup = popupErrorFactory->Create(popupCanvas->Parent());
    // The popup can outlast this object, so it holds a handle and checks it before trying again.
    // The popup's node is destroyed in either case.
    popupData.onFadedOut = [&popup, self = Handle<WayToDashboard>(this)] {
        popup.node.Destroy();
        if (self) self->data.tryAgain();
    };
    popup.SetData(std::move(popupData));
    popup.Show();
}

} // namespace Tavro::UI
