/*
 * Runs requests against a scripted device and a simulated clock, checking when attempts go out,
 * what the subscriber hears and what analytics records. A test scripts answers, wraps an API call
 * in a stream through the request factory, subscribes with Hear and then moves the clock; Hear and
 * the handler set by Always collect what the expectations read. Answers queued for an address are
 * used up before that general handler is asked. The clock is moved in seconds, while timeouts and
 * recorded times are in milliseconds. A separate table at the end covers the choice of timeout.
 */
#include "ClientWorld.h"

#include "client/core/Cancellation.h"
#include "core/preferences/UserPreferences.h"
#include "model/service/Dashboard.h"

#include <gmock/gmock.h>

namespace Tavro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class RequestTest : public testing::Test {
protected:
    using Dashboards = ObservableRequestFactory::Call<Model::Ref<Model::DashboardResponse>>;

    // Only prepares the call. Nothing goes out until the stream made from it is subscribed.
    Dashboards Dashboard(const Client::Cancellation& cancel = {}) {
        return world.Client().DashboardApi().GetDashboardWithHttpInfoAsync({}, 0, cancel);
    }
    template<class T>
    void Hear(const Engine::Stream<T>& stream) {
        // Events are appended without a separator, so an exact comparison of the text also proves
        // that nothing else arrived. A test that compares it after several subscriptions has to
        // clear it in between.
        stream.Subscribe(
            world.life, [this](const T&) { heard += "value at " + std::to_string(world.NowMillis()); },
            [this](std::exception_ptr error) {
                heard += std::to_string(StatusOf(error)) + " " + MessageOf(error) + " at " +
                         std::to_string(world.NowMillis());
            });
    }
    /// Answers each call with this status and notes when it came.
    void Always(int status, const std::string& body = "{}") {
        // Reached only when no answer is queued, so a call answered through Next leaves no entry
        // in calls or bearers. Status and body are captured by value because the handler outlives
        // this method.
        world.device.http.otherwise = [=, this](const Engine::HttpRequest& request) {
            calls.push_back(world.NowMillis());
            bearers.emplace_back(request.headers.Get("Authorization"));
            return Engine::HttpResponse{.status = status, .body = body};
        };
    }
    // The retry count is the number of attempts altogether, the first included; the timeout
    // applies to each attempt.
    void Configure(int timeout, int retryCount) {
        world.configuration = Make(Model::ConfigResponse{
            .timeoutMillis = timeout, .vokonTimeoutMillis = 0, .retryCount = retryCount, .country = "CO"});
    }

    ClientWorld world;
    std::string heard;
    std::vector<int> calls;
    std::vector<std::string> bearers;
};

TEST_F(RequestTest, RepeatsAFailedCallASecondAfterItsFailure) {
    Configure(5000, 3);
    Always(500, "down");
    Hear(world.Requests().Create("dashboard", Dashboard()));
    world.AdvanceTo(10);
    // The answers take no time, so the pause of one second is the whole distance between attempts.
    EXPECT_THAT(calls, ElementsAre(0, 1000, 2000));
    EXPECT_EQ(heard, "500 Error calling GetDashboard at 2000");
    // A duration is recorded for each of the three attempts, the exception once for the whole
    // request.
    EXPECT_EQ(world.analytics.Count("tavro_request_duration"), 3);
    EXPECT_EQ(world.analytics.Count("tavro_api_exception"), 1);
}

TEST_F(RequestTest, MakesAsManyAttemptsAsConfigured) {
    // A count of 0 still allows one attempt. Spelling out the first pair gives the braced list its
    // element type.
    for (auto [configured, expected] : {std::pair(0, 1), {1, 1}, {2, 2}}) {
        calls.clear();
        Configure(5000, configured);
        Always(500);
        Hear(world.Requests().Create("dashboard", Dashboard()));
        world.AdvanceTo(world.Now() + 10);
        EXPECT_EQ(calls.size(), expected) << configured;
    }
}

