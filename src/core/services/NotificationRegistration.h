#pragma once

#include "core/log/Logger.h"
#include "core/preferences/UserPreferences.h"
#include "core/services/OutsideServices.h"
#include "engine/inject/Inject.h"

namespace Tavro {

/// Whether the learner gets reminders as push notifications. Each platform has its own way.
class NotificationRegistration {
public:
    virtual ~NotificationRegistration() = default;

    /// Turns notifications on, and asks the learner where the system wants that.
    virtual void RegisterForNotifications() = 0;
    virtual void UnregisterForNotifications() = 0;
    /// Above 0 when notifications are on.
    virtual int GetNotificationType() = 0;
    /// The learner answered the app's own popup.
    virtual void PushPromptResponse(bool granted) = 0;
    /// An event for the engagement service.
    virtual void LogBrazeEvent(const std::string& eventName,
                               const std::vector<std::pair<std::string, ServiceValue>>& eventParams = {}) = 0;

    /// Hears once whether notifications are allowed. Takes the place of an earlier callback.
    void SetCallback(Engine::Lifetime& owner, std::function<void(bool)> handlePermission);
    /// Hears each time that notifications were turned on or off. Takes the place of an earlier callback.
    void SetUICallback(Engine::Lifetime& owner, std::function<void()> updateUI);

protected:
    void HandlePermission(bool granted);
    void UpdateUI() { changed.Fire(); }

    Engine::Inject<UserPreferences> preferences;

private:
    Engine::Event<bool> answered;
    Engine::Event<> changed;
    Engine::Subscription permissionCallback;
    Engine::Subscription uiCallback;
};

/// What both phones share.
class NotificationRegistrationPhone : public NotificationRegistration {
public:
    void UnregisterForNotifications() override;
    void PushPromptResponse(bool granted) override;
    void LogBrazeEvent(const std::string& eventName,
                       const std::vector<std::pair<std::string, ServiceValue>>& eventParams) override;

protected:
    static constexpr auto service = "Braze";

    /// Notes the answer, and tells the engagement service only of a yes.
    void Remember(bool enabled);

    Engine::Inject<OutsideServices> services;
};

class NotificationRegistrationAndroid : public NotificationRegistrationPhone {
public:
    void RegisterForNotifications() override;
    int GetNotificationType() override;

private:
    Engine::Subscription prompt;
    Engine::Lifetime life;
};

class NotificationRegistrationIos : public NotificationRegistrationPhone {
public:
    void RegisterForNotifications() override;
    int GetNotificationType() override { return preferences->pushEnabled.Get(); }
};

/// For machines without notifications: as if all were granted.
class NotificationRegistrationNop : public NotificationRegistration {
public:
    void RegisterForNotifications() override;
    void UnregisterForNotifications() override;
    int GetNotificationType() override { return preferences->pushEnabled.Get(); }
    void PushPromptResponse(bool granted) override;
    void LogBrazeEvent(const std::string&,
                       const std::vector<std::pair<std::string, ServiceValue>>&) override {}

private:
    static constexpr Logger log = LogFactory::Create<NotificationRegistrationNop>();
};

} // namespace Tavro
