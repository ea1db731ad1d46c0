/*
 * Runs the choice of reminders: SetData fills the controls from the stored reminders, the switch
 * goes through HandleNotificationPermission, and SaveReminders puts the result into the outbox.
 * LookOfChoices and the deriving page have to set the handles before SetData uses them. Times are
 * stored in UTC and shown in local time, and both forms are kept so that an untouched time is sent
 * back as it was. Whether notifications are on is worked out afresh from the system's permission
 * and the learner's preference, and UpdateUi brings the switch in line with it.
 */
#include "dashboard/settings/ScreenReminderBase.h"

#include "core/preferences/UserPreferences.h"
#include "core/services/NotificationRegistration.h"
#include "core/text/TextRule.h"
#include "dashboard/settings/ReminderTimes.h"
#include "engine/device/Browser.h"
#include "engine/text/Label.h"
#include "model/service/Account.h"
#include "session/FeatureVersions.h"
#include "session/Outbox.h"
#include "session/state/LoginState.h"
#include "ui/controls/Switch.h"
#include "ui/overlays/PopupGeneric.h"
#include "ui/widgets/DayPicker.h"
#include "ui/widgets/SoftScroll.h"
#include "ui/widgets/TimePicker.h"

namespace Tavro::UI {

// Stand in for the learner's plan in the description while there is no exercise schedule.
static constexpr int usualMinutes = 30;
static constexpr int usualDays = 3;

void ScreenReminderBase::OnEnabled() {
    notificationRegistration->SetUICallback(life, [this] { UpdateUi(); });
}

void ScreenReminderBase::OnDestroyed() {
    // The popup is made under the popup canvas and not under this page, so it wouldn't go with the
    // page, and its buttons call back into this object.
    if (popup) popup->node.Destroy();
}

// ---- What is shown

void ScreenReminderBase::SetData(Data next) {
    data = std::move(next);
    // The plan is filled in first, because FillInPlan writes [semi-strong] tags of its own that
    // the TagReplacer has to see.
    description->SetText(TagReplacer().Replace(FillInPlan(data.descriptionText)));
    switchSound->SetData({.onToggled = [this](bool on) {
        // The switch also tells how it stands when it appears.
        if (on != NotificationsAreOn()) HandleNotificationPermission(on);
    }});

    auto stored = StoredReminders();
    // A time that is missing or can't be parsed gives way to a default worked out from the current
    // time.
    storedTime = ParseTimeOfDay(stored.time.OrEmpty()).value_or(DefaultReminderTime(clock->Utc()));
    // On clocks two hours ahead of UTC, a stored 16:00 is shown as 18:00.
    shownTime = UTCTimeSpanToLocal(storedTime, *clock);
    dayPicker->SetData(
        {.title = localizationContext->GetString("Days"), .days = {stored.days.begin(), stored.days.end()}});
    timePicker->SetData({.title = localizationContext->GetString("Time"), .initialTime = shownTime});

    switchRow->SetActive(data.hasNotificationSwitch);
    dayRow->SetActive(data.hasDayPick);
    timeRow->SetActive(data.hasTimePick);
    choices->SetActive(data.hasDayPick || data.hasTimePick);
    UpdateUi();
    scroll->ShowBeginning();
}

/// Empty for learners who never chose any.
Model::UserReminders ScreenReminderBase::StoredReminders() const {
    // No user and a user without reminders both give a default-made value, so callers needn't
    // check for null.
    auto user = loginState->User().Get();
    return user && user->reminders ? *user->reminders : Model::UserReminders();
}

std::string ScreenReminderBase::FillInPlan(std::string text) const {
    auto user = loginState->User().Get();
    auto schedule = user ? user->exerciseSchedule : nullptr;
    auto number = [](int value) { return "[semi-strong]" + std::to_string(value) + "[/semi-strong]"; };
    // Without a schedule the first placeholder becomes "[semi-strong]30[/semi-strong]" and the
    // second holds 3. The rules refer to locals, so they have to be applied before this returns.
    const TextRule rules[] = {
        {"#MINUTES_PER_PRACTICE_DAY#",
         [&] { return number(schedule ? schedule->minutesPerPracticeDay : usualMinutes); }},
        {"#PRACTICE_DAYS_PER_WEEK#",
         [&] { return number(schedule ? schedule->practiceDaysPerWeek : usualDays); }},
    };
    return ApplyRules(std::move(text), rules);
}

void ScreenReminderBase::UpdateUi() {
    // A learner's answer may have closed the page.
    if (switchSound) switchSound->SetToggledState(NotificationsAreOn());
}

// ---- What was chosen

void ScreenReminderBase::SaveReminders() {
    // Without a time there is nothing to remind of.
    if (!data.hasTimePick) return;
    // Converted there and back, a time can move: zones change, and so do clocks within a day.
    bool isStored = timePicker->Time() == shownTime;
    // An untouched picker sends the UTC time that SetData read. If none was stored, that is the
    // default, which is thereby saved.
    outbox->Save(Make(Model::UpdateRemindersRequest{
        .days = dayPicker->Days(), // the stored ones, where they can't be picked
        .time = isStored ? FormatTime(storedTime, true) : timePicker->TimeStringInUTC(),
        .on = NotificationsAreOn()}));
}

// ---- Notifications

bool ScreenReminderBase::NotificationsAreOn() const {
    // Both are needed: the system permits notifications and the learner hasn't switched them off
    // in the app.
    return notificationRegistration->GetNotificationType() > 0 && userPreferences->pushEnabled.Get();
}

/// A permission that was given in the system's settings takes effect.
void ScreenReminderBase::OnFocus(bool focused) {
    if (!focused) return;
    UpdateUi();
    if (NotificationsAreOn()) notificationRegistration->RegisterForNotifications();
}

void ScreenReminderBase::HandleNotificationPermission(bool toggle) {
    // Being permitted counts as having been asked. The flag is set before it is read, so that a
    // learner whose permission was given elsewhere can still switch off. Switching on leads to the
    // popup if the system has asked and doesn't permit, and to registering otherwise. Switching
    // off unregisters if it has asked, and else does nothing.
    bool permitted = notificationRegistration->GetNotificationType() > 0;
    if (permitted) userPreferences->pushPermissionShown.Set(true);
    bool asked = userPreferences->pushPermissionShown.Get();
    if (toggle && asked && !permitted)
        ShowPopup(); // the system doesn't ask twice
    else if (toggle)
        notificationRegistration->RegisterForNotifications();
    else if (asked)
        notificationRegistration->UnregisterForNotifications();
    // Puts the switch back where the change didn't take effect, for example on when the permission
    // is missing.
    UpdateUi();

    // Reports the state that was reached, which may differ from the one the learner tapped.
    tavroAnalytics->PushNotificationSettingsViewToggle(NotificationsAreOn(), DashboardVersion(*loginState),
                                                       TestVersion(*loginState));
}

void ScreenReminderBase::ShowPopup() {
    // A second tap on the switch doesn't stack another popup on the one that is still there.
    if (popup) return;
    auto& made = popupFactorySettings->Create(popupCanvas->Parent());
    popup = made;
    auto hide = [&made] { made.Hide(); };
    made.SetData({.titleText = localizationContext->GetString("Allow access for notifications"),
                  .contentText = localizationContext->GetString(
                      "Go to IOS Settings and enable Notifications access to Tavro"),
                  .buttonText = localizationContext->GetString("Open settings"),
                  .secondButtonText = localizationContext->GetString("Not now"),
                  .secondButtonAction =
                      [this, hide] {
                          hide();
                          // Unregisters and puts the switch back to off. The popup comes up after
                          // the system has asked, so this call doesn't lead to it again.
                          HandleNotificationPermission(false);
                          notificationRegistration->PushPromptResponse(false); // for who waits for an answer
                      },
                  .onOk =
                      [this, hide] {
                          hide();
                          OpenAppSettings();
                      },
                  .onClose = hide});
    made.Show();
}

void ScreenReminderBase::OpenAppSettings() {
    // When the learner comes back, OnFocus reads the permission again and registers once more if
    // notifications are on.
    notificationRegistration->RegisterForNotifications();
    browser->OpenAppSettings();
}

} // namespace Tavro::UI
