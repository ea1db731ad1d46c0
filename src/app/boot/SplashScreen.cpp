/*
 * Takes the app from launch to its first scene. OnCreated connects the services' callbacks to this
 * screen, and the first frame begins StartUp, which fetches the configuration and two catalogues.
 * OnInit then signs the learner in, by a link or by the stored refresh token, and the outcome goes
 * to the scene changer or ends in a notice. The steps are coroutines, so other events, such as a
 * tapped link, can come in between. Retry runs the whole path again from StartUp.
 */
#include "app/boot/SplashScreen.h"

#include "client/ProxyResolver.h"
#include "client/TavroClient.h"
#include "core/analytics/TavroAnalytics.h"
#include "core/localisation/LocalizationFetcher.h"
#include "core/preferences/UserPreferences.h"
#include "core/services/BrazeHandler.h"
#include "core/services/TavroEventAnalytics.h"
#include "core/settings/BuildSettings.h"
#include "core/util/Errors.h"
#include "devtools/panel/TavroDebugPanel.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Stage.h"
#include "media/sounds/MuteSwitchUtil.h"
#include "model/service/ClientConfig.h"
#include "model/service/SignIn.h"
#include "onboarding/account/ScreenGetStarted.h"
#include "session/AuthenticateUser.h"
#include "session/ConfigFetcher.h"
#include "session/DeepLinkManager.h"
#include "session/SceneChanger.h"
#include "session/TokenRefresher.h"
#include "session/state/ConfigState.h"
#include "session/state/ErrorHandler.h"
#include "session/state/LoginState.h"
#include "ui/overlays/PopoverErrorMessage.h"
#include "ui/overlays/PopupError.h"
#include "ui/overlays/PopupLogin.h"
#include "ui/theme/Art.h"

