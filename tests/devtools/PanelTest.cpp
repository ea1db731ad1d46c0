/*
 * Checks the debug panel as a tester meets it: how it is opened, which build and scene offer it,
 * and what its pages show and change. The fixture binds the app's modules into one world, and the
 * tests then act through touches, taps and typing or straight on the controls. Results are read
 * from what the world can see and from shared state such as preferences, the device's store and
 * the login. Most steps need an Advance afterwards, because the screen follows with the next
 * frames.
 */
#include "../lesson/LessonWorld.h"

#include "client/TavroClient.h"
#include "core/log/DebugLogPanelSink.h"
#include "core/preferences/UserPreferences.h"
#include "core/services/TavroEventAnalytics.h"
#include "dashboard/BindDashboard.h"
#include "devtools/BindDevtools.h"
#include "devtools/panel/TavroDebugPanel.h"
#include "model/service/SignIn.h"
#include "model/service/User.h"
#include "onboarding/account/SkipQuestionnaireHook.h"
#include "onboarding/testing/SamplePage.h"
#include "placement/BindPlacement.h"
#include "session/state/LoginState.h"
#include "session/state/UserInterfaceState.h"
#include "ui/controls/InputFieldBase.h"
#include "ui/controls/Switch.h"
#include "ui/screens/SceneContainer.h"
#include "ui/screens/TavroEventSystem.h"
#include "ui/testing/Flaws.h"

namespace Tavro::UI {
namespace {

using testing::Each;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

// The order matters, as Open passes a name's position here to the panel as its tab index. Proxy,
// for instance, is at 6, the number that the store is expected to keep after a tap on that tab.
constexpr auto tabNames = {"Actions", "Autoplay", "Editor",   "ExerciseState", "Log", "PD",
                           "Proxy",   "Requests", "Settings", "Signup",        "SLT", "User"};

struct Panel : testing::Test {
    Panel() {
        world.container.Bind<TavroEventAnalytics>().One();
        BindOnboardingForSamples(world.container);
        BindDashboard(world.container);
        BindPlacement(world.container);
        BindDevtools(world.container);
        world.container.Bind<DebugLogPanelSink>().To(
            std::make_shared<DebugLogPanelSink>(world.device.console, world.device.clock));
        auto& settings = world.Get<BuildSettings>();
        settings.version = "v1.4.2";
        settings.bundleIdentifier = BuildSettings::bundleIdStage;
        settings.testAccountDomain = "test.example";
        // This password and the token in LogIn both contain the word that
        // EveryPageFitsTheSmallestPhone searches for on the pages. Changing either text would
        // weaken that test without failing it.
        settings.testAccountPassword = "quite secret";
    }
    // The flag is set before the panel is fetched, since fetching may build it. Pass false for a
    // stage build, where the panel has to be unlocked by taps first.
    TavroDebugPanel& MakePanel(bool debugMode = true) {
        world.Get<BuildSettings>().isDebugMode = debugMode;
        auto& panel = world.Get<TavroDebugPanel>();
        world.Advance();
        return panel;
    }
    // The name must be one of tabNames. An unknown one would give index 12, one past the last tab.
    void Open(const std::string& tab) {
        auto& panel = MakePanel();
        panel.Expand(true);
        auto name = std::ranges::find(tabNames, tab);
        panel.OnClickTab(int(name - tabNames.begin()));
        world.Advance(0.3f);
    }
    /// The middle of the upper edge.
    void Hold(float seconds, Vec2 slide = {}) {
        // The origin is the centre of the canvas, so on one 1600 high this is y 740, 60 below the
        // top.
        Vec2 place{0, world.stage.CanvasSize().y / 2 - 60};
        world.stage.input.Down(1, place);
        world.Advance(seconds / 2);
        // The slide comes halfway through, so a sliding finger begins as a proper hold and then
        // leaves. Without a slide the finger moves to where it already is.
        world.stage.input.Move(1, place + slide);
        world.Advance(seconds / 2);
        world.stage.input.Up(1, place + slide);
        world.Advance();
    }
    // Looks for a tab's button instead of a page's content, so the answer is the same whichever
    // page is open.
    bool IsOpen() { return world.Sees("Tab-Settings"); }
    void LogIn(const char* name) {
        world.Get<LoginState>().SetResponse(Make(
            Model::LoginResponse{.token = "secret token", .user = Make(Model::User{.firstName = name})}));
        world.Advance();
    }
    UserPreferences& Preferences() { return world.Get<UserPreferences>(); }