TEST_F(RequestTest, NothingIsSentBeforeSomebodySubscribesOrAfterTheyLeave) {
    Always(500);
    auto stream = world.Requests().Create("dashboard", Dashboard());
    world.AdvanceTo(1);
    EXPECT_THAT(calls, ElementsAre());
    Hear(stream);
    world.AdvanceTo(1.5);
    // The clock stands between the failure at 1000 and the repeat due at 2000. Leaving now must
    // prevent both the repeat and the error message.
    world.life.End();
    world.AdvanceTo(10);
    EXPECT_THAT(calls, ElementsAre(1000));
    EXPECT_EQ(heard, "");
}

TEST_F(RequestTest, AnAbandonedCallRunsOnAndCounts) {
    Configure(5000, 2);
    // This answer misses the timeout of 5 seconds. The repeat leaves at 6 and is answered at 7, so
    // the two calls overlap from 6 to 6.5.
    world.device.http.Next("/dashboard", {.status = 200, .body = "{}"}, 6.5);
    world.device.http.Next("/dashboard", {.status = 204}, 1);
    auto& requests = world.Requests();
    // Overlapping calls are shown by two separate flags; their sum tells how many of them are set.
    auto inFlight = [&] {
        return requests.RequestInProgress().Get() + requests.RequestInProgressSecond().Get();
    };
    Hear(requests.Create("dashboard", Dashboard()));

    std::vector<int> seen;
    for (double time : {4.9, 5.9, 6.1, 6.6, 7.1}) {
        world.AdvanceTo(time);
        seen.push_back(inFlight());
    }
    // At 5.9 the first call still counts although its attempt was given up at 5. The repeat joins
    // it at 6, the first ends at 6.5 and the second at 7.
    EXPECT_THAT(seen, ElementsAre(1, 1, 2, 1, 0));
    // Both durations equal the time since the repeat began at 6000: 6500 gives 500, and 7000 gives
    // 1000.
    EXPECT_THAT(world.analytics.events,
                ElementsAre("tavro_request_duration dashboard 500", "tavro_request_duration dashboard 1000"));
    EXPECT_EQ(heard, "value at 7000");
}

TEST_F(RequestTest, AnAbandonedCallIsEndedWhenItStillHasNoAnswer) {
    Configure(5000, 1);
    world.device.http.Next("/dashboard", {.status = 204}, 90);
    Hear(world.Requests().Create("dashboard", Dashboard()));
    // The attempt timed out at 5 seconds, yet the call stays in progress until about 10 and is
    // then ended, long before its answer is due at 90.
    world.AdvanceTo(9.9);
    EXPECT_TRUE(world.Requests().RequestInProgress().Get());
    world.AdvanceTo(10.1);
    EXPECT_FALSE(world.Requests().RequestInProgress().Get());
}

TEST_F(RequestTest, SaysWhyACallFailed) {
    Configure(5000, 1);
    // Makes a single attempt and cuts off the time, so "-1 HTTP socket error at 10000" comes back
    // without its last part.
    auto failureOf = [&](Engine::HttpResponse answer, double delay = 0) {
        heard.clear();
        world.device.http.Next("/dashboard", answer, delay);
        Hear(world.Requests().Create("dashboard", Dashboard()));
        world.AdvanceTo(world.Now() + 10);
        return heard.substr(0, heard.find(" at "));
    };
    EXPECT_EQ(failureOf({.status = 200, .body = "{broken"}), "-1 HTTP socket error");
    EXPECT_EQ(failureOf({.error = "no network"}), "-1 HTTP socket error");
    EXPECT_EQ(failureOf({.error = "slow", .timedOut = true}), "-1 task was cancelled");
    // This answer is a good one, but it takes 6 seconds against a timeout of 5.
    EXPECT_EQ(failureOf({.status = 200, .body = "{}"}, 6), "-1 The operation has timed out.");
    EXPECT_EQ(failureOf({.status = 204}), "value");

    heard.clear();
    Client::Cancellation cancel;
    world.device.http.Next("/dashboard", {.status = 200}, 3);
    Hear(world.Requests().Create("dashboard", Dashboard(cancel)));
    world.AdvanceTo(world.Now() + 1);
    // No step of the clock follows, so the error has to be delivered during Cancel itself.
    cancel.Cancel();
    EXPECT_THAT(heard, HasSubstr("-1 task was cancelled"));
}

