/*
 * Opens the dashboard's menu on a simulated stage and follows it into settings, languages,
 * reminders, help and the deletion of an account. The fixture tells the state by the dashboard's
 * x: 0 with the menu closed, 136 with it open and 511 with settings shown. Its own Tap lets the
 * motion end, while stage.Tap and TapAt let the next tap fall into the motion. DeletionTest adds a
 * sandbox backend that is reached through a network client.
 */
#include "client/HostResolver.h"
#include "core/device/ExternalUrls.h"
#include "core/preferences/UserPreferences.h"
#include "core/settings/BuildSettings.h"
#include "dashboard/settings/ScreenDashboardMenu.h"
#include "engine/device/DesktopDevice.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Label.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "sandbox/Sandbox.h"
#include "session/AuthenticateUser.h"
#include "session/SceneChanger.h"
#include "session/help/HelpDesk.h"
#include "session/state/LoginState.h"
#include "ui/testing/ToolkitStage.h"

#include <gmock/gmock.h>

namespace Tavro::UI {
namespace {

using testing::ElementsAre;

constexpr Vec2 besideMenu{170, 0};
constexpr Vec2 back{-153, 334};

// The fixture is itself the help desk that the container hands out: ready decides whether help can
// open yet, and helped counts the openings.
struct MenuTest : testing::Test, HelpDesk {
    MenuTest() {
        auto& settings = *stage.container.Get<BuildSettings>();
        settings.version = "v1.0.0";
        settings.versionLabel = "24";
        settings.bundleIdentifier = BuildSettings::bundleIdProd;
        stage.container.Bind<ExternalUrls>().One();
        stage.container.Bind<HelpDesk>().To<HelpDesk>(*this);
        auto& scenes = *stage.container.Get<Scenes>();
        // Empty builders are enough, as the tests only need these scenes to be switched to.
        for (auto name : {"SignupScene", "DashboardScene"})
            scenes.Register(name, [](Node&) {});
    }

    void SignIn(const char* dashboardVersion = "1") {
        auto feature = Make(Model::UserFeaturesPersonalizedDashboard{.version = dashboardVersion});
        stage.container.Get<LoginState>()->SetResponse(Make(Model::LoginResponse{
            .token = "t",
            .user = Make(Model::User{.email = "lucia.ramos@correo.com"}),
            .features = Make(Model::UserFeatures{.personalizedDashboard = feature}),
        }));
    }
    /// A dashboard with its menu open.
    void Open() {
        Build scene = Build(stage.Root()).Named("Scene").Box();
        scene.Target().MoveToBack(); // popups stand above it
        Node& page = scene.Named("Dashboard").Box();
        Build(page).Fill(Plate::airPage);
        // A text of the dashboard itself, by which the language test sees that the page behind the
        // menu is translated too.
        Build(page).At(24, 136, 327, 35).Translated(Type::title, Tr("Password"));
        dashboard = page;
        menu = scene.Add<ScreenDashboardMenu>(page);
        // Records where the dashboard stood at the moment of the call, so a single entry of 0
        // means one call, made after the menu had closed.
        menu->SetData({.scrollToBottom = [this] { scrolledAt.push_back(DashboardX()); }});
        menu->Show();
        stage.Advance(0.3f);
    }
    void Tap(const char* what, float seconds = 0.3f) {
        stage.Tap(what);
        stage.Advance(seconds);
    }
    /// The language with a tick.
    std::string Ticked() {
        // Joins the first label beside each tick, so two ticks would give two names in a row and
        // none an empty text.
        std::string ticked;
        for (auto* icon : stage.Root().GetInChildren<Icon>())
            if (icon->Name() == Icons::right)
                ticked += icon->node.Parent()->GetInChildren<Label>()[0]->Text();
        return ticked;
    }
    float DashboardX() const { return dashboard->rect.Position().x; }

    const Property<bool>& Initialized() const override { return ready; }
    void SetAnonymousIdentity(const std::string&, const std::string&) override {}
    void SetTokenIdentity(const Model::Secret&) override {}
    void Open(View) override { ++helped; }

