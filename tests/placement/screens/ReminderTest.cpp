/*
 * Drives the reminder page by its visible labels on a simulated phone. The fixture signs a learner
 * in, Show builds the page from a flow item, and taps then lead to an answer. Two results count:
 * the followUpQuestion numbers gathered in led, and the reminders stored with the user in
 * LoginState. What the system replies is scripted through SystemAnswers before the tap or focus
 * that asks for it, and time has to be advanced before a result can be checked.
 */
#include "core/preferences/UserPreferences.h"
#include "core/services/NotificationRegistration.h"
#include "core/services/ServiceRecorder.h"
#include "media/testing/MediaStage.h"
#include "model/service/SignIn.h"
#include "placement/screens/ScreenStartingLevelReminder.h"
#include "session/state/LoginState.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The marks between # signs call for the pickers. A text with only one of them shows only that
// picker, as ThePickersAreThoseOfTheText checks.
constexpr auto bothPickers =
    "Elige los días y la hora en que quieres practicar.\n\n#PRACTICE_DAYS_WEEKDAY_LIST##SET_REMINDER_TIME#";
// The numbers 31 and 32 differ so that led tells which option was followed.
const FlowItemOption yes{.id = 1, .description = "Activar recordatorios", .followUpQuestion = 31};
const FlowItemOption no{.id = 2, .followUpQuestion = 32};

/// The flow's page on a phone whose system asks once whether it may notify.
struct ReminderTest : testing::Test {
    ReminderTest() {
        auto& container = stage.container;
        // One recorder stands behind both types, so what SystemAnswers scripts is what users of
        // OutsideServices are told.
        container.Bind<OutsideServices, ServiceRecorder>().One<ServiceRecorder>();
        container.Bind<NotificationRegistration>().One<NotificationRegistrationAndroid>();
        stage.Get<LoginState>().SetResponse(
            Make(Model::LoginResponse{.token = "t", .user = Make(Model::User{.firstName = "Lucía"})}));
    }
    // May be called again within a test. The page is replaced, but led goes on growing.
    void Show(std::vector<FlowItemOption> options, const std::string& description = bothPickers) {
        FlowItem item;
        item.title = "¿Te recordamos practicar?";
        item.description = description;
        item.image = Make(Model::Image{.url = "https://content/start-here.png"});
        stage.Serve("https://content/start-here.png", PictureFile(stage.device.assets, "start-here"));
        item.options = std::move(options);
        // Two pages with the same labels would make a tap by label ambiguous.
        if (page) page->node.Destroy();
        page = Build(stage.Root()).Add<ScreenStartingLevelReminder>();
        page->node.MoveToBack(); // popups stand above it
        page->SetDataSLT({.question = item, .nextQuestion = [this](int next, int) { led.push_back(next); }});
        stage.Advance(0.2f);
    }
    // The half second lets the effects of a tap arrive. Tests call stage.Tap directly when the
    // next tap must follow at once.
    void Tap(const char* what) {
        stage.Tap(what);
        stage.Advance(0.5f);
    }
    // The prompt and the later query are separate calls, so both get the same answer. Tests that
    // skip this get a no.
    void SystemAnswers(bool allowed) {
        stage.Get<ServiceRecorder>().Answer("RequestPushPermissionPrompt", allowed);
        stage.Get<ServiceRecorder>().Answer("areNotificationsEnabled", allowed);
    }
    // Null until the page has saved something, since the user is signed in without reminders.
    Model::Ref<Model::UserReminders> Saved() { return stage.Get<LoginState>().User().Get()->reminders; }

    MediaStage stage;
    // Turns false once the page's node is destroyed, which AnAnswerMayCloseThePage relies on.
    Handle<ScreenStartingLevelReminder> page;
    std::vector<int> led;
};

TEST_F(ReminderTest, WhoeverAgreesIsRemindedAndGoesOn) {
    SystemAnswers(true);
    Show({yes, no});
    EXPECT_TRUE(stage.Sees("Elige los días y la hora en que quieres practicar.")) << stage.Describe();
    EXPECT_FALSE(stage.Sees("Notificaciones"));
    // After this tap, 5 is the only day that is saved.
    Tap("S");
    // Two taps with no time between them must count as one answer, so led holds a single 31.
    stage.Tap("Activar recordatorios");
    Tap("Activar recordatorios");
    EXPECT_THAT(led, ElementsAre(31));
    ASSERT_TRUE(Saved());
    EXPECT_THAT(std::vector(Saved()->days.begin(), Saved()->days.end()), ElementsAre(5));
    // The time picker was not touched, so this is the value it starts with.
    EXPECT_EQ(Saved()->time.OrEmpty(), "14:30"); // it is 15:00
    EXPECT_TRUE(Saved()->on);
}

