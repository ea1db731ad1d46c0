/*
 * Holds what the start-up screen has to remember between its asynchronous steps: the nodes it
 * draws, the notice on show and a failed check of Google Play services. The steps run from StartUp
 * through OnInit to one of the On... handlers, which either call the scene changer or tell the
 * learner what is wrong. The methods that draw or place something are defined in
 * SplashScreen.look.cpp, the flow itself in SplashScreen.cpp.
 */
#pragma once

#include "app/boot/StartUpNotice.h"
#include "core/device/GooglePlayServicesCheck.h"
#include "core/localisation/LocalizationContext.h"
#include "core/log/Logger.h"
#include "engine/scene/Factory.h"
#include "model/record/Ref.h"
#include "ui/overlays/Spinner.h"
#include "ui/screens/PopupCanvas.h"
#include "ui/screens/SceneTransition.h"

namespace Engine {
class Scenes;
}
namespace Tavro {
class AuthenticateUser;
class BrazeHandler;
class ConfigFetcher;
class ConfigState;
class DeepLinkManager;
class ErrorHandler;
class LocalizationFetcher;
class LoginState;
class ProxyResolver;
class SceneChanger;
class TavroAnalytics;
class TavroClient;
class TavroEventAnalytics;
class TokenRefresher;
class UserPreferences;
struct BuildSettings;
} // namespace Tavro
namespace Tavro::Model {
struct ConfigResponse;
struct LoginResponse;
} // namespace Tavro::Model

namespace Tavro::UI {

class Art;
class MuteSwitchUtil;
class PopoverErrorMessage;
class PopupError;
class PopupGeneric;
class PopupLogin;

/// Starts the app: fetches the server's configuration and the catalogues, signs the learner in again and
/// hands over to the scene changer. Or says why it can't.
class SplashScreen : public SceneTransition {
public:
    SplashScreen();

private:
    static constexpr Logger log = LogFactory::Create<SplashScreen>();

    void Look(Build b) override;
    void OnCreated() override;
    void OnFirstFrame() override;
    void OnResized() override;

    // ---- In the order in which it happens
    Routine StartUp();
    // Awaited by StartUp for each language in turn. Errors reach its catch block through the
    // co_await.
    Stream<Done> RefreshCatalogue(const Model::ConfigResponse& config, const std::string& language);
    Routine OnInit();
    // Not a plain query: the first failure also sends an error event and shows a notice. Callers
    // just stop on false.
    bool CheckGooglePlayServices();
    void OnLoggedIn(const Model::Ref<Model::LoginResponse>& response);
    void OnRefreshFailed(const std::exception_ptr& error);
    // Also the normal way for a new learner, with hadLogin false.
    void OnLoginFailed(bool hadLogin);
    void OnError(const std::exception_ptr& error);
    // The counterpart of Show: removes the notice and turns the spinner on.
    void WaitAgain();
    void Retry();

    // ---- What the learner is told
    void Show(StartUpNotice notice, bool showDimmer = false);
    // Called for an outdated version after the refresh here, and by AuthenticateUser through its
    // callback.
    void ShowFeatureNotSupportedByClient(const std::string& situationName, bool showDimmer);
    void ShowErrorPopup();
    // Both callbacks end up in the popup's buttons, so tryAgain may run long after this has
    // returned.
    void OfferAnotherTry(const std::exception_ptr& error, std::function<void()> tryAgain);
    void ShowLinkSpinner();

    Inject<TavroClient> client;
    Inject<ConfigFetcher> configFetcher;
    Inject<ConfigState> configState;
    Inject<LoginState> loginState;
    Inject<TokenRefresher> tokenRefresher;
    Inject<AuthenticateUser> authenticateUser;
    Inject<SceneChanger> sceneChanger;
    Inject<DeepLinkManager> deepLinkManager;
    Inject<ErrorHandler> errorHandler;
    Inject<UserPreferences> userPreferences;
    // Const, since the settings are just read here: the version for the catalogues' address and
    // the variant for the debug panel.
    Inject<const BuildSettings> buildSettings;
    Inject<LocalizationContext> localizationContext;
    Inject<LocalizationFetcher> localizationFetcher;
    Inject<MoStreamLoader> moStreamLoader;
    Inject<BrazeHandler> brazeHandler;
    Inject<TavroAnalytics> tavroAnalytics;
    Inject<TavroEventAnalytics> tavroEventAnalytics;
    Inject<GooglePlayServicesCheck> googlePlayServicesCheck;
    Inject<ProxyResolver> proxyResolver;
    Inject<MuteSwitchUtil> muteSwitchUtil;
    Inject<Art> art;
    Inject<PopupCanvas> popupCanvas;
    Inject<TavroEventSystem> tavroEventSystem;
    Inject<Factory<PopoverErrorMessage>> notices;
    Inject<Factory<PopupLogin>> loginPopups;
    Inject<Factory<PopupGeneric>> popups;
    Inject<Factory<PopupError>> errorPopups;
    // For links that are opened after the start. It hangs on the popup canvas, while
    // loadingSpinner belongs to this screen.
    OwnSpinner linkSpinner;

    // Look fills this handle and the next two. OnResized, Show and WaitAgain use them without a
    // test, so Look has to come first.
    Handle<Node> logo;
    Handle<Node> loadingSpinner;
    Handle<Node> popoverContent;
    // Empty until the first notice. Show and WaitAgain destroy the old one before they go on, so
    // that notices don't pile up.
    Handle<PopoverErrorMessage> popoverErrorMessage;
    std::optional<GooglePlayServicesCheck::ConnectionResult> previousResult; ///< once it has failed
};

void RegisterBootScene(Scenes& scenes);

} // namespace Tavro::UI
