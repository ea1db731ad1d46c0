/*
 * Starts the whole app against a sandbox backend and checks what the learner sees when the
 * configuration, the texts, the store, the session or a link is not as usual. A test queues
 * answers with `sandbox.Next` before the request they are meant for, and they are used up in the
 * order they were queued. Tests of a stored session sign one phone in and build a second as its
 * copy, which starts with what the first had stored. Texts on the screen tell which outcome was
 * reached, and the sandbox's list of requests tells what was sent.
 */
#include "AppOnPhone.h"

#include "core/localisation/CatalogueFile.h"
#include "core/services/ServiceRecorder.h"
#include "session/state/LoginState.h"

namespace Tavro {
namespace {

using testing::HasSubstr;

struct Launch : testing::Test {
    /// A phone whose learner is signed in.
    std::unique_ptr<AppOnPhone> SignedIn() {
        auto phone = std::make_unique<AppOnPhone>(sandbox);
        phone->LogIn("lucia");
        EXPECT_TRUE(phone->WaitFor("Inglés para viajar"));
        // Drops the requests of signing in, so that later checks on the list speak only of the
        // phone under test.
        sandbox.ForgetRequests();
        return phone;
    }
    // As a member of the fixture it outlives the phones, which are locals of the test bodies.
    Sandbox sandbox;
};

TEST_F(Launch, TheNoticeFollowsTheServersAnswer) {
    struct Case {
        int status;
        const char* body;
        const char* title;
        bool retry;
    };
    for (auto& [status, body, title, retry] :
         {Case{503, "", "El servicio está en pausa", false},
          Case{200, "null", "El servicio está en pausa", false},
          Case{426, "", "Hay una versión nueva", false}, Case{404, "", "No hay conexión", true}}) {
        // The four cases share one sandbox, so an answer that is not used up would meet the next
        // phone. The 200 is therefore queued once, and the failing statuses for as many requests
        // as the app makes before it gives up.
        sandbox.Next("/config", {.status = status, .body = body, .times = status == 200 ? 1 : everyAttempt});
        AppOnPhone phone(sandbox);
        phone.Open();
        EXPECT_TRUE(phone.WaitFor(title)) << status << "\n" << phone.Describe();
        // Only the 404 counts as a missing connection that the learner can try again. The other
        // three notices must come without the button.
        EXPECT_EQ(phone.Sees("Reintentar"), retry) << status;
    }
}

TEST_F(Launch, WithoutGoogleServicesItEnds) {
    for (int status : {200, 404}) {
        if (status == 404) sandbox.Next("/config", {.status = status, .times = everyAttempt});
        // Both rounds use the same sandbox. Without this the second round would also find the
        // event of the first, and the count of one below would fail.
        sandbox.ForgetRequests();
        AppOnPhone phone(sandbox);
        phone.device.platform.kind = Engine::PlatformKind::Android;
        phone.Open();
        EXPECT_TRUE(phone.WaitFor("Algo falló")) << phone.Describe();
        phone.Advance(3);
        EXPECT_FALSE(phone.Sees("Reintentar"));
        auto events = sandbox.Requests("/send-event");
        ASSERT_EQ(events.size(), 1u);
        EXPECT_THAT(events[0].body, AllOf(HasSubstr("GoogleServices"), HasSubstr("SERVICE_MISSING")));
    }
}

TEST_F(Launch, APageInPlaceOfACatalogueChangesNothing) {
    AppOnPhone phone(sandbox);
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Empezar"));
    auto stored = phone.device.files.Read("es.mo");
    ASSERT_TRUE(stored);

    // The copy starts with the first phone's files, so a good `es.mo` is already there when the
    // wrong page arrives.
    AppOnPhone later(phone);
    // Queued for one request only: the start fails on it, and the tap on "Reintentar" gets the
    // real catalogue again.
    sandbox.Next("/content/localizations/v1.0/es.mo", {.status = 200, .body = "<html>Log in to the hotel"});
    later.Open();
    ASSERT_TRUE(later.WaitFor("Reintentar")) << later.Describe();
    EXPECT_EQ(later.device.files.Read("es.mo"), stored);
    later.Tap("Reintentar");
    EXPECT_TRUE(later.WaitFor("Empezar"));
}

TEST_F(Launch, TakesTheTextsOfTenYears) {
    std::vector<std::pair<std::string, std::string>> texts;
    // The number in front keeps the 20,000 keys distinct. Keys of 101 to 105 characters and values
    // of 120 make about 4.5 million characters in all.
    for (int i = 0; i < 20'000; ++i)
        texts.push_back({std::to_string(i) + std::string(100, 'a'), std::string(120, 'b')});
    sandbox.Next("/content/localizations/v1.0/en.mo", {.status = 200, .body = Testing::CatalogueFile(texts)});
    AppOnPhone phone(sandbox);
    phone.Open();
    EXPECT_TRUE(phone.WaitFor("Empezar")) << phone.Describe();
}

TEST_F(Launch, ACatalogueMayTakeLongOnASlowNetwork) {
    // `phone` is built from the sandbox and not from `before`, so it has no catalogue of its own
    // and must wait for the slow one. `before` only supplies a real file to send.
    AppOnPhone before(sandbox), phone(sandbox);
    before.Open();
    ASSERT_TRUE(before.WaitFor("Empezar"));
    phone.device.http.NextSlowly("/es.mo", {.status = 200, .body = *before.device.files.Read("es.mo")}, 30);
    phone.Open();
    EXPECT_TRUE(phone.WaitFor("Empezar", 31)) << phone.Describe();
}

TEST_F(Launch, APhoneWithoutFreeSpaceStartsAllTheSame) {
    AppOnPhone phone(sandbox);
    phone.device.files.full = true;
    phone.Open();
    EXPECT_TRUE(phone.WaitFor("Empezar")) << phone.Describe();
    EXPECT_FALSE(phone.device.files.Exists("es.mo"));
}

TEST_F(Launch, PreferencesThatCantBeReadForNowAreNotForgotten) {
    auto before = SignedIn();
    std::string learner = before->container.Get<LoginState>()->LearnerId().Get()->ToString();
    AppOnPhone phone(*before);
    // An unsent change of reminders, under the id of the learner who made it. It has to survive
    // the starts with a locked store and be sent afterwards.
    phone.device.store.Set("KeyUnsent",
                           learner + R"( updateReminders {"days":[3],"time":"09:00","on":true})");
    // A copy taken before the store is locked, to compare with at the end.
    auto stored = phone.device.store.values;
    phone.device.store.locked = true;
    phone.Open();
    // The first tap finds the store still locked and must lead to the same notice. Before the
    // second tap it is unlocked, so that one gets through. Up to then no `/refresh` may go out,
    // since the tokens could not be read.
    for (bool locked : {true, false}) {
        ASSERT_TRUE(phone.WaitFor("Reintentar")) << phone.Describe();
        phone.Advance(1);
        EXPECT_TRUE(sandbox.Requests("/refresh").empty());
        phone.device.store.locked = locked;
        phone.Tap("Reintentar");
    }
    EXPECT_TRUE(phone.WaitFor("Inglés para viajar")) << phone.Describe();
    for (auto* key : {"KeyDeviceId", "LastKnownEmail"})
        EXPECT_EQ(phone.device.store.values[key], stored[key]) << key;
    // Exactly one: the stored change was neither lost nor sent twice.
    EXPECT_EQ(sandbox.Requests("/update-reminders").size(), 1u);
}

TEST_F(Launch, ASessionThatIsRefusedEndsAtTheStart) {
    auto before = SignedIn();
    for (bool known : {true, false}) {
        sandbox.Next("/refresh", {.status = 401, .times = everyAttempt});
        AppOnPhone phone(*before);
        phone.Open();
        // The notice that the session was closed depends on a known address. Without one the
        // learner gets to the first page with no word about it, but the refresh token is cleared
        // in both rounds.
        if (!known) phone.Preferences().lastKnownEmail.Clear();
        ASSERT_TRUE(phone.WaitFor("Empezar")) << phone.Describe();
        phone.Advance(1);
        EXPECT_EQ(phone.Sees("Tu sesión se cerró"), known);
        if (known) phone.Tap("Continuar");
        phone.Advance(1);
        EXPECT_FALSE(phone.Sees("Tu sesión se cerró"));
        EXPECT_EQ(phone.Preferences().refreshToken.Get(), "");
    }
}

// A tunnel, a deployment, the login page of a hotel.
TEST_F(Launch, PassingTroubleSignsNobodyOut) {
    auto before = SignedIn();
    // The unreadable page is queued for every attempt, like the 503, but `{}` for one request
    // only. Either way the answers are used up when "Reintentar" is tapped, so the second try
    // meets the sandbox's usual answer. Each round copies `before` anew, so no round depends on
    // how the last one ended.
    for (auto& [path, answer] : std::vector<std::pair<std::string, Sandbox::Answer>>{
             {"/refresh", {.status = 503, .times = everyAttempt}},
             {"/refresh", {.status = 200, .body = "<html>Log in to the hotel", .times = everyAttempt}},
             {"/refresh", {.status = 200, .body = "{}"}},
             {"/dashboard", {.status = 503, .times = everyAttempt}},
             {"/dashboard", {.status = 200, .body = "{}"}}}) {
        sandbox.Next(path, answer);
        AppOnPhone phone(*before);
        phone.Open();
        ASSERT_TRUE(phone.WaitFor("Reintentar")) << path << answer.body << phone.Describe();
        phone.Advance(1);
        phone.Tap("Reintentar");
        EXPECT_TRUE(phone.WaitFor("Inglés para viajar")) << path << answer.body << phone.Describe();
    }
}

// Whoever taps a link wants that account, whatever the phone is doing.
TEST_F(Launch, ALinkGoesBeforeTheStoredTokens) {
    using namespace std::chrono_literals;
    // The stored tokens are lucia's and the link is sofia's. "7 lecciones" on the dashboard
    // therefore shows that the link has won.
    auto before = SignedIn();
    using Phone = AppOnPhone;
    using Link = const std::string;
    struct Case {
        const char* when;
        std::function<void(Phone&, Link&)> open;
    };
    // Relies on two things done earlier: the list of requests was emptied, or the condition would
    // hold at once, and the answer to `/refresh` was given a delay, so that the exchange is still
    // open when the link arrives.
    auto tapDuringExchange = [&](Phone& phone, Link& link) {
        phone.Open();
        phone.AdvanceUntil([&] { return !sandbox.Requests("/refresh").empty(); });
        phone.device.links.opened.Fire(link);
    };
    std::vector<Case> cases{
        {"it opens the app",
         [](Phone& phone, Link& link) {
             phone.device.links.launch = link;
             phone.Open();
         }},
        {"before the configuration is there",
         [](Phone& phone, Link& link) {
             phone.Open();
             phone.device.links.opened.Fire(link);
         }},
        {"without a connection",
         [&](Phone& phone, Link& link) {
             sandbox.Next("/config", {.status = 404, .times = everyAttempt});
             phone.Open();
             // A failed ASSERT leaves only this lambda. The test itself goes on and fails at its
             // own check.
             ASSERT_TRUE(phone.WaitFor("Reintentar"));
             phone.device.links.opened.Fire(link);
             phone.Advance(1);
             phone.Tap("Reintentar");
         }},
        {"during an exchange that succeeds",
         [&](Phone& phone, Link& link) {
             sandbox.Next("/refresh", {.delay = 1s});
             tapDuringExchange(phone, link);
         }},
        {"during an exchange that is refused",
         [&](Phone& phone, Link& link) {
             // The order decides who gets which answer. The stored token's exchange takes the
             // first 401, which arrives after 1 s; the link's exchange takes the success after 1
             // ms. The rest brings the refusals to `everyAttempt`, so that repeating the old
             // exchange doesn't help it.
             sandbox.Next("/refresh", {.status = 401, .delay = 1s});
             sandbox.Next("/refresh", {.delay = 1ms}); // the link's own
             sandbox.Next("/refresh", {.status = 401, .times = everyAttempt - 1});
             tapDuringExchange(phone, link);
         }},
    };
    for (auto& [when, open] : cases) {
        SCOPED_TRACE(when);
        std::string link = before->ResetLinkOf("sofia");
        // If the app kept whichever token expires later, it would now keep lucia's, and the test
        // would fail.
        sandbox.PassTime(-1min); // the stored tokens expire later than the link's
        sandbox.ForgetRequests();
        AppOnPhone phone(*before);
        open(phone, link);
        EXPECT_TRUE(phone.WaitFor("7 lecciones")) << phone.Describe();
        // Longer than the delay of 1 s above, so a late answer to the old exchange has arrived by
        // now and must not have changed the learner.
        phone.Advance(5);
        EXPECT_TRUE(phone.Sees("7 lecciones")) << phone.Describe();
        EXPECT_EQ(phone.ActiveScene(), Scene::DashboardScene);
    }
}

TEST_F(Launch, AnAnswerThatIsNoNewerSignsInAllTheSame) {
    auto before = SignedIn();
    std::string token = before->Preferences().jwtToken.Get();
    sandbox.Next("/refresh",
                 {.status = 200,
                  .body = R"({"token":")" + token + R"(","refreshToken":"r","user":{"email":"a@b.c"}})"});
    AppOnPhone phone(*before);
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Inglés para viajar")) << phone.Describe();
    phone.Advance(2);
    phone.Tap("Menu");
    EXPECT_TRUE(phone.WaitFor("a@b.c")) << phone.Describe();
    EXPECT_EQ(phone.ActiveScene(), Scene::DashboardScene);
}

TEST_F(Launch, AnAppThatIsTooOldStopsThere) {
    auto before = SignedIn();
    std::string token = before->Preferences().jwtToken.Get();
    sandbox.Next("/refresh", {.status = 200,
                              .body = R"({"token":")" + token +
                                      R"(","refreshToken":"r","features":{"minAppVersion":"99.0"}})"});
    AppOnPhone phone(*before);
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Hay una versión nueva")) << phone.Describe();
    phone.Advance(5);
    // After 5 s the app is still in its first scene, though the same answer also brought a token
    // to sign in with.
    EXPECT_EQ(phone.ActiveScene(), Scene::SceneChanger);
}

} // namespace
} // namespace Tavro
