#include "lesson/DashboardReturn.h"

#include "client/core/ApiException.h"
#include "client/items/ObservableSessionItemProvider.h"
#include "core/localisation/LocalizationContext.h"
#include "core/settings/BuildSettings.h"
#include "core/util/Errors.h"
#include "lesson/FlowExerciseController.h"
#include "media/recording/Recorder.h"
#include "model/record/Record.h"
#include "model/service/Dashboard.h"
#include "session/ApplicationStateSignals.h"
#include "session/AuthenticateUser.h"
#include "session/SceneChanger.h"
#include "session/state/DashboardState.h"
#include "session/state/ExerciseState.h"
#include "session/state/LoginState.h"
#include "session/state/PersonalizedDashboardState.h"

namespace Tavro::UI {

static constexpr float loadingSlide = 0.3f;
static constexpr double answersArrive = 6;   // also when one is lost on its way and sent again
static constexpr float dashboardSettles = 1; // its first picture is made behind the empty page

DashboardReturn::DashboardReturn(FlowExerciseController& flow) : flow(flow) {}
DashboardReturn::~DashboardReturn() = default;

void DashboardReturn::ReturnToDashboard() {
    if (std::exchange(underWay, true)) return;
    hasBegun = true;
    recorder->StopConstantRecording();
    tavroEventSystem->DisableInput();
    if (exerciseState->studyType == Model::StudyType::StartingLevelTest) {
        ReturnToTest();
        return;
    }
    signals->returnToDashboardFromExercisesSignal.Fire();
    ReturnWithNewDashboard();
}

Routine DashboardReturn::ReturnWithNewDashboard() {
    flow.ShowLoadingScreen();
    flow.WaitForBackend();
    co_await Seconds(loadingSlide);
    co_await sessionItemProvider->WhenSent(answersArrive); // the dashboard shall count them
    Refresh();
}

Routine DashboardReturn::ReturnToTest() {
    flow.ShowLoadingScreen();
    co_await Seconds(loadingSlide);
    LoadAndSwitch(authenticateUser->IsSLTv1() ? Scene::StartingLevelScene : Scene::StartingLevelSceneV2, 0);
}

void DashboardReturn::Refresh() {
    BoundAction<std::exception_ptr> onError{*this,
                                            [this](std::exception_ptr error) { OnRefreshError(error); }};
    if (authenticateUser->HasPersonalizedDashboard()) {
        personalizedDashboardState->Refresh(
            {*this, [this] { LoadAndSwitch(Scene::PersonalizedDashboardScene, dashboardSettles); }}, onError);
        return;
    }
    dashboardState->Refresh(Make(Model::DashboardRequest{.language = buildSettings->studyLanguage}),
                            {*this, [this] { LoadAndSwitch(Scene::DashboardScene, dashboardSettles); }},
                            onError);
}

Routine DashboardReturn::LoadAndSwitch(Scene scene, float delay) {
    flow.StopWaiting();
    tavroEventSystem->DisableInput();
    co_await sceneChanger->LoadScene(scene);
    sceneChanger->SwitchScene(scene, true, delay);
}

// ---- Failures

void DashboardReturn::OnRefreshError(const std::exception_ptr& error) {
    underWay = false;
    flow.StopWaiting();
    tavroEventSystem->EnableInput();
    int status = StatusOf(FindStatusError(error)); // below 0 when the backend didn't answer
    log.Error("Return to dashboard failed: {status} {message}", status, MessageOf(error));
    if (status == 401)
        ShowLoginPopupAndGoBackToSignupScene("Return oldDashboard");
    else if (status > 0)
        ResultGenericError(error);
    else
        ResultNetworkError(error);
}

void DashboardReturn::ShowLoginPopupAndGoBackToSignupScene(const std::string& requestName) {
    underWay = true; // the signup scene comes
    auto& popup = popupFactory->Create(popupCanvas->Parent());
    Handle<PopupGeneric> shown = popup;
    auto close = [shown] {
        if (shown) shown->Hide();
    };
    popup.SetData({.titleText = localizationContext->GetString("Please log in again"),
                   .contentText = localizationContext->GetString(
                       "Your session has ended. Log in again to go on: your progress is safe."),
                   .buttonText = localizationContext->GetString("Continue"),
                   .onOk = close,
                   .onClose = close,
                   .onFadedOut = [shown] {
                       if (shown) shown->node.Destroy();
                   }});
    popup.Show();
    auto unauthorized = std::make_exception_ptr(Client::ApiException(401, "Manually handled"));
    tavroAnalytics->TrackPopupForcedLogout(requestName, "", unauthorized, "ExerciseFlow",
                                           Name(sceneChanger->activeScene.Get()));
    loginState->ClearLoginState();
    sceneChanger->SwitchScene(Scene::SignupScene);
}

void DashboardReturn::ResultGenericError(const std::exception_ptr& error) {
    PopupError::Data data;
    data.errorSource = "Dashboard - GenericError";
    data.requestName = "dashboard";
    data.exception = error;
    data.errorType = PopupError::ErrorType::Default;
    data.buttonText = localizationContext->GetString("Ok");
    ShowAndTryAgain(std::move(data));
}

void DashboardReturn::ResultNetworkError(const std::exception_ptr& error) {
    PopupError::Data data;
    data.errorSource = "Dashboard - NetworkError";
    data.exception = error;
    data.errorType = PopupError::ErrorType::NetworkIssue;
    data.buttonText = localizationContext->GetString("Retry");
    ShowAndTryAgain(std::move(data));
}

/// Behind the popup is only the empty page, so closing it has to lead on.
void DashboardReturn::ShowAndTryAgain(PopupError::Data data) {
    auto& popup = popupErrorFactory->Create(popupCanvas->Parent());
    Handle<PopupError> shown = popup;
    data.onOk = data.onClose = [shown] {
        if (shown) shown->Hide();
    };
    data.onFadedOut = [shown, self = Handle<DashboardReturn>(this)] {
        if (shown) shown->node.Destroy();
        if (self) self->ReturnToDashboard();
    };
    popup.SetData(std::move(data));
    popup.Show();
}

} // namespace Tavro::UI
