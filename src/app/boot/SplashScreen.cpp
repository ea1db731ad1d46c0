#include "app/boot/SplashScreen.h"

#include "client/ProxyResolver.h"
#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/analytics/TavroAnalytics.h"
#include "core/localisation/LocalizationFetcher.h"
#include "core/preferences/UserPreferences.h"
#include "core/services/BrazeHandler.h"
#include "core/services/TavroEventAnalytics.h"
#include "core/settings/BuildSettings.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Stage.h"
#include "media/sounds/MuteSwitchUtil.h"
#include "model/service/ClientConfig.h"
#include "model/service/SignIn.h"
#include "session/AuthenticateUser.h"
#include "session/ConfigFetcher.h"
#include "session/DeepLinkManager.h"
#include "session/SceneChanger.h"
#include "session/TokenRefresher.h"
#include "session/state/ConfigState.h"
#include "session/state/ErrorHandler.h"
#include "session/state/LoginState.h"
#include "ui/overlays/PopoverErrorMessage.h"
#include "ui/overlays/PopupLogin.h"

namespace Tavro::UI {

static constexpr double catalogueTimeout = 15;

SplashScreen::SplashScreen() : SceneTransition(Scene::SceneChanger) {}
SplashScreen::~SplashScreen() = default;

void SplashScreen::OnCreated() {
    SceneTransition::OnCreated();
    proxyResolver->UpdateProxyAddress();
    errorHandler->showPopup.Set(*this, [this] { ShowErrorPopup(); });
    authenticateUser->showVersionPopOver.Set(*this, [this](const std::string& situationName, bool dimmer) {
        ShowFeatureNotSupportedByClient(situationName, dimmer);
    });
    // Out of sight, nothing should turn.
    callback.Subscribe(life, [this] { loadingSpinner->SetActive(false); });
}

void SplashScreen::OnFirstFrame() {
    SceneTransition::OnFirstFrame();
    muteSwitchUtil->EnforceMuteSwitch();
    muteSwitchUtil->StartDetection();
    brazeHandler->Init();
    StartUp();
}

// ---- Configuration and catalogues

Routine SplashScreen::StartUp() {
    client->Create().SetDeviceId(userPreferences->DeviceId());
    client->SetSessionId(userPreferences->CreateSessionId());
    std::exception_ptr failure;
    try {
        auto answer = co_await configFetcher->Fetch();
        const Model::ConfigResponse& config = *answer.value();
        configState->SetResponse(*answer);
        co_await RefreshCatalogue(config, "en");
        co_await RefreshCatalogue(config, "es");
        localizationContext->Reload(config.uiLanguage ? *config.uiLanguage : UiLanguage());
    } catch (...) {
        failure = std::current_exception();
    }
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
    auto save = [&scheduler = node.stage.scheduler, loader = moStreamLoader.Shared(), language](auto bytes) {
        return Stream<Done>::OnWorker(scheduler, [=] {
            loader->Save(language, bytes);
            return Done();
        });
    };
    return localizationFetcher->GetLocalization(url, catalogueTimeout).Then(save);
}

// ---- Session

Routine SplashScreen::OnInit() {
    log.Verbose("Splash screen script initializing");
    if (!CheckGooglePlayServices()) co_return;
    // A link that opened the app signs the learner in, whoever was signed in before.
    using Link = DeepLinkManager::Progress;
    auto link = co_await First<Link>(deepLinkManager->LinkProgress(),
                                     [](const Link& progress) { return progress != Link::UnderWay; });
    if (link == Link::SignedIn) co_return;

    if (userPreferences->refreshToken.Get().empty())
        OnLoginFailed(false);
    else
        RefreshSession();
    log.Verbose("Splash screen script initialized");
}

void SplashScreen::RefreshSession() {
    log.Information("Refresh splash");
    auto request = Make(Model::RefreshRequest{.refreshToken = userPreferences->refreshToken.Get()});
    requests->Create("refresh", client->Create().UserApi().RefreshWithHttpInfoAsync(request))
        .Subscribe(
            life, [this](auto& response) { OnLoggedIn(response); },
            [this](std::exception_ptr error) {
                log.Error(error);
                OnLoginFailed(true);
            });
}

bool SplashScreen::CheckGooglePlayServices() {
    using Result = GooglePlayServicesCheck::ConnectionResult;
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
    if (!response || response->token.OrEmpty().empty()) return OnLoginFailed(true);
    // Without a login the launch would wait for one, so an answer that isn't newer counts as well.
    if (loginState->Response().Get())
        tokenRefresher->OnNext(response);
    else
        tokenRefresher->OnNextSkipCheck(response);
    if (!loginState->RequiredVersionOk()) return ShowFeatureNotSupportedByClient("Splash", false);
    sceneChanger->AuthenticateAndLoad();
}

void SplashScreen::OnLoginFailed(bool hadLogin) {
    authenticateUser->ForgetLearner();
    if (hadLogin) {
        userPreferences->questionnaireHistory.Clear();
        userPreferences->questionnaireCompleted.Set(true);
        if (!userPreferences->lastKnownEmail.Get().value_or("").empty())
            loginPopups->Create(popupCanvas->Parent()).ShowSessionInterrupted();
    }
    sceneChanger->AuthenticateAndLoad();
}

// ---- Failures

void SplashScreen::OnError(const std::exception_ptr& error) {
    log.Error("OnError {exception}", error);
    if (CheckGooglePlayServices()) Show(NoticeFor(error));
}

void SplashScreen::ShowFeatureNotSupportedByClient(const std::string& situationName, bool showDimmer) {
    tavroAnalytics->TrackFeatureNotSupportedByClient(situationName);
    Show(StartUpNotice::UpdateApp, showDimmer);
}

void SplashScreen::Retry() {
    popoverErrorMessage->node.Destroy();
    loadingSpinner->SetActive(true);
    userPreferences->useProxy.Set(false);
    proxyResolver->UpdateProxyAddress();
    StartUp();
}

void RegisterBootScene(Scenes& scenes) {
    scenes.Register(Name(Scene::SceneChanger), [](Node& scene) { Build(scene).Add<SplashScreen>(); });
}

} // namespace Tavro::UI
