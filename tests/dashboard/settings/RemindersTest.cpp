/*
 * Tests reminders in two layers: the functions that round, propose and read times and decide who
 * may choose them, and the settings page itself with a simulated system, clock and backend. The
 * learner's record holds universal time, the page shows local time, and leaving by Back sends the
 * choice to the backend. Saved reads the sent reminders from the recorded requests, so the page
 * tests can judge both what is shown and what goes out. SignIn must come before Open, which the
 * fixture's constructor sees to.
 */
#include "core/preferences/UserPreferences.h"
#include "core/services/NotificationRegistration.h"
#include "core/services/ServiceRecorder.h"
#include "dashboard/settings/ReminderTimes.h"
#include "dashboard/settings/ScreenReminderSettings.h"
#include "media/testing/MediaStage.h"
#include "model/service/Account.h"
#include "model/service/SignIn.h"
#include "session/AuthenticateUser.h"
#include "session/state/LevelTestState.h"
#include "session/state/LoginState.h"
#include "session/state/UserInterfaceState.h"
#include "ui/controls/Switch.h"
#include "ui/testing/Flaws.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using Engine::DateTime;
using std::chrono::hours;
using std::chrono::minutes;
using testing::ElementsAre;
using testing::IsEmpty;
using LevelTest = Model::UserFeaturesStartingLevelTest;

// Where the button of day 3 stands, for a tap while it is on its way out.
constexpr Vec2 thursday{0, 57};

TEST(ReminderTimes, AreRoundedToTheNearerStep) {
    struct Case {
        Engine::DateTime time;
        Engine::DateTime rounded;
    };
    // Exactly half a step goes down: 14:02:30 gives 14:00, and the least bit more gives 14:05.
    // Rounding may carry over, here from 23:58 on a year's last day into the next year.
    for (auto& [time, rounded] : {
             Case{{2024, 5, 6, 14, 2, 30}, {2024, 5, 6, 14, 0}},
             Case{{2024, 5, 6, 14, 2, 30, 1}, {2024, 5, 6, 14, 5}},
             Case{{2024, 5, 6, 14, 5}, {2024, 5, 6, 14, 5}},
             Case{{2024, 12, 31, 23, 58}, {2025, 1, 1, 0, 0}},
         })
        EXPECT_EQ(RoundToNearest(time.AsUtc(), minutes(5)), rounded.AsUtc()) << time.minute;
}

// The values fit rounding to five minutes first and then taking the distance to 0:30 without its
// sign. 14:07:20 gives 14:05 and so 13:35, 0:10:20 gives 0:10 and so 0:20, and 23:58:20 gives 0:00
// and so 0:30. Just after midnight the result is thus not carried into the day before.
TEST(ReminderTimes, BeginHalfAnHourAgo) {
    auto at = [](int hour, int minute) {
        return DefaultReminderTime(Engine::DateTime{2024, 5, 6, hour, minute, 20}.AsUtc());
    };
    EXPECT_EQ(at(14, 7), (TimeOfDay{13, 35}));
    EXPECT_EQ(at(0, 10), (TimeOfDay{0, 20}));
    EXPECT_EQ(at(23, 58), (TimeOfDay{0, 30}));
}

TEST(ReminderTimes, AreReadOnlyWhenTheyAreTimes) {
    EXPECT_EQ(ParseTimeOfDay("07:30"), (TimeOfDay{7, 30}));
    EXPECT_EQ(ParseTimeOfDay("0:00"), TimeOfDay());
    // One digit is enough for the hour, as above, but a value that is out of range, signed,
    // incomplete or followed by seconds gives no time at all.
    for (auto text : {"", "7", "07:", ":30", "24:00", "07:60", "-1:30", "07:30:00", "noon"})
        EXPECT_EQ(ParseTimeOfDay(text), std::nullopt) << text;
}

// The cases agree with one rule. Without a test nothing is offered. A test recorded as completed
// has to be on and of version 3, where 2 and x fail. One not yet recorded as completed needs the
// learner to be on the personalized dashboard or to have just finished it, and then even version 1
// will do.
TEST(ReminderTimes, AreOfferedToThoseWhoTookTheTest) {
    struct Case {
        const char* version; // null: no test
        bool on;
        bool completed;
        bool onPersonalizedDashboard;
        bool justCompleted;
        bool offered;
    };
    for (auto& [version, on, completed, onPersonalizedDashboard, justCompleted, offered] : {
             Case{nullptr, false, false, true, true, false},
             Case{"3", false, false, true, false, true},
             Case{"3", false, true, false, true, false},
             Case{"2", true, true, true, false, false},
             Case{"3", true, true, false, false, true},
             Case{"x", true, true, false, true, false},
             Case{"3", true, false, false, false, false},
             Case{"1", true, false, false, true, true},
         }) {
        Model::Ref<LevelTest> test;
        if (version) test = Make(LevelTest{version, on, completed});
        EXPECT_EQ(OffersReminderTimes(test, onPersonalizedDashboard, justCompleted), offered)
            << (version ? version : "none") << on << completed << onPersonalizedDashboard << justCompleted;
    }
}