TEST_F(RequestTest, RenewsTheTokensAfterA401) {
    Always(200);
    world.device.http.Next("/dashboard", {.status = 401});
    world.renew = [&] { world.UseToken("new"); };
    Hear(world.Requests().Create("dashboard", Dashboard()));
    world.AdvanceTo(5);
    // The refused attempt was answered from the queue and left no bearer here; only the repeat
    // reaches the handler of Always.
    EXPECT_THAT(bearers, ElementsAre("Bearer new"));
    EXPECT_EQ(heard, "value at 1000");
}

TEST_F(RequestTest, NewTokensAreTriedThoughNoAttemptIsLeft) {
    Configure(5000, 2);
    Always(200);
    world.device.http.Next("/dashboard", {.status = 200}, 90); // a long silence first
    world.device.http.Next("/dashboard", {.status = 401});
    int renewals = 0;
    world.renew = [&] { world.UseToken(std::to_string(++renewals)); };
    Hear(world.Requests().Create("dashboard", Dashboard()));
    world.AdvanceTo(10);
    // Two attempts are configured: one times out at 5, the other is refused at 6. The renewed
    // token still earns a third at 7.
    EXPECT_EQ(heard, "value at 7000");

    // Those may have expired, too: the phone was put away again.
    heard.clear();
    // With the success after them these make five attempts, a second apart from 10 to 14, where
    // two are configured.
    for (int i = 0; i < 4; ++i)
        world.device.http.Next("/dashboard", {.status = 401});
    Hear(world.Requests().Create("dashboard", Dashboard()));
    world.AdvanceTo(15);
    EXPECT_THAT(heard, HasSubstr("value"));

    heard.clear(); // but not for ever
    Always(401);
    Hear(world.Requests().Create("dashboard", Dashboard()));
    world.AdvanceTo(20);
    EXPECT_EQ(heard.substr(0, 3), "401");
}

// The second of two refused requests comes when the tokens have just been exchanged, and causes nothing new.
TEST_F(RequestTest, NewTokensOfOthersAreTried) {
    Configure(5000, 1);
    world.UseToken("old");
    world.device.http.Next("/dashboard", {.status = 401}, 2);
    world.device.http.Next("/dashboard", {.status = 200});
    Hear(world.Requests().Create("dashboard", Dashboard()));
    world.AdvanceTo(1);
    // The token changes while the request with the old one is on its way. Its refusal at 2 seconds
    // leads to a repeat at 3, though one attempt is configured and this test sets no renewal.
    world.UseToken("new");
    world.AdvanceTo(5);
    EXPECT_EQ(heard, "value at 3000");
}

TEST_F(RequestTest, ARenewalThatFailsTakesThePlaceOfThe401) {
    Configure(5000, 1);
    Always(401);
    Hear(world.Requests().Create("dashboard", Dashboard()));
    world.AdvanceTo(1);
    EXPECT_EQ(heard, "401 Error calling GetDashboard at 0");

    heard.clear();
    world.renew = [] { throw std::runtime_error("no network"); };
    Hear(world.Requests().Create("dashboard", Dashboard()));
    world.AdvanceTo(2);
    // The second request starts at 1000 and fails at 1000: the error of the renewal is passed on
    // without a pause or a repeat.
    EXPECT_EQ(heard, "-1 no network at 1000");
}

TEST_F(RequestTest, ARefusedLoginRenewsNothing) {
    Always(401, R"({"token":"secret"})");
    // A refused login is repeated like other failures, at 0, 1000 and 2000, without asking for new
    // tokens.
    world.renew = [] { ADD_FAILURE(); };
    auto login = Make(Model::LoginRequest{.email = "a@b.co", .password = "wrong"});
    Hear(world.Requests().Create("login", world.Client().UserApi().LoginWithHttpInfoAsync(login)));
    world.AdvanceTo(5);
    EXPECT_EQ(calls.size(), 3);
    EXPECT_EQ(heard, "401 Error calling Login at 2000");
    EXPECT_THAT(world.analytics.events, testing::Not(testing::Contains(HasSubstr("secret"))));
}

