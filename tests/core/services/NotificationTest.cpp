#include "core/CoreFixture.h"
#include "core/services/NotificationRegistration.h"

using namespace Tavro;
using testing::ElementsAre;
using testing::IsEmpty;

struct Notifications : CoreTest {
    template<class Registration>
    void Use() {
        // Bound before the registration is built, since both it and the test's preferences come
        // from this container.
        container.Bind<UserPreferences>().One();
        preferences = container.Get<UserPreferences>();
        registration = container.New<Registration>();
        registration->SetUICallback(life, [this] { updates++; });
        Listen();
    }
    // Kept apart from Use because a callback is spent after one answer, so a test that expects
    // another has to listen again.
    void Listen() {
        registration->SetCallback(life, [this](bool granted) { heard.push_back(granted); });
    }
    std::shared_ptr<UserPreferences> preferences;
    std::shared_ptr<NotificationRegistration> registration;
    std::vector<bool> heard;
    int updates = 0;
};

TEST_F(Notifications, AndroidWaitsForTheSystemsAnswer) {
    Use<NotificationRegistrationAndroid>();
    // Scripts the answer 1 to arrive after 3 seconds. Until then nothing is heard and the prompt
    // is not yet marked as shown.
    Recorder().Answer("RequestPushPermissionPrompt", 1, 3);
    registration->PushPromptResponse(true);
    registration->RegisterForNotifications();
    EXPECT_THAT(heard, IsEmpty());
    EXPECT_FALSE(preferences->pushPermissionShown.Get());
    Advance(3);
    EXPECT_THAT(heard, ElementsAre(true));
    EXPECT_TRUE(preferences->pushEnabled.Get());
    EXPECT_EQ(updates, 1);
    EXPECT_THAT(NewCalls(), ElementsAre("RequestPushPermissionPrompt", "SetPushSubscription OptedIn"));
}

TEST_F(Notifications, AndroidAsksOnce) {
    Use<NotificationRegistrationAndroid>();
    // No answer was scripted for the prompt, and that counts as a refusal.
    registration->RegisterForNotifications();
    EXPECT_THAT(heard, ElementsAre(false));
    EXPECT_FALSE(preferences->pushEnabled.Get());
    EXPECT_THAT(NewCalls(), ElementsAre("RequestPushPermissionPrompt"));

    // The learner allowed it in the system's settings meanwhile.
    Recorder().Answer("areNotificationsEnabled", 1);
    Listen();
    // The prompt is not shown a second time; the registration asks whether notifications are
    // enabled and reports the change.
    registration->RegisterForNotifications();
    EXPECT_THAT(heard, ElementsAre(false, true));
    EXPECT_THAT(NewCalls(), ElementsAre("SetPushSubscription OptedIn", "areNotificationsEnabled"));
    EXPECT_GT(registration->GetNotificationType(), 0);
}

TEST_F(Notifications, ANoInTheAppsPopupIsToldToNobody) {
    Use<NotificationRegistrationIos>();
    // The refusal reaches the registered callback and the prompt is marked as shown, but no call
    // goes to the platform.
    registration->PushPromptResponse(false);
    EXPECT_THAT(heard, ElementsAre(false));
    EXPECT_TRUE(preferences->pushPermissionShown.Get());
    EXPECT_EQ(registration->GetNotificationType(), 0);
    EXPECT_THAT(NewCalls(), IsEmpty());
}

TEST_F(Notifications, ACallbackHearsOneAnswerAndMaySetTheNext) {
    Use<NotificationRegistrationIos>();
    // Replaces the fixture's callback with one that sets a new callback while it is being called.
    // The new one must not hear the same answer, so heard stays empty after the first
    // registration. The second registration fills it, and the third finds the callback spent.
    registration->SetCallback(life, [this](bool) { Listen(); });
    registration->RegisterForNotifications();
    EXPECT_THAT(heard, IsEmpty());
    registration->RegisterForNotifications();
    registration->RegisterForNotifications();
    EXPECT_THAT(heard, ElementsAre(true));
    registration->UnregisterForNotifications();
    // Three registrations and one removal make four updates; unlike the answer callback, this one
    // stays attached.
    EXPECT_EQ(updates, 4);
    EXPECT_EQ(NewCalls().back(), "SetPushSubscription Unsubscribed");
}

TEST_F(Notifications, OtherMachinesPretendAndKeepTheAnswer) {
    Use<NotificationRegistrationNop>();
    registration->RegisterForNotifications();
    EXPECT_EQ(registration->GetNotificationType(), 1);
    EXPECT_THAT(heard, ElementsAre(true));
    EXPECT_THAT(NewCalls(), IsEmpty());
    // A newly built registration reports the same type, so the answer is kept outside the object.
    EXPECT_EQ(container.New<NotificationRegistrationNop>()->GetNotificationType(), 1) << "after a new start";
    registration->UnregisterForNotifications();
    EXPECT_EQ(container.New<NotificationRegistrationNop>()->GetNotificationType(), 0);
}