/// The page on a phone whose system asks once whether it may notify.
struct RemindersTest : testing::Test {
    RemindersTest() {
        auto& container = stage.container;
        container.Bind<TavroAnalytics, HeardAnalytics>().One<HeardAnalytics>();
        container.Bind<OutsideServices, ServiceRecorder>().One<ServiceRecorder>();
        container.Bind<NotificationRegistration>().One<NotificationRegistrationAndroid>();
        // Two hours ahead of universal time, so a record of 07:30 is shown as 09:30.
        stage.device.clock.SetZone("Europe/Madrid", hours(2));
        SignIn("07:30");
    }
    template<class T>
    T& Get() {
        return *stage.container.Get<T>();
    }
    /// Whose name begins with the same letter is the same learner.
    void SignIn(const char* time, const char* name = "Lucía", const LevelTest& test = {"3", true, true}) {
        // Days are numbered from 0 for Monday, and the time is universal time.
        auto reminders = Make(Model::UserReminders{.days = {0, 2, 4}, .time = time});
        auto plan = Make(Model::UserExerciseSchedule{.minutesPerPracticeDay = 15, .practiceDaysPerWeek = 3});
        auto user = Make(Model::User{.uuid = {{std::uint8_t(*name)}},
                                     .firstName = name,
                                     .reminders = reminders,
                                     .exerciseSchedule = plan});
        Get<LoginState>().SetResponse(Make(
            Model::LoginResponse{.token = "t",
                                 .user = user,
                                 .features = Make(Model::UserFeatures{.startingLevelTest = Make(test)})}));
    }
    void Open() {
        Build settings = Build(stage.Root()).Box();
        settings.Target().MoveToBack(); // popups stand above it
        page = settings.Add<ScreenReminderSettings>(settings.Box());
        page->Show();
        stage.Advance(0.5f);
    }
    void TurnOn() {
        // The switch shows as on when the system allows notifications and the learner wants them,
        // so both are set.
        AllowInSystem(true);
        Get<UserPreferences>().pushEnabled.Set(true);
    }
    void Tap(const char* what, float seconds = 0.5f) {
        stage.Tap(what);
        stage.Advance(seconds);
    }
    bool SwitchIsOn() { return page->node.GetInChildren<SwitchBasic>().front()->Toggled(); }
    void AllowInSystem(bool allowed) { Get<ServiceRecorder>().Answer("areNotificationsEnabled", allowed); }
    std::vector<Model::Ref<Model::UpdateRemindersRequest>> Saved() {
        std::vector<Model::Ref<Model::UpdateRemindersRequest>> saved;
        // Counts attempts: a request that fails and is sent again appears twice, in the order
        // sent.
        for (auto& request : stage.device.http.Requests())
            if (request.address.ends_with("/update-reminders"))
                saved.push_back(Model::FromJson<Model::UpdateRemindersRequest>(*request.body));
        return saved;
    }

    ToolkitStage stage;
    Handle<ScreenReminderSettings> page;
};

TEST_F(RemindersTest, AreShownInLocalTimeAndKeptInUniversalTime) {
    stage.device.http.Next("/update-reminders", {.status = 200, .body = "{}"});
    // Kept to show that saving puts a new record in place of this one, which still reads 07:30 at
    // the end.
    auto before = Get<LoginState>().User().Get();
    TurnOn();
    Open();
    EXPECT_TRUE(stage.Sees("09:30")) << stage.Describe();
    Tap("Back");
    EXPECT_FALSE(page);
    ASSERT_EQ(Saved().size(), 1u);
    EXPECT_EQ(Saved()[0]->time.OrEmpty(), "07:30");

    Open();
    EXPECT_TRUE(stage.Sees("Practicas 15 minutos, 3 días por semana. Elige cuándo te avisamos."))
        << stage.Describe();
    Tap("09:30");
    // 0:45 local time is 22:45 universal time on the evening before. The days go out as chosen and
    // are not moved with it.
    stage.device.timeDialog.choose({0, 45});
    stage.Advance();
    Tap("J");
    Tap("Back");

    ASSERT_EQ(Saved().size(), 2u);
    EXPECT_EQ(Saved()[1]->time.OrEmpty(), "22:45");
    EXPECT_THAT(Saved()[1]->days, ElementsAre(0, 2, 3, 4));
    EXPECT_TRUE(Saved()[1]->on);
    EXPECT_EQ(Get<LoginState>().User().Get()->reminders->time.OrEmpty(), "22:45");
    EXPECT_EQ(before->reminders->time.OrEmpty(), "07:30");
}