namespace Tavro::UI {

static constexpr double longestSilence = 5;

SplashScreen::SplashScreen() : SceneTransition(Scene::SceneChanger) {}

void SplashScreen::OnCreated() {
    SceneTransition::OnCreated();
    // Comes before StartUp, whose requests are the first that this screen makes.
    proxyResolver->UpdateProxyAddress();
    errorHandler->showPopup.Set(*this, [this] { ShowErrorPopup(); });
    authenticateUser->showVersionPopOver.Set(*this, [this](const std::string& situationName, bool dimmer) {
        ShowFeatureNotSupportedByClient(situationName, dimmer);
    });
    authenticateUser->offerAnotherTry.Set(
        *this, [this](auto error, auto tryAgain) { OfferAnotherTry(error, std::move(tryAgain)); });
    deepLinkManager->showSpinner.Set(*this, [this] { ShowLinkSpinner(); });
    deepLinkManager->hideSpinner.Set(*this, [this] { linkSpinner.Hide(); });
    // Out of sight, nothing should turn.
    callback.Subscribe(life, [this] { loadingSpinner->SetActive(false); });
    // The screen can come back into view after the start, for instance between two scenes. Then an
    // old notice has to go and the spinner has to turn again.
    sceneChanger->activeScene.Changes(life, [this](Scene scene) {
        if (scene == Scene::SceneChanger) WaitAgain();
    });
}

void SplashScreen::OnFirstFrame() {
    SceneTransition::OnFirstFrame();
    muteSwitchUtil->EnforceMuteSwitch();
    muteSwitchUtil->StartDetection();
    brazeHandler->Init();
    // Without a stored token this start is likely to lead to the first page for new learners, so
    // its picture is prepared early.
    if (userPreferences->refreshToken.Get().empty()) ScreenGetStarted::PrepareHero(node.stage, *art);
    StartUp();
}

// ---- Configuration and catalogues

Routine SplashScreen::StartUp() {
    // Kept until after the try block, so that the steps in between run whether the start succeeded
    // or not.
    std::exception_ptr failure;
    try {
        userPreferences->Load(); // or the learner would seem to be a new one, and be forgotten
        client->Create().SetDeviceId(userPreferences->DeviceId());
        client->SetSessionId(userPreferences->CreateSessionId());
        auto answer = co_await configFetcher->Fetch();
        // Refers to what answer holds. Both live in the coroutine's frame, so the reference stays
        // good across the waits below.
        const Model::ConfigResponse& config = *answer.value();
        configState->SetResponse(*answer);
        // One after the other, and both are saved before Reload. If one fails, the exception skips
        // the rest and the learner gets a notice instead of a sign-in.
        co_await RefreshCatalogue(config, "en");
        co_await RefreshCatalogue(config, "es");
        localizationContext->Reload(config.uiLanguage ? *config.uiLanguage : UiLanguage());
    } catch (...) {
        failure = std::current_exception();
    }
    // Made at the first try, and there also when none succeeds.
    if (buildSettings->BuildVariant() != BuildSettings::Variant::Production)
        node.stage.container.Get<TavroDebugPanel>();
    if (failure)
        OnError(failure);
    else
        OnInit();
}

Stream<Done> SplashScreen::RefreshCatalogue(const Model::ConfigResponse& config,
                                            const std::string& language) {
    std::string url = config.cdnBaseUrl.OrEmpty() + "/localizations/" + buildSettings->VersionMajorMinor() +
                      "/" + language + ".mo";
    log.Information("Fetching {url}", url);
    // Takes its own share of the loader and a copy of the language, because it runs after this
    // function has returned. The inner function copies them once more, along with the bytes, for
    // the worker.
    auto save = [&scheduler = node.stage.scheduler, loader = moStreamLoader.Shared(), language](auto bytes) {
        return Stream<Done>::OnWorker(scheduler, [=] {
            loader->Save(language, bytes);
            return Done();
        });
    };
    // The stream is done only when the file has been saved, not already when the download ends.
    return localizationFetcher->GetLocalization(url, longestSilence).Then(save);
}

// ---- Session

/// A link signs its learner in, whoever was signed in before; also one that is tapped during the exchange.
Routine SplashScreen::OnInit() {
    log.Verbose("Splash screen script initializing");
    // The check has shown its notice by then, so there is nothing left to do here.
    if (!CheckGooglePlayServices()) co_return;
    deepLinkManager->Start();
    // Asked before the token is looked at, so that a link's learner isn't replaced by the one
    // stored earlier.
    if (*co_await deepLinkManager->HasSignedIn()) co_return;

    std::string token = userPreferences->refreshToken.Get();
    if (token.empty()) {
        OnLoginFailed(false);
        co_return;
    }
    log.Information("Refresh splash");
    Model::Ref<Model::LoginResponse> response;
    // C++ allows no co_await inside a catch block, and the question about the link below has to be
    // awaited before the failure is dealt with.
    std::exception_ptr failure;
    try {
        auto answer = co_await tokenRefresher->SignIn("refresh", token);
        if (!answer) co_return; // a link was faster
        response = *answer;
    } catch (...) {
        failure = std::current_exception();
    }
    // Has to come before both outcomes: a failed refresh may lead to ForgetLearner, which would
    // hit the learner whom the link has just signed in.
    if (*co_await deepLinkManager->HasSignedIn()) co_return;
    if (failure)
        OnRefreshFailed(failure);
    else
        OnLoggedIn(response);
    log.Verbose("Splash screen script initialized");
}

bool SplashScreen::CheckGooglePlayServices() {
    using Result = GooglePlayServicesCheck::ConnectionResult;
    // After a failure the answer stays no, without a second report or notice. Success isn't
    // remembered, so another start asks again.
    if (previousResult) return false;
    Result result = googlePlayServicesCheck->CheckGooglePlayServices();
    if (result == Result::SUCCESS) return true;
    previousResult = result;
    tavroEventAnalytics->SendClientError("GoogleServices", int(result), Name(result),
                                         sceneChanger->GetActiveSceneName(), "SplashScreen");
    Show(StartUpNotice::GenericError);
    return false;
}

void SplashScreen::OnLoggedIn(const Model::Ref<Model::LoginResponse>& response) {
    // The response is handed over before the version is checked. If the version is too old, the
    // notice takes the place of the next scene and the scene changer isn't called.
    tokenRefresher->OnNextSkipCheck(response);
    if (!loginState->RequiredVersionOk()) return ShowFeatureNotSupportedByClient("Splash", false);
    sceneChanger->AuthenticateAndLoad();
}

/// Only the backend can end a session. Anything else passes.
void SplashScreen::OnRefreshFailed(const std::exception_ptr& error) {
    log.Error(error);
    // On the Retry path nothing is forgotten, so the stored token is there for the next attempt.
    if (EndsSession(error))
        OnLoginFailed(true);
    else
        Show(StartUpNotice::Retry);
}

// Serves two cases: no stored token (false) and a session that the backend has ended (true). Both
// go on to the scene changer, but someone who had a login counts as having completed the
// questionnaire.
void SplashScreen::OnLoginFailed(bool hadLogin) {
    authenticateUser->ForgetLearner();
    if (hadLogin) {
        userPreferences->questionnaireHistory.Clear();
        userPreferences->questionnaireCompleted.Set(true);
        // Read after ForgetLearner, so the popup depends on that call leaving the last known email
        // in place.
        if (!userPreferences->lastKnownEmail.Get().value_or("").empty())
            loginPopups->Create(popupCanvas->Parent()).ShowSessionInterrupted();
    }
    sceneChanger->AuthenticateAndLoad();
}

// ---- Failures

void SplashScreen::OnError(const std::exception_ptr& error) {
    log.Error("OnError {exception}", error);
    // If the check fails it has put up its own notice, which a second one would replace.
    if (CheckGooglePlayServices()) Show(NoticeFor(error));
}

void SplashScreen::ShowFeatureNotSupportedByClient(const std::string& situationName, bool showDimmer) {
    tavroAnalytics->TrackFeatureNotSupportedByClient(situationName);
    Show(StartUpNotice::UpdateApp, showDimmer);
}

/// It has no other way out: what lies below may be another learner's page.
void SplashScreen::OfferAnotherTry(const std::exception_ptr& error, std::function<void()> tryAgain) {
    auto& popup = errorPopups->Create(popupCanvas->Parent());
    // Wraps a way out so that the popup is hidden first. The popup is held by reference and so has
    // to live until a button is pressed.
    auto leaveBy = [&popup](std::function<void()> way) {
        return [&popup, way = std::move(way)] {
            popup.Hide();
            way();
        };
    };
    PopupError::Data data;
    data.errorSource = data.requestName = "First scene";
    data.exception = error;
    data.errorType = PopupError::TypeOf(error);
    data.buttonText = localizationContext->GetString("Retry");
    // Closing counts as trying again, so it can't be used to get to the page below.
    data.onOk = data.onClose = leaveBy(std::move(tryAgain));
    data.secondButtonText = localizationContext->GetString("Log out");
    data.secondButtonAction = leaveBy([this] { authenticateUser->LogOut(); });
    popup.SetData(std::move(data));
    popup.Show();
    tavroEventSystem->EnableInput(); // a lesson on its way back may have switched it off
}

/// The start has a spinner of its own.
void SplashScreen::ShowLinkSpinner() {
    // While the start's spinner is active a link shows none, so two never turn at once.
    if (!loadingSpinner->ActiveSelf()) linkSpinner.Show(popupCanvas->Parent());
}

void SplashScreen::WaitAgain() {
    if (popoverErrorMessage) popoverErrorMessage->node.Destroy();
    loadingSpinner->SetActive(true);
}

void SplashScreen::Retry() {
    WaitAgain();
    // Another try goes without the proxy. The setting changes first, then the address is updated,
    // and only then do the new requests begin.
    userPreferences->useProxy.Set(false);
    proxyResolver->UpdateProxyAddress();
    StartUp();
}

void RegisterBootScene(Scenes& scenes) {
    scenes.Register(Name(Scene::SceneChanger), [](Node& scene) { Build(scene).Add<SplashScreen>(); });
}

} // namespace Tavro::UI