TEST_F(RequestTest, EveryAttemptSendsTheBodyAsItWas) {
    std::vector<std::string> bodies;
    world.device.http.otherwise = [&](const Engine::HttpRequest& request) {
        bodies.push_back(*request.body);
        return Engine::HttpResponse{.status = 500};
    };
    auto login = Make(Model::LoginRequest{.email = "a@b.co", .password = "x"});
    Hear(world.Requests().Create("login", world.Client().UserApi().LoginWithHttpInfoAsync(login)));
    // The repeats are still to come at this point. They must send the text written from the object
    // earlier and not read it again.
    login->email = "somebody else";
    world.AdvanceTo(5);
    std::string asItWas = R"({"email":"a@b.co","password":"x"})";
    EXPECT_THAT(bodies, ElementsAre(asItWas, asItWas, asItWas));
}

TEST_F(RequestTest, AnImageGetsOneAttempt) {
    int attempts = 0;
    // Each attempt subscribes to the work afresh, so counting subscriptions counts attempts.
    auto work = Engine::Stream<int>::Fail(std::runtime_error("no picture")).OnSubscribe([&] { ++attempts; });
    using Type = ObservableRequestFactory::RequestType;
    Hear(world.Requests().CreateExerciseOrImageObservable("getImage", work, Type::Image));
    world.AdvanceTo(5);
    EXPECT_EQ(attempts, 1);
    Hear(world.Requests().CreateExerciseOrImageObservable("getImage", work));
    world.AdvanceTo(10);
    // Without a type the work gets three attempts, which makes 1 + 3 = 4.
    EXPECT_EQ(attempts, 4);
}

TEST_F(RequestTest, AnImageMayTakeMinutesButDisturbsForTenSeconds) {
    auto work = Engine::Stream<int>::Of(1).Delay(world.scheduler, 200);
    using Type = ObservableRequestFactory::RequestType;
    for (auto type : {Type::Image, Type::RepeatedImage}) {
        heard.clear();
        double start = world.Now();
        Hear(world.Requests().CreateExerciseOrImageObservable("getImage", work, type));
        world.AdvanceTo(start + 9.9);
        EXPECT_TRUE(world.Requests().RequestInProgress().Get());
        world.AdvanceTo(start + 10.1);
        EXPECT_FALSE(world.Requests().RequestInProgress().Get());
        world.AdvanceTo(start + 201);
        // The value arrived after 200 seconds; neither the long wait nor its delivery may show the
        // progress again.
        EXPECT_FALSE(world.Requests().RequestInProgress().Get());
        EXPECT_THAT(heard, HasSubstr("value"));
    }
}

TEST_F(RequestTest, ADeveloperMaySlowTheNetworkDown) {
    Always(204);
    world.Get<UserPreferences>().debugNetworkDelay.Set(700);
    Hear(world.Requests().Create("dashboard", Dashboard()));
    world.AdvanceTo(5);
    EXPECT_EQ(heard, "value at 700");
}

// A speech timeout counts from 5000 up: with a generic 7000, a speech value of 4999 gives 7000 and
// one of 5000 gives 5000. The generic value counts only above zero. Where nothing usable is
// configured, each kind has its own default.
TEST(RequestTimeouts, OneFunctionGivesThemAll) {
    using enum RequestKind;
    auto config = [](int generic, int speech, int hints = 0) {
        return Make(
            Model::ConfigResponse{.timeoutMillis = generic,
                                  .rpbTimeoutMillis = Make(Model::RpbTimeout{.feedback = 0, .hints = hints}),
                                  .vokonTimeoutMillis = speech,
                                  .country = "CO"});
    };
    struct Case {
        RequestKind kind;
        Model::Ref<Model::ConfigResponse> config;
        int expected;
    };
    for (auto& [kind, configuration, expected] : std::vector<Case>{
             {Generic, nullptr, 5000},
             {Generic, config(0, 0), 5000},
             {Generic, config(-1, 0), 5000},
             {Generic, config(800, 0), 800},
             {Speech, nullptr, 10'000},
             {Speech, config(0, 4999), 10'000},
             {Speech, config(7000, 4999), 7000},
             {Speech, config(7000, 5000), 5000},
             {BotHints, nullptr, 30'000},
             {BotHints, config(0, 0, 0), 30'000},
             {BotHints, config(0, 0, 12'000), 12'000},
             {BotFeedback, config(0, 0), 40'000},
         }) {
        EXPECT_EQ(TimeoutOf(kind, configuration), expected) << int(kind);
    }
}

} // namespace
} // namespace Tavro
