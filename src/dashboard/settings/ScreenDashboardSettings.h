#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/log/Logger.h"
#include "engine/scene/Factory.h"
#include "ui/screens/PopupCanvas.h"
#include "ui/screens/Screen.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro {
class AuthenticateUser;
class ExternalUrls;
class LoginState;
class ObservableRequestFactory;
class TavroClient;
struct BuildSettings;
} // namespace Tavro

namespace Tavro::UI {

class AudioEffectController;
class PopoverSelectLanguage;
class PopupDeleteUser;
class PopupError;
class RemindersScreen;
class RowButton;
class Spinner;
class TavroEventSystem;

/// The settings slide in over the side menu.
class ScreenDashboardSettings : public Screen {
public:
    /// `dashboard` stands at `dashboardX` while the settings are closed, and moves with them.
    ScreenDashboardSettings(Node& dashboard, float dashboardX);
    ~ScreenDashboardSettings() override;

    void Show();
    void Hide();

private:
    static constexpr Logger log = LogFactory::Create<ScreenDashboardSettings>();

    void Look(Build b) override;
    void LookOfRows(Build card);
    void OnDestroyed() override;

    void SlideTo(float x, float seconds, std::function<void()> then);

    void LogOut();

    void ShowSelectLanguagePopover();
    void ChangeLanguage(const std::string& shortCode);

    void OnDeleteUser();
    void DeleteUser();
    void OnDeleted();
    void OnDeletionFailed(const std::exception_ptr& error);
    void EndWaiting();

    Inject<AnimationParams> animationParams;
    Inject<AudioEffectController> audioEffectController;
    Inject<AuthenticateUser> authenticateUser;
    Inject<const BuildSettings> buildSettings;
    Inject<ExternalUrls> externalUrls;
    Inject<LocalizationContext> localizationContext;
    Inject<LoginState> loginState;
    Inject<ObservableRequestFactory> observableRequestFactory;
    Inject<PopupCanvas> popupCanvas;
    Inject<TavroEventSystem> tavroEventSystem;
    Inject<TavroClient> client;
    Inject<Factory<PopoverSelectLanguage>> popoverSelectLanguageFactory;
    Inject<Factory<PopupDeleteUser>> popupDeleteUserFactory;
    Inject<Factory<PopupError>> popupErrorFactory;
    Inject<Factory<Spinner>, "spinner"> spinnerFactory;
    InjectOptional<RemindersScreen> reminders;

    Handle<Node> dashboardTransform;
    float dashboardX;
    Handle<Node> notificationsItem;
    Handle<PopoverSelectLanguage> popoverSelectLanguage;
    Handle<PopupDeleteUser> popupDeleteUser;
    Handle<Spinner> spinner;
    bool deleteUserInProgress = false;
    TweenSlot slide;
};

} // namespace Tavro::UI