TEST_F(ReminderTest, ThePickersAreThoseOfTheText) {
    Show({yes, no}, "Cada día.#SET_REMINDER_TIME#");
    EXPECT_TRUE(stage.Sees("Hora") && !stage.Sees("Días"));
    Show({yes, no}, "Cuando quieras.#PRACTICE_DAYS_WEEKDAY_LIST#");
    EXPECT_TRUE(!stage.Sees("Hora") && stage.Sees("Días"));
    Show({});
    EXPECT_FALSE(stage.Sees("Continuar") || stage.Sees("Ahora no"));
}

TEST_F(ReminderTest, ATimeAloneCanBeChosen) {
    SystemAnswers(true);
    Show({yes, no}, "Cada día.#SET_REMINDER_TIME#");
    Tap("Activar recordatorios");
    EXPECT_THAT(led, ElementsAre(31));
    // No day was picked and the text offers none, yet the time is sent, and just once.
    EXPECT_EQ(stage.RequestsFor("/update-reminders"), 1u);
}

TEST_F(ReminderTest, WhoeverRefusesGoesOnAllTheSame) {
    Show({yes, no});
    Tap("Ahora no");
    Show({yes, no});
    Tap("Activar recordatorios"); // the system's question is answered with a no
    Show({yes, no});
    Tap("Activar recordatorios"); // the app's popup, for the system doesn't ask twice
    Tap("Ahora no");
    // Without a second option a refusal has only 31 to follow. It goes there, still without saving
    // reminders.
    Show({yes});
    Tap("Activar recordatorios");
    Tap("Ahora no");
    EXPECT_THAT(led, ElementsAre(32, 32, 32, 31));
    EXPECT_FALSE(Saved());
}

TEST_F(ReminderTest, ThePageWaitsForWhoeverIsInTheSystemsSettings) {
    // Puts the learner past the system's single question, so the tap opens the app's popup
    // instead.
    stage.Get<UserPreferences>().pushPermissionShown.Set(true);
    Show({yes, no});
    auto visitSettings = [this] {
        Tap("Activar recordatorios");
        Tap("Abrir la configuración");
        // Losing and regaining focus stands for the trip to the settings and back.
        stage.stage.SetFocus(false);
        stage.stage.SetFocus(true);
        stage.Advance(0.5f);
    };
    visitSettings();
    EXPECT_THAT(led, IsEmpty());
    visitSettings();
    EXPECT_THAT(led, IsEmpty());
    // Only the system's answer changes now. Regaining focus is enough to go on, with no further
    // tap.
    SystemAnswers(true);
    stage.stage.SetFocus(true);
    stage.Advance();
    EXPECT_THAT(led, ElementsAre(31));
    EXPECT_TRUE(Saved() && Saved()->on);
}

TEST_F(ReminderTest, AnAnswerMayCloseThePage) {
    SystemAnswers(true);
    Show({yes, no});
    auto data = page->GetData();
    // Destroys the page from within its own callback, so the page must not need itself afterwards.
    // The reminders are saved all the same.
    data.nextQuestion = [this](int, int) { page->node.Destroy(); };
    page->SetDataSLT(data);
    Tap("Activar recordatorios");
    EXPECT_FALSE(page);
    EXPECT_TRUE(Saved());
}

TEST_F(ReminderTest, FitsEveryPhone) {
    // The height 812 runs on the screen the stage starts with, so it has to come before 667, which
    // replaces that screen for the rest of the test.
    for (int height : {812, 667}) {
        if (height == 667) stage.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
        std::string name = "reminder-" + std::to_string(height);
        Show({yes, no});
        EXPECT_TRUE(stage.Sees("Hora")) << stage.Describe();
        stage.Shot(name + ".png");
        std::string text;
        for (int i = 0; i < 4; ++i)
            text += "Quienes practican siempre a la misma hora llegan más lejos y se cansan menos. ";
        Show({yes, no}, text + bothPickers);
        stage.Shot(name + "-long.png");
    }
}

} // namespace
} // namespace Tavro::UI
