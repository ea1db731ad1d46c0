/*
 * Follows a pair of tokens through its life against a scripted backend: sign-in, exchange by the
 * daemon, on demand or after a refused request, and the end by refusals or log-out. SignIn hands a
 * pair to the refresher, which sends "/refresh" as simulated time passes; refused requests wait
 * for the new pair and are then repeated. Replies queued with Answer are used first, and the
 * device's otherwise handler serves the rest. The tests judge by the number of requests, the
 * stored pair and the login state.
 */
#include "SessionWorld.h"

#include "core/log/LogCapture.h"
#include "model/service/Dashboard.h"
#include "session/TokenExpiry.h"

namespace Tavro {
namespace {

using testing::Contains;
using testing::HasSubstr;

struct TokenTest : testing::Test {
    // The expiry counts from the moment of the call. A queued reply is therefore fixed when it is
    // queued, while a handler that calls this makes a fresh token for each request.
    std::string Pair(double seconds, const std::string& refresh = "r2") {
        return R"({"token":")" + world.Token(seconds) + R"(","refreshToken":")" + refresh + "\"}";
    }
    void Advance(double seconds) { world.stage.Advance(float(seconds)); }
    bool SignedIn() { return world.Get<LoginState>().IsLoggedIn(); }
    void AskForDashboard() {
        auto call = world.Get<TavroClient>().Create().DashboardApi().GetDashboardWithHttpInfoAsync();
        world.Get<ObservableRequestFactory>()
            .Create("dashboard", call)
            .Subscribe(
                world.life, [&](auto&) { answered++; }, nullptr);
    }
    /// A refused request waits for new tokens, which take so many seconds.
    void WaitForTokens(double seconds) {
        world.SignIn();
        world.Answer("/dashboard", 401);
        // Lasts 100 s longer than the pair from SignIn.
        world.Answer("/refresh", 200, Pair(3700), seconds);
        AskForDashboard();
        // Leaves time for the refusal to arrive and the exchange to start. If that takes longer
        // than half a second, it is still under way on return.
        Advance(0.5);
    }
    /// From here on a token lives ten minutes, and is exchanged once.
    void BeStrict() {
        world.SignIn({}, 600);
        // Shared because both lambdas capture by value: what renew writes must be seen by the
        // handler.
        auto expiry = std::make_shared<Engine::WallTime>();
        auto renew = [=, this] { *expiry = world.stage.device.clock.Utc() + std::chrono::minutes(10); };
        renew();
        // The partner is the one refresh token that the backend will take next. It starts as the
        // "r" of Login and grows by a letter with each exchange: "r", "rr", "rrr".
        world.stage.device.http.otherwise = [=, this, partner = std::string("r")](auto& request) mutable {
            auto status = [](int status) { return Engine::HttpResponse{.status = status, .body = "{}"}; };
            if (!request.address.ends_with("/refresh"))
                return status(world.stage.device.clock.Utc() < *expiry ? 200 : 401);
            // The quotes make it match the whole value; without them "r" would also be found in
            // "rr", and a token that is used up would pass.
            if (request.body->find('"' + partner + '"') == std::string::npos) return status(401);
            renew();
            return Engine::HttpResponse{.status = 200, .body = Pair(600, partner += "r")};
        };
    }

