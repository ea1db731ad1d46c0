/*
 * Runs the settings page: its coming and going, the reminder page, the choice of language, logging
 * out and deleting the account. Deletion leads from the popup of OnDeleteUser through DeleteUser
 * to OnDeleted or OnDeletionFailed. On the way deleteUserInProgress keeps out a second request,
 * and unansweredDeletions counts attempts whose outcome is unknown. The handles of popups and
 * pages double as guards: while one is set, a further tap opens nothing.
 */
#include "dashboard/settings/ScreenDashboardSettings.h"

#include "client/TavroClient.h"
#include "client/request/ObservableRequestFactory.h"
#include "core/device/ExternalUrls.h"
#include "core/services/NotificationRegistration.h"
#include "core/settings/BuildSettings.h"
#include "core/util/Errors.h"
#include "dashboard/settings/ScreenReminderSettings.h"
#include "dashboard/settings/SettingsSlide.h"
#include "engine/draw/Group.h"
#include "session/AuthenticateUser.h"
#include "session/Outbox.h"
#include "session/state/LoginState.h"
#include "ui/UIExtensions.h"
#include "ui/overlays/FailurePopup.h"
#include "ui/overlays/PopoverSelectLanguage.h"
#include "ui/overlays/PopupDeleteUser.h"
#include "ui/overlays/PopupLogin.h"
#include "ui/screens/TavroEventSystem.h"

namespace Tavro::UI {

static constexpr int firstDashboardWithReminders = 2;

ScreenDashboardSettings::ScreenDashboardSettings(Node& dashboard) : dashboardTransform(dashboard) {}

void ScreenDashboardSettings::OnDestroyed() {
    // It stands above all scenes and would stay there.
    if (popupDeleteUser) popupDeleteUser->node.Destroy();
}

// ---- Coming and going

void ScreenDashboardSettings::Show() {
    if (node.ActiveSelf()) return;
    node.SetActive(true);
    // Decided at each opening, from the dashboard version that holds at that moment.
    notificationsItem->SetActive(authenticateUser->PersonalizedDashboardVersion() >=
                                 firstDashboardWithReminders);
    slide->In();
}

void ScreenDashboardSettings::Hide() {
    // Switched off only after sliding out. Until then Show does nothing here, and the menu below
    // doesn't count as at rest.
    slide->Out([this] { node.SetActive(false); });
}

void ScreenDashboardSettings::ShowReminderScreen() {
    if (screenReminders) return;
    screenReminders = Build(node).Add<ScreenReminderSettings>(*content);
    screenReminders->Show();
}

/// A second tap must not bring a second signup scene.
void ScreenDashboardSettings::LogOut() {
    tavroEventSystem->BlockWhileLeaving();
    authenticateUser->LogOut();
}

// ---- Language

void ScreenDashboardSettings::ShowSelectLanguagePopover() {
    if (popoverSelectLanguage) return;
    auto& sheet = popoverSelectLanguageFactory->Create(node);
    popoverSelectLanguage = sheet;
    // Hiding only starts the fade. The sheet is destroyed once it has faded out, so the reference
    // held here lasts until then.
    auto hide = [&sheet] { sheet.Hide(); };
    sheet.SetData({.onChangeLanguage = [this](const std::string& code) { ChangeLanguage(code); },
                   .onOk = hide,
                   .onClose = hide,
                   .onFadedOut = [&sheet] { sheet.node.Destroy(); }});
    sheet.Show();
}

void ScreenDashboardSettings::ChangeLanguage(const std::string& shortCode) {
    log.Information("ChangeLanguage to {code}", shortCode);
    popoverSelectLanguage->Hide();
    localizationContext->uiLanguage.Set(shortCode);
}

// ---- Deleting the account

void ScreenDashboardSettings::OnDeleteUser() {
    // Nothing resets this handle, so opening the popup again relies on its being empty once the
    // node is destroyed.
    if (popupDeleteUser) return;
    auto& popup = popupDeleteUserFactory->Create(popupCanvas->Parent());
    popupDeleteUser = popup;
    auto& texts = *localizationContext;
    auto cancel = [&popup] { popup.Cancel(); };
    popup.SetData({
        .titleText = texts.GetString("Do you want to delete your account?"),
        .contentText = texts.GetString("Delete my account body text"),
        .buttonText = texts.GetString("Delete my account button"),
        .secondButtonText = texts.GetString("Cancel"),
        .secondButtonAction = cancel,
        .onOk = [this] { DeleteUser(); },
        .onClose = cancel,
        .dimBackgroundBehaviour = DimBackgroundBehaviour::EnabledAndFadeOutOnCancelAndClose,
    });
    popup.Show();
}

/// The popup's dimmer stays until the answer has come.
void ScreenDashboardSettings::DeleteUser() {
    if (deleteUserInProgress) return;
    deleteUserInProgress = true;
    popupDeleteUser->Hide();
    spinner.Show(popupCanvas->Parent());
    // Both callbacks hold the counter itself instead of this page, so they can count without it.
    auto begin = [all = unansweredDeletions] { ++*all; };
    auto end = [all = unansweredDeletions](auto error) {
        if (WasAnswered(error)) --*all;
    };
    auto call = client->Create().UserApi().DeleteUserWithHttpInfoAsync().OnSubscribe(begin).OnError(end);
    observableRequestFactory->Create("deleteUser", call)
        .Subscribe(
            life, [this](auto&) { OnDeleted(); },
            [this](const std::exception_ptr& error) { OnDeletionFailed(error); });
}

/// Whoever signs up next hasn't asked for reminders.
void ScreenDashboardSettings::OnDeleted() {
    log.Debug("Delete user response");
    EndWaiting();
    notificationRegistration->UnregisterForNotifications();
    outbox->ForgetLearner();
    LogOut();
}

void ScreenDashboardSettings::OnDeletionFailed(const std::exception_ptr& error) {
    // Nobody knows this learner any more. Either an attempt without an answer has deleted the account, or the
    // session has ended.
    bool unknown = StatusOf(error) == 401;
    // A first attempt that gets 401 counts up to 1 and back to 0: the session has ended. If an
    // earlier one got no answer, its 1 remains, the second goes to 2 and back to 1, and the
    // account is taken as deleted. This stands before EndWaiting because OnDeleted calls that
    // itself.
    if (unknown && *unansweredDeletions > 0) return OnDeleted();
    EndWaiting();
    log.Error(error);
    if (unknown) {
        loginPopupFactory->Create(popupCanvas->Parent()).ShowSessionInterrupted();
        // Returns here, so that the failure popup doesn't appear as well.
        return LogOut();
    }
    failurePopup->ShowError(error, "Settings", "deleteUser");
}

void ScreenDashboardSettings::EndWaiting() {
    // Allows another attempt after a failure.
    deleteUserInProgress = false;
    spinner.End();
    // Hide has left the popup's node with its dimmer. It is faded first and destroyed only at the
    // end, as the animation still needs the group.
    auto& dimmed = popupDeleteUser->node.GetOrAdd<Engine::Group>();
    Play(DOFade(dimmed, 0, animationParams->spinnerFade).OnComplete([&dimmed] { dimmed.node.Destroy(); }));
}

} // namespace Tavro::UI