    ToolkitStage stage;
    Handle<Node> dashboard;
    Handle<ScreenDashboardMenu> menu;
    std::vector<float> scrolledAt;
    Property<bool> ready{true};
    int helped = 0;
};

TEST_F(MenuTest, MovesOnceWhateverIsTapped) {
    SignIn();
    Open();
    EXPECT_EQ(DashboardX(), 136);
    EXPECT_TRUE(stage.Sees("lucia.ramos@correo.com"));

    Tap("Exit");
    EXPECT_EQ(DashboardX(), 0);
    EXPECT_FALSE(stage.Sees("Ajustes"));

    // On its way in it can't be closed, nor can settings open.
    menu->Show();
    stage.Advance(0.1f);
    stage.TapAt(besideMenu);
    stage.Tap("Cambiar de objetivo");
    stage.Advance(1);
    EXPECT_EQ(DashboardX(), 136);
    EXPECT_TRUE(scrolledAt.empty());

    stage.TapAt(besideMenu);
    stage.Advance(0.05f);
    // Asked for while the menu is still closing, Show is ignored and the dashboard ends at 0.
    menu->Show();
    stage.Advance(1);
    EXPECT_EQ(DashboardX(), 0);
}

TEST_F(MenuTest, SetsAHaltedClockGoing) {
    SignIn();
    Open();
    // The version loses its v and gains the label: v1.0.0 and 24 give 1.0.0-24.
    EXPECT_TRUE(stage.Sees("Versión 1.0.0-24"));
    // At a scale of 0 no motion would go on, so the tap itself has to set the clock going. It is
    // halted again below, so that Exit is tried by itself.
    stage.device.clock.SetScale(0);
    Tap("Ajustes");
    EXPECT_TRUE(stage.Sees("Idioma de la app")) << stage.Describe();
    Tap("Back");
    stage.device.clock.SetScale(0);
    Tap("Exit");
    EXPECT_EQ(DashboardX(), 0);
}

TEST_F(MenuTest, TheWayToTheGoalsBeginsWhenTheMenuHasClosed) {
    SignIn();
    Open();
    stage.Tap("Cambiar de objetivo");
    stage.Tap("Cambiar de objetivo");
    stage.Advance(1);
    EXPECT_THAT(scrolledAt, ElementsAre(0));
    // Opening and closing the menu once more must not repeat the earlier request.
    menu->Show();
    stage.Advance(1);
    Tap("Exit");
    EXPECT_EQ(scrolledAt.size(), 1u);
}

TEST_F(MenuTest, SettingsComeAndGoOverTheMenu) {
    SignIn();
    Open();
    stage.Tap("Ajustes");
    stage.TapAt(besideMenu); // beside the menu, which would close it
    stage.Advance(1);
    EXPECT_EQ(DashboardX(), 136 + 375);

    // Two taps on back leave one page only: the dashboard ends at 136 with the menu open, not at
    // 0.
    stage.TapAt(back);
    stage.TapAt(back);
    stage.Advance(1);
    EXPECT_EQ(DashboardX(), 136);
    Tap("Ayuda y comentarios");
    EXPECT_EQ(helped, 1);
    Tap("Exit");
    EXPECT_EQ(DashboardX(), 0);
}

// A request for help waits while the desk isn't ready. It is kept when the menu stays open and
// dropped when the learner leaves by Exit or goes on to Ajustes; two taps still make one opening.
TEST_F(MenuTest, HelpThatIsLateOpensOnceAndOverNothingElse) {
    SignIn();
    Open();
    for (const char* next : {"", "Exit", "Ajustes"}) {
        ready.Set(false);
        menu->Show();
        stage.Advance(0.3f);
        Tap("Ayuda y comentarios");
        Tap("Ayuda y comentarios");
        if (*next) Tap(next);
        helped = 0;
        ready.Set(true);
        stage.Advance(1);
        EXPECT_EQ(helped, *next ? 0 : 1) << next;
    }
}

TEST_F(MenuTest, TwoTapsLogOutOnce) {
    SignIn();
    Open();
    Tap("Ajustes");
    stage.Tap("Cerrar sesión");
    stage.TapAt({0, 195}); // the same row
    EXPECT_TRUE(stage.Sees("lucia.ramos@correo.com")) << "the page leaves as it is";
    stage.Advance(1);
    EXPECT_EQ(stage.container.Get<Scenes>()->Loaded().size(), 1u);
}

TEST_F(MenuTest, AnotherLanguageChangesEveryTextAtOnce) {
    SignIn();
    Open();
    Tap("Ajustes");
    EXPECT_TRUE(stage.Sees("Español"));
    Tap("Idioma de la app");
    EXPECT_EQ(Ticked(), "Español");
    // Languages are named in the language of the app, so English is Inglés here and Español
    // becomes Spanish further down.
    Tap("Inglés", 1);
    for (auto text : {"Settings", "Log out", "English", "Delete my account"})
        EXPECT_TRUE(stage.Sees(text)) << text << "\n" << stage.Describe();
    Tap("Back");
    EXPECT_TRUE(stage.Sees("Help and feedback"));
    Tap("Exit");
    EXPECT_TRUE(stage.Sees("Password"));

    // The sheet can be opened again, and choosing the same language closes it.
    menu->Show();
    stage.Advance(1);
    Tap("Settings");
    Tap("App language");
    EXPECT_EQ(Ticked(), "English");
    stage.Tap("Spanish");
    stage.Advance(1);
    EXPECT_TRUE(stage.Sees("Idioma de la app"));
}

TEST_F(MenuTest, RemindersNeedADashboardThatHasThem) {
    for (auto [version, shown] : {std::pair{"1", false}, {"x", false}, {"2", true}}) {
        SignIn(version);
        Open();
        Tap("Ajustes");
        EXPECT_EQ(stage.Sees("Recordatorios de práctica"), shown) << version;
        // Compared as std::string, since version is a const char* and == would compare pointers.
        // The last round keeps its menu for the taps below.
        if (version != std::string("2")) menu->node.Destroy();
    }
    stage.Tap("Recordatorios de práctica");
    // Falls while the reminders page is coming in and must not reach the row beneath it.
    stage.TapAt({0, 195}); // the row to log out

    stage.Advance(0.3f);
    EXPECT_TRUE(stage.Sees("Notificaciones")) << stage.Describe();
    EXPECT_FALSE(stage.Sees("Cerrar sesión"));

    stage.TapAt(back);
    stage.TapAt(back);
    stage.Advance(0.3f);
    EXPECT_FALSE(stage.Sees("Notificaciones"));
    EXPECT_TRUE(stage.Sees("Cerrar sesión"));
    Tap("Back");
    Tap("Exit");
    EXPECT_EQ(DashboardX(), 0);
}

TEST_F(MenuTest, WithoutGoalsThereIsNoWayToThem) {
    SignIn();
    Open();
    menu->SetData({});
    stage.Advance();
    EXPECT_FALSE(stage.Sees("Cambiar de objetivo"));
    // Without scrollToBottom the row is gone and the others have moved up, so this point now opens
    // settings.
    stage.TapAt({-100, 214}); // where it stood
    stage.Advance(0.3f);
    EXPECT_TRUE(stage.Sees("Idioma de la app"));
}

TEST_F(MenuTest, SoundsAreSwitchedOffAndStayOff) {
    SignIn();
    Open();
    Tap("Ajustes");
    Tap("Sound");
    EXPECT_FALSE(stage.Sounds().AudioEffects());
    // The next Open builds a new menu, so the choice has to be kept outside the old one.
    menu->node.Destroy();
    Open();
    Tap("Ajustes");
    EXPECT_FALSE(stage.Sounds().AudioEffects());
}

struct DeletionTest : MenuTest {
    DeletionTest() {
        stage.device.http.network = &network;
        stage.container.Get<HostResolver>()->SetRestBaseUrl(sandbox.Address());
    }
    std::string LogIn() {
        std::string end;
        auto request = Model::Make(Model::LoginRequest{.email = learner.email, .password = learner.password});
        stage.container.Get<AuthenticateUser>()->TryToLogin("login", request, {screen, [&] { end = "in"; }},
                                                            {screen, [&](auto) { end = "refused"; }});
        // Both callbacks write into a local, so the method must not return before one of them has
        // run.
        stage.AdvanceUntil([&] { return !end.empty(); });
        return end;
    }