    SessionWorld world;
    TokenRefresher& tokens = world.Get<TokenRefresher>();
    int answered = 0;
};

TEST_F(TokenTest, ReadsWhenATokenExpires) {
    using std::chrono::seconds;
    auto at = [](int64_t time) { return Engine::WallTime(seconds(time)); };
    std::vector<std::pair<std::string, std::optional<Engine::WallTime>>> cases{
        {"x.eyJleHAiOjE3MDAwMDAwMDB9.x", at(1700000000)},
        {"x.eyJleHAiOjQxMDI0NDQ4MDB9.x", at(4102444800)}, // beyond 2038
        {"x.eyJuIjoiPz8_Pz4-IiwiZXhwIjo1fQ.x", at(5)},    // "_" and "-" of the alphabet for addresses
        {"x.eyJleHAiOjE3MDAwMDAwMDB9", std::nullopt},     // two parts
        {"x.eyJleHAiOiJzb29uIn0.x", std::nullopt},        // not a number
        {"x.eyJleHAiOjkyMjMzNzIwMzY4NTQ3NzU4MDd9.x", std::nullopt}, // no date at all
        {"x.WzFd.x", std::nullopt},                                 // no object
        {"x.%%%%.x", std::nullopt},
        {"..", std::nullopt},
        {"", std::nullopt},
    };
    // What can't be read yields no expiry rather than an exception, so one odd token must not stop
    // the loop.
    for (auto& [token, expiry] : cases)
        EXPECT_EQ(ExpiryOf(token), expiry) << token;
}

TEST_F(TokenTest, ADaemonExchangesThemHalfAMinuteBeforeTheyExpire) {
    world.SignIn({}, 600);
    world.Answer("/refresh", 200, Pair(3600));
    // 600 s less the half minute is 570 s: nothing is sent by 569 s, and one request by 571 s.
    Advance(9.5 * 60 - 1);
    EXPECT_EQ(world.Sent("/refresh"), 0);
    Advance(2);
    EXPECT_EQ(world.Sent("/refresh"), 1);
    EXPECT_EQ(world.Preferences().refreshToken.Get(), "r2");
    Advance(600);
    EXPECT_EQ(world.Sent("/refresh"), 1); // timed by the new token
}

TEST_F(TokenTest, ShortLivedOnesAreExchangedEveryTenSeconds) {
    world.SignIn({}, 20);
    world.stage.device.http.otherwise = [&](auto&) {
        return Engine::HttpResponse{.status = 200, .body = Pair(20)};
    };
    Advance(35);
    // Half a minute before the expiry is already past, so the first exchange comes at once and the
    // others ten seconds apart: at about 0, 10, 20 and 30 s.
    EXPECT_EQ(world.Sent("/refresh"), 4);
}

// On a phone whose clock is ahead of the backend's, a new token looks as if it had expired.
TEST_F(TokenTest, AWrongClockDoesntHurryThem) {
    auto login = world.Login(-24 * 3600);
    tokens.OnNextSkipCheck(login);
    Advance(8.9 * 60);
    EXPECT_EQ(world.Sent("/refresh"), 0);
    // The stage may sleep for more than a second, so the daemon isn't kept busy by a token that
    // looks expired.
    EXPECT_GT(world.stage.stage.SecondsToSleep(), 1);

    login->token = "e30.eyJpYXQiOjE3MDAwMDAwMDAsImV4cCI6MTcwMDAwMDMwMH0.x"; // valid for five minutes
    tokens.OnNextSkipCheck(login);
    world.Answer("/refresh", 200, Pair(3600));
    // The lifetime counts from the token's arrival: 300 s less 30 s is 270 s, so there is no
    // request by 264 s and one by 274 s.
    Advance(4.4 * 60);
    EXPECT_EQ(world.Sent("/refresh"), 0);
    Advance(10);
    EXPECT_EQ(world.Sent("/refresh"), 1);
}

TEST_F(TokenTest, OnlyAPairThatExpiresLaterIsTaken) {
    auto first = world.Login(100);
    tokens.OnNext(first);
    EXPECT_EQ(world.Preferences().jwtToken.Get(), *first->token);
    // Expires in the same second as the stored pair, and a tie isn't enough: the refresh token "r"
    // stays. One second more, as below, suffices.
    auto same = world.Login(100);
    same->refreshToken = "other";
    tokens.OnNext(same);
    EXPECT_EQ(world.Preferences().refreshToken.Get(), "r");
    tokens.OnNext(world.Login(101));
    // No time has passed, so Token gives the same text as it did inside Login.
    EXPECT_EQ(world.Preferences().jwtToken.Get(), world.Token(101));
}

TEST_F(TokenTest, OnDemandTheyAreExchangedAtOnce) {
    world.SignIn();
    int heard = 0;
    auto force = [&] {
        tokens.ForceRefresh().Subscribe(
            world.life, [&](auto&) { heard++; }, nullptr);
    };
    world.Answer("/refresh", 200, Pair(3700), 1);
    world.Answer("/refresh", 200, Pair(3700, "r3")); // expires in the same second
    force();
    force(); // waits for the first
    Advance(0.5);
    EXPECT_EQ(world.Sent("/refresh"), 1);
    Advance(1.5);
    // The second call doesn't share the first one's result but makes its own exchange afterwards,
    // and each caller is answered once.
    EXPECT_EQ(world.Sent("/refresh"), 2);
    EXPECT_EQ(heard, 2);
    // The rule that a pair must expire later doesn't hold for an exchange: "r3" is stored although
    // it ties with "r2".
    EXPECT_EQ(world.Preferences().refreshToken.Get(), "r3");
}

TEST_F(TokenTest, AfterThreeRefusalsTheLearnerIsSignedOutUntilTheNextPair) {
    world.SignIn({}, 40);
    world.stage.device.http.otherwise = [](auto&) { return Engine::HttpResponse{.status = 401}; };
    // A token of 40 s is due after 10 s, and the three attempts follow within the next second.
    Advance(11);
    EXPECT_EQ(world.Sent("/refresh"), 3);
    EXPECT_FALSE(SignedIn());
    EXPECT_NE(world.Preferences().jwtToken.Get(), ""); // the next start tries them again
    // Starting the daemon by hand changes nothing while nobody is signed in; only a new pair sets
    // it going, which brings the count from three to six.
    tokens.StartDaemon(0.2);
    Advance(60);
    EXPECT_EQ(world.Sent("/refresh"), 3);

    world.SignIn({}, 40);
    Advance(11);
    EXPECT_EQ(world.Sent("/refresh"), 6);
}

TEST_F(TokenTest, ASilentBackendSignsNobodyOut) {
    // Longer than the test runs, so these replies never arrive.
    constexpr double never = 1000;
    world.SignIn({}, 40);
    for (int i = 0; i < 3; i++)
        world.Answer("/refresh", 200, Pair(3600), never);
    Advance(30);
    // An attempt without an answer is given up after a while and another is made; silence doesn't
    // count as a refusal.
    EXPECT_EQ(world.Sent("/refresh"), 3);
    EXPECT_TRUE(SignedIn());

    // Nor does it hold up who needs new tokens.
    world.Answer("/dashboard", 401);
    world.Answer("/refresh", 200, Pair(3600), never);
    world.Answer("/dashboard", 401);
    world.Answer("/refresh", 200, Pair(3600));
    world.Answer("/dashboard", 200, "{}");
    AskForDashboard();
    Advance(9);
    EXPECT_EQ(answered, 1);
    EXPECT_EQ(world.Preferences().refreshToken.Get(), "r2");
}

TEST_F(TokenTest, NorDoesTroubleThatPasses) {
    // In contrast to a 401, none of these says that the tokens are bad. A page of a hotel's
    // network even comes with status 200, so the body has to be looked at as well.
    for (auto& trouble :
         std::vector<Engine::HttpResponse>{{.error = "no network"},
                                           {.status = 200, .body = "<html>Log in to the hotel"},
                                           {.status = 408},
                                           {.status = 429},
                                           {.status = 500},
                                           {.status = 503},
                                           {.status = 511}}) {
        SCOPED_TRACE(trouble.status);
        // The count starts anew for each kind of trouble, or the three attempts would add up.
        world.stage.device.http.ForgetRequests();
        world.stage.device.http.otherwise = [&](auto&) { return trouble; };
        world.SignIn({}, 40);
        Advance(11);
        EXPECT_EQ(world.Sent("/refresh"), 3);
        EXPECT_TRUE(SignedIn());
    }
}

TEST_F(TokenTest, AnAnswerThatGotLostIsSoonAskedForAgainButNotForEver) {
    constexpr double never = 1000;
    world.SignIn({}, 40);
    for (int i = 0; i < 3; i++)
        world.Answer("/refresh", 200, Pair(3600), never);
    Advance(34);
    EXPECT_EQ(world.Sent("/refresh"), 3);
    world.Answer("/refresh", 200, Pair(40));
    // Coming back to the front prompts a new attempt within two seconds after the three that got
    // no answer.
    world.stage.stage.SetFocus(false);
    world.stage.stage.SetFocus(true);
    Advance(2);
    EXPECT_EQ(world.Preferences().refreshToken.Get(), "r2");

    world.stage.device.http.otherwise = [](auto&) { return Engine::HttpResponse{.error = "no network"}; };
    Advance(110);
    // Attempts go on for a while without a network and then cease: not one more in 1000 s, which
    // spares the battery.
    size_t sent = world.stage.device.http.Requests().size();
    EXPECT_GT(sent, 20u);
    Advance(1000);
    EXPECT_EQ(world.stage.device.http.Requests().size(), sent);
}

TEST_F(TokenTest, BreaksCostNobodyTheirSession) {
    BeStrict();
    int asked = 0;
    // A token lives 600 s here: the same span outlasts it, 590 s leaves it ten seconds at most, 3
    // s hardly matters and eight hours are a night.
    for (double seconds : {600., 600., 3., 590., 8 * 3600., 600.}) {
        world.stage.PutAway(seconds);
        for (int i = 0; i < 2; i++) { // at once, and when the tokens are on their way
            AskForDashboard();
            Advance(0.1);
        }
        Advance(2);
        // Adds the two requests of this round inside the check; both must have succeeded,
        // whichever state the tokens were in.
        EXPECT_EQ(answered, asked += 2) << "after " << seconds;
    }
    EXPECT_TRUE(SignedIn());
}

TEST_F(TokenTest, BackInFrontTheAppExchangesOnlyWhatExpiredLongAgo) {
    world.SignIn({}, 100);
    world.Answer("/refresh", 200, Pair(3600));
    // Without the daemon, any request for new tokens must come from the change of focus.
    tokens.StopDaemon();
    Advance(130);
    // The token expired 30 s ago, which isn't long enough. At the next return it is about 61 s,
    // and then the exchange is made.
    world.stage.stage.SetFocus(true);
    Advance(0.1);
    EXPECT_EQ(world.Sent("/refresh"), 0); // the daemon's business
    Advance(31);
    world.stage.stage.SetFocus(false);
    Advance(0.1);
    EXPECT_EQ(world.Sent("/refresh"), 0);
    world.stage.stage.SetFocus(true);
    Advance(0.1);
    EXPECT_EQ(world.Sent("/refresh"), 1);
}

TEST_F(TokenTest, TwoRefusedRequestsExchangeThemOnce) {
    world.SignIn();
    world.Answer("/dashboard", 401);
    world.Answer("/dashboard", 401);
    world.Answer("/refresh", 200, Pair(3700));
    std::string bearer;
    // Serves the repeated requests after the two refusals are used up, and keeps the header of the
    // last one, which must carry the new token.
    world.stage.device.http.otherwise = [&](const Engine::HttpRequest& request) {
        bearer = request.headers.Get("Authorization");
        return Engine::HttpResponse{.status = 200, .body = "{}"};
    };
    AskForDashboard();
    AskForDashboard();
    Advance(5);
    EXPECT_EQ(answered, 2);
    EXPECT_EQ(world.Sent("/refresh"), 1);
    EXPECT_EQ(bearer, "Bearer " + world.Preferences().jwtToken.Get());
    EXPECT_EQ(world.Preferences().refreshToken.Get(), "r2");
}

// An exchange without an answer leaves the next one free. When that has succeeded, too many would follow.
TEST_F(TokenTest, OneThatIsRefusedJustAfterwardsExchangesNothing) {
    BeStrict();
    world.Answer("/refresh", 0);
    Advance(9.5 * 60 - 0.5);
    // Asked at 569.5 s and refused at 570.1 s, just after the daemon's exchange is due at 570 s.
    // The two requests are the unanswered one and its successor; a third would mean that the late
    // refusal had set off another.
    world.Answer("/dashboard", 401, "{}", 0.6);
    AskForDashboard();
    Advance(3);
    EXPECT_EQ(answered, 1);
    EXPECT_EQ(world.Sent("/refresh"), 2);
}

TEST_F(TokenTest, NewTokensAreTakenThoughNobodyWaitsForThem) {
    WaitForTokens(4);
    // Ends the subscription while the exchange runs. The pair must be stored all the same, since a
    // backend that takes a refresh token only once would refuse the old one from then on.
    world.life.End();
    Advance(4);
    EXPECT_EQ(world.Preferences().refreshToken.Get(), "r2");
}

// Sanitizers look on.
TEST_F(TokenTest, TheAppMayCloseWhileARequestWaitsForThem) {
    WaitForTokens(4);
    // The exchange is still open here; what is tested is the destruction of the fixture that
    // follows.
    EXPECT_EQ(world.Sent("/refresh"), 1);
}

// Or whoever wakes the phone and goes on with a lesson at once would be signed out.
TEST_F(TokenTest, RefusedRequestsWaitForTheExchangeThatIsUnderWay) {
    world.SignIn();
    world.Answer("/refresh", 200, Pair(3700), 4);
    world.stage.device.http.otherwise = [&](const Engine::HttpRequest& request) {
        // Accepts a request only with the stored token and only once "r2" is stored, so whatever
        // is sent before the exchange ends is refused.
        bool fresh = request.headers.Get("Authorization") == "Bearer " + world.Preferences().jwtToken.Get() &&
                     world.Preferences().refreshToken.Get() == "r2";
        return Engine::HttpResponse{.status = fresh ? 200 : 401, .body = "{}"};
    };
    std::vector<std::string> heard;
    auto hear = [&](const std::string& name, const auto& stream) {
        stream.Subscribe(
            world.life, [&, name](auto&) { heard.push_back(name); },
            [&, name](std::exception_ptr error) { heard.push_back(name + ": " + MessageOf(error)); });
    };
    auto& items = world.Get<ObservableSessionItemProvider>();
    // Errors go into the same list as successes, so an error shown to the learner would break the
    // exact match below.
    items.On500Error(world.life, [&](std::exception_ptr error) { heard.push_back(MessageOf(error)); });
    for (int i = 0; i < 2; i++) {
        auto call = world.Get<TavroClient>().Create().DashboardApi().GetDashboardWithHttpInfoAsync();
        hear("dashboard", world.Get<ObservableRequestFactory>().Create("dashboard", call));
    }
    Advance(0.5);
    // Asked while the exchange, which takes 4 s, has been running since the first refusals; it has
    // to join that one.
    hear("item", items.Exercise(nullptr, Model::SkipVokon::DontSkip));
    Advance(9);
    // In any order, as the test doesn't fix which waiting request is repeated first.
    EXPECT_THAT(heard, testing::UnorderedElementsAre("dashboard", "dashboard", "item"));
    EXPECT_EQ(world.Sent("/refresh"), 1);
}

// A late answer must not sign the old learner in again.
TEST_F(TokenTest, ALogOutDropsWhatIsUnderWay) {
    auto logOut = [&] { world.Get<AuthenticateUser>().LogOut(); };
    auto expectNobody = [&] {
        Advance(5);
        EXPECT_FALSE(SignedIn());
        EXPECT_EQ(world.Preferences().jwtToken.Get(), "");
        EXPECT_EQ(world.Preferences().refreshToken.Get(), "");
    };
    world.SignIn({}, 35);
    world.Answer("/refresh", 200, Pair(3600), 1);
    // A token of 35 s is due after 5 s. The answer takes another second, so the log-out at 5.5 s
    // falls in between, and the five seconds of expectNobody let the answer arrive.
    Advance(5.5);
    EXPECT_EQ(world.Sent("/refresh"), 1);
    logOut();
    expectNobody();

    // So does one after a refused request.
    Advance(10);
    WaitForTokens(1);
    // One from the daemon above and one for the refused request, since the count runs over the
    // whole test.
    ASSERT_EQ(world.Sent("/refresh"), 2);
    logOut();
    expectNobody();
}

// Nor must it take the place of another learner's pair, however long it lasts.
TEST_F(TokenTest, AnExchangeCountsOnlyForThePairThatIsStored) {
    world.SignIn({}, 35);
    // Expires later than the other learner's pair and would win by that rule alone. It must be
    // dropped because it was obtained with "r", which is no longer the stored token.
    world.Answer("/refresh", 200, Pair(7200), 1);
    Advance(5.5);
    ASSERT_EQ(world.Sent("/refresh"), 1);
    auto other = world.Login(3600);
    other->refreshToken = "other";
    tokens.OnNextSkipCheck(other);
    Advance(3);
    EXPECT_EQ(world.Preferences().refreshToken.Get(), "other");
    EXPECT_EQ(world.Get<LoginState>().Response().Get(), other);
}

TEST_F(TokenTest, NoLogLineHoldsAToken) {
    // Set up before the sign-in so that the lines of the whole exchange are captured.
    LogCapture log;
    world.SignIn({}, 35);
    world.Answer("/refresh", 200, Pair(3600, "secret-refresh"));
    Advance(6);
    EXPECT_EQ(world.Sent("/refresh"), 1);
    for (auto& line : log.Messages()) {
        EXPECT_THAT(line, testing::Not(HasSubstr("secret-refresh")));
        // Each token made by SessionWorld begins with this, so one search finds old and new ones
        // alike.
        EXPECT_THAT(line, testing::Not(HasSubstr("e30.")));
    }
}

} // namespace
} // namespace Tavro
