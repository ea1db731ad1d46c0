/*
 * Declares a settings page that pushes the node it is given aside and leads on to reminders,
 * language choice, log-out and the deletion of the user. Look builds the page and LookOfRows fills
 * its card with rows, whose taps come back to the private methods here. What a row opens is kept
 * in a handle, so that later steps can reach it.
 */
#pragma once

#include "core/localisation/LocalizationContext.h"
#include "core/log/Logger.h"
#include "engine/scene/Factory.h"
#include "ui/overlays/Spinner.h"
#include "ui/screens/PopupCanvas.h"
#include "ui/screens/Screen.h"
#include "ui/theme/AnimationParams.h"

namespace Tavro {
class AuthenticateUser;
class ExternalUrls;
class LoginState;
class NotificationRegistration;
class ObservableRequestFactory;
class Outbox;
class TavroClient;
struct BuildSettings;
} // namespace Tavro

namespace Tavro::UI {

class AudioEffectController;
class FailurePopup;
class PopoverSelectLanguage;
class PopupDeleteUser;
class PopupLogin;
class ScreenReminderSettings;
class SettingsSlide;
class TavroEventSystem;

/// The settings slide in over the side menu.
class ScreenDashboardSettings : public Screen {
public:
    /// `dashboard` gives way to them.
    explicit ScreenDashboardSettings(Node& dashboard);

    void Show();
    void Hide();

private:
    static constexpr Logger log = LogFactory::Create<ScreenDashboardSettings>();

    void Look(Build b) override;
    // Called from Look with the column of the card. The rows stand in the order in which it adds
    // them.
    void LookOfRows(Build card);
    void OnDestroyed() override;

    void ShowReminderScreen();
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
    Inject<NotificationRegistration> notificationRegistration;
    Inject<ObservableRequestFactory> observableRequestFactory;
    Inject<Outbox> outbox;
    Inject<PopupCanvas> popupCanvas;
    Inject<TavroEventSystem> tavroEventSystem;
    Inject<TavroClient> client;
    Inject<Factory<PopoverSelectLanguage>> popoverSelectLanguageFactory;
    Inject<Factory<PopupDeleteUser>> popupDeleteUserFactory;
    Inject<Factory<PopupLogin>> loginPopupFactory;
    Inject<FailurePopup> failurePopup;

    // Look hands this node to the SettingsSlide, which moves it, so it has to be set before Look
    // runs.
    Handle<Node> dashboardTransform;
    Handle<SettingsSlide> slide;
    // The node of the SettingsPage that Look adds, not the screen's own, which Look leaves
    // inactive.
    Handle<Node> content;
    // The outer column of the reminders row. It holds the divider above the row as well, so
    // switching it off takes the line away too.
    Handle<Node> notificationsItem;
    Handle<ScreenReminderSettings> screenReminders;
    Handle<PopoverSelectLanguage> popoverSelectLanguage;
    Handle<PopupDeleteUser> popupDeleteUser;
    OwnSpinner spinner;
    bool deleteUserInProgress = false;
    std::shared_ptr<int> unansweredDeletions = std::make_shared<int>(); ///< each may have succeeded
};

} // namespace Tavro::UI