    // The order of the fields matters: learner is read from sandbox, and network is given clock.
    Sandbox sandbox;
    Sandbox::Learner learner = sandbox.LearnerNamed("lucia");
    SystemClock clock;
    CurlClient network{stage.scheduler, clock};
    struct : Trackable {
    } screen;
};

TEST_F(DeletionTest, AnAccountIsDeletedOnceAndForGood) {
    ASSERT_EQ(LogIn(), "in");
    auto& changer = *stage.container.Get<SceneChanger>();
    changer.SwitchScene(Scene::DashboardScene);
    stage.Advance(1);
    auto& reminders = stage.container.Get<UserPreferences>()->pushEnabled;
    reminders.Set(true);
    Open();
    Tap("Ajustes");

    Tap("Eliminar mi cuenta", 1);
    Tap("Cancelar", 1);
    // The button that confirms has the same text as the row but counts down first: after 14
    // seconds it still reads (1), and a tap then sends nothing.
    Tap("Eliminar mi cuenta", 14);
    Tap("Eliminar mi cuenta (1)", 0);
    EXPECT_TRUE(sandbox.Requests("/delete-user").empty());
    stage.Advance(2);

    // Three failures use up the attempts of one request. The learner then stays logged in and gets
    // a message to close.
    sandbox.Next("/delete-user", {.status = 500, .body = "{}", .times = 3});
    Tap("Eliminar mi cuenta", 5);
    EXPECT_TRUE(stage.container.Get<LoginState>()->IsLoggedIn());
    Tap("Aceptar", 1);

    // The countdown starts anew with each opening, and 17 seconds are past it. Forgetting the
    // failed requests leaves the count below to the last tap alone.
    Tap("Eliminar mi cuenta", 17);
    sandbox.ForgetRequests();
    Tap("Eliminar mi cuenta", 3);
    EXPECT_EQ(sandbox.Requests("/delete-user").size(), 1u);
    EXPECT_FALSE(stage.container.Get<LoginState>()->IsLoggedIn());
    EXPECT_EQ(changer.activeScene.Get(), Scene::SignupScene);
    EXPECT_FALSE(reminders.Get()); // the next learner hasn't asked for any
    EXPECT_EQ(LogIn(), "refused");
}

} // namespace
} // namespace Tavro::UI