TEST_F(RemindersTest, StayAtTheirTimeWhenOnlyTheClocksChange) {
    TurnOn();
    Open();
    // The page was opened two hours ahead and shows 09:30. Converting that with the new offset of
    // one hour would give 08:30, so an untouched time must be sent as it came.
    stage.device.clock.SetZone("Europe/Madrid", hours(1));
    Tap("Back");
    ASSERT_EQ(Saved().size(), 1u);
    EXPECT_EQ(Saved()[0]->time.OrEmpty(), "07:30");
}

TEST_F(RemindersTest, WithoutTheirPickersNothingIsOverwritten) {
    TurnOn();
    // Version 2 has the switch but no pickers, and then Back sends nothing. With the time picker
    // alone, further down, the days go out as the record has them.
    SignIn("07:30", "Lucía", {"2", true, true});
    Open();
    EXPECT_TRUE(SwitchIsOn());
    EXPECT_FALSE(stage.Sees("Días") || stage.Sees("Hora"));
    Tap("Back");
    EXPECT_TRUE(Saved().empty());

    SignIn("07:30");
    Open();
    page->SetData({.hasTimePick = true});
    Tap("Back");
    ASSERT_EQ(Saved().size(), 1u);
    EXPECT_THAT(Saved()[0]->days, ElementsAre(0, 2, 4));
}

TEST_F(RemindersTest, LetChooseWhoeverHasJustFinishedTheTest) {
    struct : LevelTestState {
        void Reset() override {}
        void SetResponse(const Model::Ref<Model::SLTDashboardResponse>&) override {}
        bool IsCompleted() const override { return true; }
    } finished;
    auto offersTimes = [this] {
        Open();
        bool offers = stage.Sees("Hora");
        page->node.Destroy();
        return offers;
    };
    TurnOn();
    // On but not recorded as completed, so the offer depends on the scene or on a state that
    // reports the test as finished. The scene is set back in between, so the last check rests on
    // that state alone.
    SignIn("07:30", "Lucía", {"4", true, false});
    EXPECT_FALSE(offersTimes());
    Get<ActiveScene>().scene.Set(Scene::PersonalizedDashboardScene);
    EXPECT_TRUE(offersTimes());
    Get<ActiveScene>().scene.Set(Scene::DashboardScene);
    stage.container.Bind<LevelTestState>("later").To(finished);
    EXPECT_TRUE(offersTimes());
}

TEST_F(RemindersTest, AreSavedAfterThePageHasGoneButNeverForTheNextLearner) {
    stage.device.http.Next("/update-reminders", {.status = 500, .body = "{}"});
    stage.device.http.Next("/update-reminders", {.status = 200, .body = "{}"});
    Open();
    stage.Tap("Back");
    page->node.Destroy();
    // The failed first attempt is repeated although the page has gone, which makes two.
    stage.Advance(10);
    EXPECT_EQ(Saved().size(), 2u);

    stage.device.http.ForgetRequests();
    stage.device.http.Next("/update-reminders", {.status = 500, .body = "{}"});
    Open();
    Tap("Back", 0.1f);
    // One attempt has been sent by now. Repeating it after the change would put Lucía's reminders
    // into Diego's account, so the count must stay at one.
    Get<AuthenticateUser>().ForgetLearner();
    SignIn("10:00", "Diego");
    stage.Advance(10);
    EXPECT_EQ(Saved().size(), 1u);
}

TEST_F(RemindersTest, ARenewedRecordChangesNothingThatWasChosen) {
    TurnOn();
    Open();
    Tap("J");
    // The same first letter makes this the same learner, with a fresh record that lacks day 3.
    // Neither the page nor a repeated attempt may take its days from there.
    SignIn("07:30", "Luz");
    stage.device.http.Next("/update-reminders", {.status = 500, .body = "{}"});
    stage.device.http.Next("/update-reminders", {.status = 200, .body = "{}"});
    Tap("Back", 0.1f);
    SignIn("07:30", "Lucía");
    stage.Advance(10);
    ASSERT_EQ(Saved().size(), 2u);
    EXPECT_THAT(Saved()[1]->days, ElementsAre(0, 2, 3, 4));
}

