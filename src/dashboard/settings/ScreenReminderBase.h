#pragma once

#include "core/localisation/LocalizationContext.h"
#include "engine/device/Clock.h"
#include "engine/device/TimeDialog.h"
#include "engine/scene/Factory.h"
#include "ui/screens/PopupCanvas.h"
#include "ui/screens/Screen.h"

namespace Engine {
class Browser;
}

namespace Tavro::Model {
struct UserReminders;
}

namespace Tavro {
class LoginState;
class NotificationRegistration;
class Outbox;
class UserPreferences;
} // namespace Tavro

namespace Tavro::UI {

class DayPicker;
class PopupGeneric;
class SoftScroll;
class SwitchBasic;
class TimePicker;

/// Where learners choose on which days and at what time they are reminded of their practice. The pages that
/// derive from it have a look of their own around the choices.
class ScreenReminderBase : public Screen {
public:
    struct Data {
        bool hasNotificationSwitch = false;
        bool hasDayPick = false;
        bool hasTimePick = false;
        /// May hold "#MINUTES_PER_PRACTICE_DAY#" and "#PRACTICE_DAYS_PER_WEEK#".
        std::string descriptionText;
    };

    void SetData(Data next);

protected:
    /// The cards with all that can be chosen.
    void LookOfChoices(Build column);
    void OnEnabled() override;
    void OnFocus(bool focused) override;
    void OnDestroyed() override;

    /// Puts how often and how long the learner practises in the place of its placeholders.
    std::string FillInPlan(std::string text) const;
    /// Shows whether notifications are on, whoever changed that.
    virtual void UpdateUi();
    void SaveReminders();

    bool NotificationsAreOn() const;
    /// The learner wants notifications, or doesn't.
    void HandleNotificationPermission(bool toggle);
    /// To the system's settings, for a permission that was refused before.
    virtual void OpenAppSettings();

    Inject<LocalizationContext> localizationContext;
    Inject<LoginState> loginState;
    Inject<NotificationRegistration> notificationRegistration;

    Handle<SoftScroll> scroll;
    Handle<Label> description;
    Handle<Node> choices; ///< the card of days and time

private:
    Model::UserReminders StoredReminders() const;
    void ShowPopup();

    Inject<Clock> clock;
    Inject<Engine::Browser> browser;
    Inject<PopupCanvas> popupCanvas;
    Inject<Outbox> outbox;
    Inject<UserPreferences> userPreferences;
    Inject<Factory<PopupGeneric>, "twoButtonPrimaryLink"> popupFactorySettings;

    Handle<Node> switchRow;
    Handle<SwitchBasic> switchSound;
    Handle<Node> dayRow;
    Handle<DayPicker> dayPicker;
    Handle<Node> timeRow;
    Handle<TimePicker> timePicker;
    Handle<PopupGeneric> popup;
    Data data;
    TimeOfDay storedTime; ///< in UTC, as the page began
    TimeOfDay shownTime;  ///< the same on clocks here
};

} // namespace Tavro::UI
