/*
 * Keeps the learner's choice about push notifications in the preferences and tells the engagement
 * service and the app's screens of it. An answer from the app's popup enters at
 * `PushPromptResponse`, and a yes goes on to the platform's `RegisterForNotifications`. From there
 * `HandlePermission` answers the one waiting callback, and `UpdateUI` informs the screen.
 */
#include "core/services/NotificationRegistration.h"

namespace Tavro {

// ---- Callbacks

void NotificationRegistration::SetCallback(Engine::Lifetime& owner,
                                           std::function<void(bool)> handlePermission) {
    permissionCallback.End();
    permissionCallback = answered.Subscribe(owner, std::move(handlePermission));
}

void NotificationRegistration::SetUICallback(Engine::Lifetime& owner, std::function<void()> updateUI) {
    uiCallback.End();
    uiCallback = changed.Subscribe(owner, std::move(updateUI));
}

void NotificationRegistration::HandlePermission(bool granted) {
    // The callback may set the next one.
    auto once = std::exchange(permissionCallback, {});
    answered.Fire(granted);
    // During the event the subscription is held by `once` and the member is empty. A callback that
    // calls `SetCallback` thus fills the member, and ending `once` leaves the new subscription
    // alone.
    once.End();
}

// ---- Phones

void NotificationRegistrationPhone::Remember(bool enabled) {
    // Set after a no as well. On Android a later registration then skips the system's prompt.
    preferences->pushPermissionShown.Set(true);
    preferences->pushEnabled.Set(enabled);
    if (enabled) services->Call({service, "SetPushSubscription", {{"state", "OptedIn"}}});
}

void NotificationRegistrationPhone::UnregisterForNotifications() {
    preferences->pushEnabled.Set(false);
    services->Call({service, "SetPushSubscription", {{"state", "Unsubscribed"}}});
    UpdateUI();
}

// A yes isn't stored here, as `RegisterForNotifications` is virtual: Android may still ask the
// system, while the iPhone stores it at once.
void NotificationRegistrationPhone::PushPromptResponse(bool granted) {
    // After a yes the system has the last word.
    if (granted) return RegisterForNotifications();
    Remember(false);
    HandlePermission(false);
}

void NotificationRegistrationPhone::LogBrazeEvent(
    const std::string& eventName, const std::vector<std::pair<std::string, ServiceValue>>& eventParams) {
    ServiceCall call{service, "LogCustomEvent", {{"event", eventName}}};
    call.values.insert(call.values.end(), eventParams.begin(), eventParams.end());
    services->Call(std::move(call));
}

// ---- Android

int NotificationRegistrationAndroid::GetNotificationType() {
    // Without an answer the optional is empty and equals no value, so the result is 0, the same as
    // for notifications that are off.
    return services->Call({"TimeFormatAndroidPlugin", "areNotificationsEnabled"}) == ServiceValue(1);
}

void NotificationRegistrationAndroid::RegisterForNotifications() {
    // Once the permission was shown, no prompt follows. The learner's wish is stored as a yes, but
    // the callback hears what the system allows now, which may be false.
    if (preferences->pushPermissionShown.Get()) {
        Remember(true);
        HandlePermission(GetNotificationType() > 0);
        UpdateUI();
        return;
    }
    // One prompt at a time: a second call while it is open returns, and its answer goes to
    // whichever callback is set by then.
    if (prompt.Active()) return;
    prompt = services->Ask({service, "RequestPushPermissionPrompt"})
                 .Subscribe(life, [this](Engine::Outcome<ServiceValue> outcome) {
                     // An outcome without a value, as when the service is absent, counts as a no.
                     bool granted = outcome.value == ServiceValue(1);
                     Remember(granted);
                     HandlePermission(granted);
                     UpdateUI();
                 });
}

// ---- iPhone

void NotificationRegistrationIos::RegisterForNotifications() {
    Remember(true);
    HandlePermission(true);
    UpdateUI();
}

// ---- Elsewhere

void NotificationRegistrationNop::RegisterForNotifications() {
    log.Debug("No operation outside of iOS platform");
    preferences->pushPermissionShown.Set(true);
    preferences->pushEnabled.Set(true);
    HandlePermission(true);
    UpdateUI();
}

void NotificationRegistrationNop::UnregisterForNotifications() {
    log.Debug("No operation outside of iOS platform");
    preferences->pushEnabled.Set(false);
    UpdateUI();
}

void NotificationRegistrationNop::PushPromptResponse(bool granted) {
    preferences->pushPermissionShown.Set(true);
    HandlePermission(granted);
}

} // namespace Tavro