TEST_F(RemindersTest, WaitForABackendThatIsAwayButNotForOneThatRefusesThem) {
    auto sent = [this](int status) {
        // The status is captured by value because the handler outlives this call and goes on
        // answering later requests.
        stage.device.http.otherwise = [status](auto&) {
            return HttpResponse{.status = status, .body = "{}"};
        };
        stage.device.http.ForgetRequests();
        stage.Advance(60);
        return Saved().size();
    };
    Open();
    stage.device.http.otherwise = [](auto&) { return HttpResponse{.status = 503}; };
    Tap("Back");
    // With three attempts to a request, more than three in a minute show that new requests are
    // begun while the backend is away. One success ends this, and after a 400 no new request
    // follows.
    EXPECT_GT(sent(503), 3u);
    EXPECT_EQ(sent(200), 1u);
    Open();
    stage.device.http.otherwise = [](auto&) { return HttpResponse{.status = 400}; };
    Tap("Back");
    EXPECT_LT(sent(400), 3u); // each request has three attempts
}

TEST_F(RemindersTest, TheSystemsQuestionTurnsTheSwitch) {
    Get<ServiceRecorder>().Answer("RequestPushPermissionPrompt", 1, 2);
    Open();
    EXPECT_FALSE(SwitchIsOn());
    Tap("Switch");
    EXPECT_FALSE(SwitchIsOn() || stage.Sees("Hora"));
    AllowInSystem(true);
    stage.Advance(2);
    EXPECT_TRUE(SwitchIsOn() && stage.Sees("Hora"));
    stage.Tap("Switch");
    stage.Advance(0.1f);
    stage.TapAt(thursday); // on its way out
    stage.Advance(0.5f);
    EXPECT_FALSE(SwitchIsOn() || stage.Sees("Hora"));
    EXPECT_FALSE(Get<UserPreferences>().pushEnabled.Get());
    // One for on and one for off; the tap that had to wait for the system's answer isn't counted
    // twice.
    EXPECT_EQ(Get<HeardAnalytics>().Count("tavro_push_settings_toggle"), 2u);
    Tap("Back");
    EXPECT_THAT(Saved().back()->days, ElementsAre(0, 2, 4));
    EXPECT_FALSE(Saved().back()->on);
}

TEST_F(RemindersTest, ARefusedPermissionIsGivenInTheSystemsSettings) {
    // Says that the system's question was asked before. As it is asked only once, the page offers
    // the way to the system's settings instead.
    Get<UserPreferences>().pushPermissionShown.Set(true);
    Open();
    Tap("Switch");
    EXPECT_FALSE(SwitchIsOn());
    Tap("Ahora no");
    EXPECT_EQ(stage.device.browser.settingsOpened, 0);

    Tap("Switch");
    Tap("Abrir la configuración");
    EXPECT_EQ(stage.device.browser.settingsOpened, 1);
    EXPECT_FALSE(SwitchIsOn());
    AllowInSystem(true);
    // Focus coming back to the app makes the page read the permission again.
    stage.stage.SetFocus(true);
    stage.Advance(0.2f);
    EXPECT_TRUE(SwitchIsOn());
}

TEST_F(RemindersTest, FitEveryPhone) {
    auto shoot = [this](const char* name) {
        stage.Shot(name);
        EXPECT_THAT(Flaws(stage.Root()), IsEmpty()) << name;
        EXPECT_THAT(Overlaps(stage), IsEmpty()) << name;
    };
    SignIn("17:30");
    Open();
    shoot("reminders-off.png");
    page->node.Destroy();
    TurnOn();
    Open();
    shoot("reminders.png");
    stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
    stage.device.timeDialog.uses24Hours = false;
    page->node.Destroy();
    Open();
    shoot("reminders-667.png");
    std::string text = "Con las notificaciones activadas, te recordamos practicar.";
    // Each round doubles the text, so four rounds make 16 sentences.
    for (int i = 0; i < 4; ++i)
        text += " " + text;
    page->SetData(
        {.hasNotificationSwitch = true, .hasDayPick = true, .hasTimePick = true, .descriptionText = text});
    stage.Advance();
    shoot("reminders-long.png");
}

} // namespace
} // namespace Tavro::UI
