/*
 * Feeds deep links to the DeepLinkManager of a simulated device and checks which of them sign the
 * learner in. A test first queues what the backend will answer, then fires a URL at the device's
 * link signal and lets time pass. A link that is accepted trades its token at /refresh for a login
 * and then loads /dashboard, so the requests sent, the active scene and the spinner tell how far
 * it came. The last test instead starts the app with a link already waiting, while the signup
 * scene logs out.
 */
#include "SessionWorld.h"

#include "core/log/LogCapture.h"
#include "session/DeepLinkManager.h"

namespace Tavro {
namespace {

using testing::HasSubstr;
using testing::IsEmpty;

struct LinkTest : testing::Test {
    // The spinner callbacks are set before Start, so that a link handled during the start would
    // already find them.
    LinkTest() {
        manager.showSpinner.Set(screen, [this] { spinner = true; });
        manager.hideSpinner.Set(screen, [this] { spinner = false; });
        manager.Start();
    }
    // Four seconds leave room for the whole sign-in, including the repeated tries after a failure.
    void Open(const std::string& url) {
        world.stage.device.links.opened.Fire(url);
        world.stage.Advance(4);
    }
    // Queues the answers for one successful sign-in. It has to run before the link is opened, once
    // for each sign-in that is to succeed.
    void Accept() {
        world.Answer("/refresh", 200, ToWire(*world.Login(3600)));
        world.Answer("/dashboard", 200);
    }
    // A dashboard is requested only after the token was accepted, so its requests count the
    // sign-ins that went through.
    auto Logins() { return world.Sent("/dashboard"); }
    Scene ActiveScene() { return world.Get<SceneChanger>().activeScene.Get(); }

    LogCapture log;
    SessionWorld world;
    DeepLinkManager& manager = world.Get<DeepLinkManager>();
    struct Screen : Engine::Trackable {
    } screen;
    bool spinner = false;
};

TEST_F(LinkTest, AResetLinkSignsIn) {
    for (const char* link : {"tavro://forgot-password?token=once%2B1",
                             "https://tavro.example/app/forgot-password?x=1&token=once%2B2"}) {
        Accept();
        world.stage.device.links.opened.Fire(link);
        // No time has passed since the link was fired, so the spinner has to come up at once and
        // not with the first answer.
        EXPECT_TRUE(spinner);
        world.stage.Advance(4);
        EXPECT_FALSE(spinner);
        EXPECT_EQ(ActiveScene(), Scene::DashboardScene) << link;
        EXPECT_TRUE(world.Preferences().questionnaireCompleted.Get());
    }
    auto requests = world.stage.device.http.Requests();
    // Each sign-in sends two requests, /refresh and then /dashboard, so the refreshes are at 0 and
    // 2. The %2B of the link has to arrive as a plus sign.
    EXPECT_EQ(*requests[0].body, R"({"refreshToken":"once+1"})");
    EXPECT_EQ(*requests[2].body, R"({"refreshToken":"once+2"})");
}

TEST_F(LinkTest, ALinkThatCameTwiceIsUsedOnceUnlessItFailed) {
    // The first link uses up these three failures. With the one refresh that succeeds later they
    // make the 4 at the end.
    for (int attempt = 0; attempt < 3; attempt++)
        world.Answer("/refresh", 500);
    Open("tavro://forgot-password?token=once");
    EXPECT_FALSE(spinner);
    EXPECT_EQ(Logins(), 0);
    EXPECT_EQ(world.Preferences().jwtToken.Get(), "");

    Accept();
    // This one is still under way when the next arrives with the same token in another URL, and
    // the third comes after the success. What counts is the token, not the address.
    world.stage.device.links.opened.Fire("tavro://forgot-password?token=once");
    Open("https://tavro.example/app/forgot-password?token=once");
    Open("tavro://forgot-password?token=once");
    EXPECT_EQ(world.Sent("/refresh"), 4);
}

TEST_F(LinkTest, TheLastOneCounts) {
    auto first = world.Login(7200);
    first->refreshToken = "first";
    // The answer to the first link takes a second, so the second link is opened before it arrives.
    // Were it still used, "first" would be stored as the refresh token.
    world.Answer("/refresh", 200, ToWire(*first), 1);
    Accept();
    world.stage.device.links.opened.Fire("tavro://forgot-password?token=1");
    Open("tavro://forgot-password?token=2");
    EXPECT_EQ(world.Preferences().refreshToken.Get(), "r");
    EXPECT_EQ(Logins(), 1);
}

TEST_F(LinkTest, OtherLinksAreIgnored) {
    // In turn: no token, an empty one, another target, a web address without /app, no text at all,
    // and a query without an address.
    for (const char* link :
         {"tavro://forgot-password", "tavro://forgot-password?token=", "tavro://pay?token=once",
          "https://tavro.example/forgot-password?token=once", "", "?token=once"})
        Open(link);
    EXPECT_FALSE(spinner);
    EXPECT_THAT(world.Paths(), IsEmpty());
}

TEST_F(LinkTest, TheAttributionServiceDeliversLinksToo) {
    // The service hands over the link as JSON, with path, scheme, host and token as separate
    // fields instead of one URL.
    auto tell = [&](std::string json) {
        world.Get<OutsideServices>().told.Fire({"AppsFlyer", "onAppOpenAttribution", {{"data", json}}});
        world.stage.Advance(4);
    };
    // Text that isn't JSON, a list, an object without a path, a path of the wrong type and a path
    // that leads elsewhere: none of them may cause a request.
    for (const char* json : {"", "[]", "{}", R"({"path":7})", R"({"path":"/app/other","token":"once"})"})
        tell(json);
    EXPECT_THAT(world.Paths(), IsEmpty());
    Accept();
    tell(R"({"path":"/app/forgot-password","scheme":"https","host":"tavro.example","token":"once"})");
    EXPECT_EQ(ActiveScene(), Scene::DashboardScene);
}

TEST_F(LinkTest, NoLogLineHoldsTheToken) {
    // One link that is followed and one that is ignored, since both ways could write the address
    // to the log.
    Open("tavro://forgot-password?token=once");
    Open("tavro://other?token=once");
    for (auto& line : log.Messages())
        EXPECT_THAT(line, testing::Not(HasSubstr("once")));
}

// The signup scene logs out when it starts; the link that opened the app is under way by then.
TEST(LaunchLinkTest, SurvivesTheLogOutOfTheSignupScene) {
    SessionWorld world;
    world.stage.device.links.launch = "tavro://forgot-password?token=once";
    // The half second keeps the refresh unanswered while the scene below starts and logs out.
    world.Answer("/refresh", 200, ToWire(*world.Login(3600)), 0.5);
    world.Answer("/dashboard", 200);
    // Stands in for the real scene and keeps its order: the manager starts and takes up the launch
    // link, and only then comes the log out that must not undo it.
    world.Get<Engine::Scenes>().Register("SignupScene", [&](Engine::Node&) {
        world.Get<DeepLinkManager>().Start();
        world.Get<AuthenticateUser>().LogOut();
    });
    world.Get<SceneChanger>().AuthenticateAndLoad();
    world.stage.Advance(5);
    EXPECT_EQ(world.Get<SceneChanger>().activeScene.Get(), Scene::DashboardScene);
}

} // namespace
} // namespace Tavro