    LessonWorld world;
};

// ---- Getting to it

TEST_F(Panel, AHoldOfASecondOpensAndClosesIt) {
    MakePanel();
    EXPECT_FALSE(IsOpen());
    Hold(0.9f);
    EXPECT_FALSE(IsOpen());
    // Long enough to open the panel if the finger had stayed. It moves 80 to the side after 0.6
    // seconds.
    Hold(1.2f, {80, 0});
    EXPECT_FALSE(IsOpen()) << "the finger slid off";
    world.Get<TavroEventSystem>().nativePopupOn = true;
    Hold(1.1f);
    EXPECT_FALSE(IsOpen()) << "a dialog of the phone covers the app";
    world.Get<TavroEventSystem>().nativePopupOn = false;
    // Unlike a dialog of the phone, a short block of the app's own input doesn't spoil the hold
    // that begins during it.
    world.Get<TavroEventSystem>().BlockFor(0.5f); // a page slides
    Hold(1.1f);
    EXPECT_TRUE(IsOpen());
    Hold(1.1f);
    EXPECT_FALSE(IsOpen());
}

TEST_F(Panel, TestersOfAStageBuildTapForIt) {
    // Outside debug mode a hold does nothing at first. Seven taps on ButtonOne bring up the button
    // "Debug panel", and a tap on that hides ButtonOne and makes the hold work, without opening
    // the panel itself.
    world.Get<ActiveScene>().scene.Set(Scene::SceneChanger);
    MakePanel(false);
    Hold(1.1f);
    EXPECT_FALSE(IsOpen());
    for (int i = 0; i < 6; ++i)
        world.Tap("ButtonOne");
    EXPECT_FALSE(world.Sees("Debug panel"));
    world.Tap("ButtonOne");
    world.Tap("Debug panel");
    EXPECT_FALSE(world.Sees("ButtonOne"));
    EXPECT_FALSE(IsOpen());
    Hold(1.1f);
    EXPECT_TRUE(IsOpen());
}

TEST_F(Panel, TheTriggerIsNeverOverALearnersPage) {
    LogIn("Ana");
    MakePanel(false);
    // Sets both conditions and gives the trigger a frame to follow them. The login is left as it
    // is, so the order of the calls below counts.
    auto isThere = [&](Scene scene, bool getStarted) {
        world.Get<ActiveScene>().scene.Set(scene);
        world.Get<SkipQuestionnaireHook>().showsGetStarted.Set(getStarted);
        world.Advance();
        return world.Sees("ButtonOne");
    };
    EXPECT_FALSE(isThere(Scene::SceneChanger, false));
    // The scene is the same before and after, so the session alone decides here whether the
    // trigger shows.
    world.Get<LoginState>().ClearLoginState(); // her session may also end while her page is there
    EXPECT_TRUE(isThere(Scene::SceneChanger, false));
    EXPECT_FALSE(isThere(Scene::SignupScene, false));
    // The signup scene has the trigger just while its first page, with the get started offer, is
    // up. On the dashboard that same flag changes nothing.
    EXPECT_TRUE(isThere(Scene::SignupScene, true));
    EXPECT_FALSE(isThere(Scene::DashboardScene, true));
}

TEST_F(Panel, OverALessonItTakesAllTaps) {
    MakePanel();
    world.items = {world.Item("a"), world.Item("b")};
    world.Start();
    // The answer's place is looked up while the lesson is uncovered, and the same point is then
    // tapped with the panel open and with it closed.
    auto things = world.Things();
    auto right = std::ranges::find(things, "right", &TestStage::Thing::text);
    ASSERT_NE(right, things.end());
    Vec2 place = right->box.Centre();
    Hold(1.1f);
    world.TapAt(place);
    world.Advance(2);
    EXPECT_THAT(world.sent, IsEmpty());
    // Closes the panel again. The tap that was swallowed before now reaches the answer, which
    // shows that the point was right all along.
    Hold(1.1f);
    world.TapAt(place);
    world.Advance(2);
    EXPECT_THAT(world.sent, testing::ElementsAre("a Correct"));
}

// ---- Pages

TEST_F(Panel, OpensTheTabThatWasOpenLast) {
    auto& panel = MakePanel();
    panel.Expand(true);
    world.Advance(0.3f);
    EXPECT_TRUE(world.Sees("v1.4.2-")) << world.Describe();
    world.Tap("Tab-Proxy");
    EXPECT_EQ(world.device.store.Int("KeyDebugActiveTab"), 6);
    // Valid positions run from 0 to 11. A stored 99 must leave every tab's button usable, with no
    // page open. The second panel is built by hand so that it starts from this value.
    world.device.store.Set("KeyDebugActiveTab", 99);
    auto& second = Build(world.Root()).Add<TavroDebugPanel>();
    second.Expand(true);
    for (auto* chip : second.node.GetInChildren<ButtonBase>())
        EXPECT_TRUE(chip->Interactable()) << "no page is open";
}

TEST_F(Panel, EveryPageFitsTheSmallestPhone) {
    LogIn("María Fernanda del Rosario Etxeberria");
    // A long name and a log line with an unclosed bracket are hard cases for the layout and for
    // text that understands tags.
    world.Get<DebugLogPanelSink>().Emit({LogLevel::Debug, "A line <b with a tag that isn't one", "Somebody"});
    for (std::string height : {"812", "667"}) {
        // Half of 1334 pixels gives the 667 in the picture's name. The shape stays changed for all
        // tabs of this second round.
        if (height == "667") world.device.display.screen.Set(ScreenShape::Plain({750, 1334}));
        for (std::string tab : tabNames) {
            Open(tab);
            EXPECT_THAT(Flaws(world.Root()), IsEmpty()) << tab;
            if (tab != "Requests") { // the box of a field's title reaches below the button
                EXPECT_THAT(Overlaps(world), IsEmpty()) << tab;
            }
            // Taken after the page has been laid out, so it holds the texts that a tester would
            // see, including those of the logged-in user.
            std::string told = world.Describe();
            EXPECT_THAT(told, Not(HasSubstr("secret"))) << tab;
            world.Shot("panel-" + tab + "-" + height + ".png");
        }
    }
}

TEST_F(Panel, OnlyWaitsCountAsSeconds) {
    Open("Autoplay");
    // Fields come in the order of the scene's tree, and the wait is the second on this page. A new
    // field above it would shift the index.
    auto* field = world.Root().GetInChildren<InputFieldBase>()[1];
    struct Case {
        const char* typed;
        float kept;
    };
    // The order of the cases matters. The 3 is accepted and must then survive each bad entry after
    // it: words for numbers that aren't finite, a negative wait, a comma and an empty field. Zero
    // is a valid wait.
    for (auto& [typed, kept] : {Case{"2.5", 2.5f}, Case{"0", 0}, Case{"3", 3}, Case{"nan", 3}, Case{"inf", 3},
                                Case{"-1", 3}, Case{"1,5", 3}, Case{"", 3}}) {
        field->SetText("");
        field->Select();
        world.Type(typed);
        world.Press(Key::Enter);
        world.Advance();
        EXPECT_EQ(Preferences().autoPlayExerciseSkipTime.Get(), kept) << typed;
    }
    // After the last bad entry, the empty one, the field shows the kept value again.
    EXPECT_EQ(field->Text(), "3");
}

TEST_F(Panel, TellsThatThePlayerHasStopped) {
    Open("Autoplay");
    // With no mode chosen the button reads None, and tapping it opens the list of choices.
    world.Tap("None");
    world.Advance(0.3f);
    EXPECT_THAT(Flaws(world.Root()), IsEmpty());
    world.Shot("panel-choices.png");
    world.Tap("Easy");
    EXPECT_EQ(Preferences().stopOnExerciseType.Get(), "Easy");
    world.Tap("SwitchBasic");
    EXPECT_TRUE(world.Sees("True"));
    world.items = {world.Item("a")};
    world.Start();
    // The player reaches an item of the chosen mode and stops, so the page has to turn from True
    // to False by itself. Nothing is sent, as the item wasn't answered.
    world.Advance(4);
    EXPECT_TRUE(world.Sees("False"));
    EXPECT_THAT(world.sent, IsEmpty());
    world.Tap("Easy");
    world.Tap("None");
    // None is kept as an empty text, not as the word on the button.
    EXPECT_EQ(Preferences().stopOnExerciseType.Get(), "");
}

TEST_F(Panel, AProxyWithoutAnAddressIsOff) {
    Open("Proxy");
    auto& client = world.Get<TavroClient>();
    auto switches = world.Root().GetInChildren<SwitchBasic>();
    // No address has been entered yet, so the switch has to fall back to off.
    switches[0]->DoSwitchPressed();
    world.Advance(0.3f);
    EXPECT_FALSE(switches[0]->Toggled());

    world.device.platform.proxy = "notebook.local:3128";
    world.Tap("Copy the phone's");
    switches[1]->DoSwitchPressed();
    Preferences().useProxy.Set(true);
    world.Tap("Apply");
    world.Advance(0.3f);
    EXPECT_TRUE(switches[0]->Toggled());
    // The phone's setting has no scheme, and the client's configuration gets it with http in
    // front. The page shows the host.
    EXPECT_EQ(client.ConfigApi().Configuration()->proxy, "http://notebook.local:3128");
    EXPECT_TRUE(world.Sees("notebook.local"));
}

TEST_F(Panel, ParksNoScreensWithoutTheirContainers) {
    auto& container = Build(world.Root()).Add<SceneContainer>();
    Open("Editor");
    EXPECT_TRUE(container.node.ActiveSelf()) << "only a tap changes them";
    auto* shown = world.Root().GetInChildren<SwitchBasic>()[0];
    // The first press leaves the container active, and the second one parks it. Opening the page
    // must do neither.
    shown->DoSwitchPressed();
    EXPECT_TRUE(container.node.ActiveSelf());
    shown->DoSwitchPressed();
    EXPECT_FALSE(container.node.ActiveSelf());
}

// ---- Skipping the questionnaire

TEST_F(Panel, SkipsTheQuestionnaireWhileTheSceneOffersIt) {
    constexpr auto skip = "Skip the questionnaire";
    Open("Signup");
    EXPECT_FALSE(world.Sees(skip));
    int entered = 0;
    {
        // The offer is tied to this lifetime. When the block ends the offer ends too, and the
        // button has to disappear with it.
        Lifetime scene;
        world.Get<SkipQuestionnaireHook>().Offer(scene, [&] { ++entered; });
        world.Advance();
        // The signup fails after half a second. Meanwhile the button is hidden against a second
        // tap, and it returns after the failure without the scene having been entered.
        world.device.http.Next("/signup", {.status = 500}, 0.5);
        world.Tap(skip);
        EXPECT_FALSE(world.Sees(skip)) << "under way";
        EXPECT_TRUE(world.AdvanceUntil([&] { return world.Sees(skip); }, 60));
        EXPECT_EQ(entered, 0);

        LogIn("abc"); // the account was made, but its first page didn't come
        // With an account present a tap goes straight to the callback, with no time needed in
        // between, and it may be repeated if the page still doesn't come.
        for (int attempt = 1; attempt < 3; ++attempt) {
            world.Tap(skip);
            EXPECT_EQ(entered, attempt);
        }
    }
    world.Advance();
    EXPECT_FALSE(world.Sees(skip));
}

} // namespace
} // namespace Tavro::UI
