/*
 * Starts a Sandbox and talks to it over HTTP, checking how it signs people in, keeps accounts in a
 * file and refuses bad input. The token tests share a fixture that has signed the same learner in
 * twice, and they move the sandbox's time on with PassTime instead of waiting. The file tests
 * start one Sandbox after another on the same state file, the earlier ones in scopes of their own
 * so that they have ended before the next one reads it. The remaining tests script, stop or strain
 * a fresh Sandbox.
 */
#include "Client.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>

namespace Tavro {

namespace {

using namespace std::chrono_literals;

// Decodes the part between the first and the last dot as base64url and parses it as JSON, without
// checking the signature. A character adds 6 bits, and once 8 are held a byte is taken off the
// top: "ey" is 30 and 50, 12 bits, of which the upper 8 are 0x7B, '{', while 4 wait for the next
// character.
Json Claims(const std::string& token) {
    const std::size_t from = token.find('.') + 1;
    const std::string digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
    std::string payload;
    unsigned bits = 0;
    int held = 0;
    for (char c : token.substr(from, token.rfind('.') - from)) {
        // Used bits aren't cleared: they are shifted out at the top, and the cast to char below
        // keeps the lowest 8. A character that isn't in digits would give npos and set all bits,
        // so the part must come without '=' padding.
        bits = bits << 6 | static_cast<unsigned>(digits.find(c));
        if ((held += 6) >= 8) payload += static_cast<char>(bits >> (held -= 8));
    }
    return Json::parse(payload);
}

/// Somebody who is signed in on two phones.
struct SandboxTokens : testing::Test {
    // Leaves phone.token as it is, so the new pair has to go through Read before its token is
    // used.
    int Exchange(const Json& pair, Json* next = nullptr) {
        const auto answer = phone.Post("/refresh", {{"refreshToken", pair["refreshToken"]}});
        if (next) *next = answer.Data();
        return answer.status;
    }
    int Read(const Json& pair) {
        // Stays set after the call, so later requests by this phone are made with the same token.
        phone.token = pair["token"];
        return phone.Post("/dashboard", Json::object()).status;
    }

    // The order matters: phone refers to the sandbox, and both sign-ins below go through phone.
    Sandbox sandbox;
    Client phone{sandbox};
    const Json pair = phone.SignIn("lucia"), ofOtherPhone = phone.SignIn("lucia");
};

TEST_F(SandboxTokens, OpenTheDashboardForTenMinutes) {
    EXPECT_EQ(Client(sandbox).Post("/dashboard", Json::object()).status, 401);
    const Json claims = Claims(pair["token"]);
    EXPECT_EQ(claims["exp"].get<int>() - claims["iat"].get<int>(), 600);
    sandbox.PassTime(9min);
    EXPECT_EQ(Read(pair), 200);
    // 9 + 1 minutes reach the 600 seconds between iat and exp, and from there the token is
    // refused. The refresh token of the same pair outlives it.
    sandbox.PassTime(1min);
    EXPECT_EQ(Read(pair), 401);
    Json next;
    EXPECT_EQ(Exchange(pair, &next), 200);
    EXPECT_EQ(Read(next), 200);
}

TEST_F(SandboxTokens, AreExchangedOnceAndAgainForAMinute) {
    Json next, again;
    sandbox.PassTime(29 * 24h);
    EXPECT_EQ(Exchange(pair, &next), 200);
    // The minute counts from the first exchange: after 40 s the old token still yields another
    // pair, after 40 + 20 = 60 s it doesn't.
    sandbox.PassTime(40s);
    EXPECT_EQ(Exchange(pair, &again), 200);
    sandbox.PassTime(20s);
    EXPECT_EQ(Exchange(pair), 401);
    // The second exchange didn't cancel the pair from the first, and the other phone's token, 29
    // days and a minute old, was never touched by either.
    for (const Json& good : {next, again, ofOtherPhone})
        EXPECT_EQ(Exchange(good), 200);
    const Json unused = phone.SignIn("lucia");
    // Without an exchange a refresh token ends after 30 days; the one above was still good after
    // 29.
    sandbox.PassTime(30 * 24h);
    EXPECT_EQ(Exchange(unused), 401);
}

TEST_F(SandboxTokens, OfTheHelpDeskLeaveTheOthersAlone) {
    phone.token = pair["token"];
    EXPECT_EQ(Claims(phone.Get("/jwt-zendesk").Data()["jwt"])["sub"], pair["user"]["uuid"]);
    EXPECT_EQ(Read(pair), 200);
    EXPECT_EQ(Exchange(pair), 200);
}

/// Also for who signs up on the same phone later, and gets its identifier.
TEST_F(SandboxTokens, EndWithTheirAccount) {
    phone.token = pair["token"];
    phone.Post("/delete-user", Json::object());
    // The new account takes over the deleted one's uuid, so the old tokens name an account that
    // exists again. They must be refused all the same.
    EXPECT_EQ(
        phone.Post("/signup", {{"uuid", pair["user"]["uuid"]}, {"email", "a@b.co"}, {"password", "12345678"}})
            .Data()["user"]["uuid"],
        pair["user"]["uuid"]);
    for (const Json& old : {pair, ofOtherPhone}) {
        EXPECT_EQ(Read(old), 401);
        EXPECT_EQ(Exchange(old), 401);
    }
}

TEST(SandboxTest, ATestCanScriptAnswersAndReadRequests) {
    Sandbox sandbox;
    Client client(sandbox);
    // Scripted answers are used up in the order they were added, by requests whose path begins
    // with the given one: two get 503, the third "<html>", and the fourth the sandbox's own
    // answer. The query plays no part in the match.
    sandbox.Next("/config", {.status = 503, .times = 2});
    sandbox.Next("/config", {.body = "<html>"});
    sandbox.Next("/content/", {.status = 404});
    EXPECT_EQ(client.Get("/config?version=v1.0.0").status, 503);
    EXPECT_EQ(client.Get("/config").status, 503);
    EXPECT_EQ(client.Get("/config").text, "<html>");
    EXPECT_EQ(client.Get("/config").status, 200);
    EXPECT_EQ(client.Get("/content/images/logo.png").status, 404);
    EXPECT_EQ(client.Get("/content/images/logo.png").status, 200);
    ASSERT_EQ(sandbox.Requests("/config").size(), 4u);
    EXPECT_EQ(sandbox.Requests()[0].query, "version=v1.0.0");
    EXPECT_FALSE(sandbox.Requests()[0].Header("HOST").empty());
}

TEST(SandboxTest, FlagsAreOffUntilSwitchedOn) {
    Sandbox sandbox;
    Client client(sandbox);
    const Json body = {{"trafficId", "x"}};
    EXPECT_EQ(client.Post("/feature/disable-questionnaire", body).Data()["value"], "off");
    sandbox.SetFlag("disable-questionnaire", true);
    EXPECT_EQ(client.Post("/feature/disable-questionnaire", body).Data()["value"], "on");
    EXPECT_EQ(client.Post("/feature/prefill-signup", body).Data()["value"], "off");
}

TEST(SandboxTest, ADelayedAnswerHoldsUpNobodyElse) {
    Sandbox sandbox;
    sandbox.Next("/health", {.delay = 1h});
    std::thread waiting([&] { Client(sandbox).Get("/health"); });
    // A request is listed as soon as it arrives, not when it is answered. Waiting for that makes
    // sure the delay is running before the next request is sent.
    while (sandbox.Requests("/health").empty())
        std::this_thread::sleep_for(1ms);
    EXPECT_EQ(Client(sandbox).Get("/config").status, 200);
    sandbox.Stop(); // ends the delay as well, or this test would take an hour
    // Has to come before the sandbox goes out of scope, as the thread uses it by reference.
    waiting.join();
}

TEST(SandboxTest, ComesBackOnTheSamePort) {
    Sandbox sandbox;
    Client client(sandbox);
    const std::string address = sandbox.Address();
    EXPECT_EQ(client.Get("/health").status, 200);
    sandbox.Stop();
    // Status 0 means that no answer came at all.
    EXPECT_EQ(client.Get("/health").status, 0);
    sandbox.Start();
    EXPECT_EQ(sandbox.Address(), address);
    EXPECT_EQ(client.Get("/health").status, 200);
}

TEST(SandboxTest, HasItsPortForItself) {
    Sandbox sandbox;
    const std::string address = sandbox.Address();
    const int port = std::stoi(address.substr(address.rfind(':') + 1));
    EXPECT_THROW(Sandbox({.port = port}), std::runtime_error);
}

/// What it keeps when it is started anew.
struct SandboxWithFile : testing::Test {
    // The sandboxes are local to the test bodies, so they have ended by the time their folder is
    // removed.
    ~SandboxWithFile() override { std::filesystem::remove_all(folder); }

    std::string folder = "/tmp/tavro-sandbox-XXXXXX";
    // mkdtemp writes the name it chose over the X's in folder itself, which therefore has to be
    // declared first and be writable.
    const std::filesystem::path state = std::filesystem::path(mkdtemp(folder.data())) / "state.json";
};

TEST_F(SandboxWithFile, KeepsAccountsAndProgressInAFile) {
    std::string password, refreshToken;
    {
        Sandbox sandbox({.stateFile = state});
        Client client(sandbox);
        password = sandbox.LearnerNamed("lucia").password;
        EXPECT_GE(password.size(), 8u);
        refreshToken = client.SignIn("lucia")["refreshToken"];
        client.Post("/update-name", {{"firstname", "Lucy"}});
        client.Post("/start-exercise", {{"goalId", 1}, {"courseId", 11}, {"lessonId", 1101}});
    }
    Sandbox sandbox({.stateFile = state});
    EXPECT_EQ(sandbox.LearnerNamed("lucia").password, password);
    // The refresh token was issued before the restart, so it must have been in the file. The name
    // is sent as "firstname" but comes back as "firstName".
    const Json answer = Client(sandbox).Post("/refresh", {{"refreshToken", refreshToken}}).Data();
    EXPECT_EQ(answer["user"]["firstName"], "Lucy");
}

TEST_F(SandboxWithFile, ReadsThatOfAnEarlierVersion) {
    // The temporary stream is closed at the end of this statement, so the text is on disk before
    // the sandbox below reads it.
    std::ofstream(state) << R"([{"key": "lucia", "uuid": "u", "email": "lucia@correo.com",
        "password": "12345678", "lastExpiry": 1715000000, "resetTokens": ["once"], "practiceDay": 3}])";
    Sandbox sandbox({.stateFile = state});
    Client client(sandbox);
    EXPECT_EQ(client.SignIn("lucia")["user"]["uuid"], "u");
    EXPECT_EQ(client.Post("/refresh", {{"refreshToken", "once"}}).status, 200);
}

TEST_F(SandboxWithFile, AFullDiskLosesNoAccounts) {
    {
        Sandbox sandbox({.stateFile = state});
        Client client(sandbox);
        client.SignIn("diego");
        // Changes are written to a file with ".new" added to its name. The link sends that to
        // /dev/full, where each write fails for lack of space, while state.json keeps its last
        // good content.
        std::filesystem::create_symlink("/dev/full", state.string() + ".new");
        EXPECT_EQ(client.Post("/update-name", {{"firstname", "Dee"}}).status, 500);
    }
    // Removes the link, not the device it points to.
    std::filesystem::remove(state.string() + ".new");
    Sandbox sandbox({.stateFile = state});
    EXPECT_EQ(Client(sandbox).SignIn("diego")["user"]["firstName"], "Diego");
}

TEST_F(SandboxWithFile, EachResetLinkSignsInOnce) {
    std::string email;
    Json first, second, third;
    {
        Sandbox sandbox({.stateFile = state});
        Client client(sandbox);
        email = sandbox.LearnerNamed("lucia").email;
        EXPECT_EQ(client.Post("/forgot-password", {{"email", "nadie@correo.com"}}).status, 404);
        for (Json* body : {&first, &second, &third}) {
            EXPECT_EQ(client.Post("/forgot-password", {{"email", email}}).status, 200);
            // The token is what follows the first '=' in the link. Asking again doesn't cancel the
            // earlier links, so all three can be tried below.
            const std::string link = sandbox.ResetLink(email);
            *body = {{"refreshToken", link.substr(link.find('=') + 1)}};
        }
    }
    {
        Sandbox sandbox({.stateFile = state});
        Client client(sandbox);
        EXPECT_EQ(client.Post("/refresh", first).Data()["user"]["email"], email);
        EXPECT_EQ(client.Post("/refresh", first).status, 401);
    }
    // That the first link was used must survive the restart as well, and an unused one must end
    // with its account.
    Sandbox sandbox({.stateFile = state});
    Client client(sandbox);
    EXPECT_EQ(client.Post("/refresh", first).status, 401);
    client.token = client.Post("/refresh", second).Data()["token"];
    client.Post("/delete-user", Json::object());
    EXPECT_EQ(client.Post("/refresh", third).status, 401);
}

TEST(SandboxTest, SurvivesWhatNoAppWouldSend) {
    Sandbox sandbox;
    Client client(sandbox);
    client.SignIn("mateo");
    httplib::Client http(sandbox.Address());
    const httplib::Headers bearer = {{"Authorization", "Bearer " + client.token}};
    auto send = [&](const std::string& body) {
        const auto answer = http.Post("/week-one-state", bearer, body, "application/json");
        // No answer, as when the connection breaks, becomes 0 and so fails the comparison.
        return answer ? answer->status : 0;
    };
    // Well-formed JSON, but nested 200,000 deep, which could exhaust the stack of a parser that
    // calls itself for each level.
    EXPECT_EQ(send(std::string(200'000, '[') + std::string(200'000, ']')), 400);
    EXPECT_EQ(send("{\"a\""), 400);
    EXPECT_EQ(send("\"\xff\""), 400);
    // 21 << 20 is 22,020,096 characters, refused for their size and not for their content.
    EXPECT_EQ(send("\"" + std::string(21 << 20, 'x') + "\""), 413);
    EXPECT_EQ(client.Post("/update-email", {{"email", "a@b.co\nMail to you"}}).status, 400);
    EXPECT_EQ(http.Get("/health", {{"Origin", "https://a.page"}})->status, 403);
    EXPECT_EQ(client.Get("/health").status, 200);
}

TEST(SandboxTest, ServesContentAndNothingElse) {
    Sandbox sandbox;
    Client client(sandbox);
    // A PNG file begins with the byte 0x89, and the three letters come after it.
    EXPECT_EQ(client.Get("/content/images/lesson-market.png").text.substr(1, 3), "PNG");
    EXPECT_EQ(client.Get("/content/questionnaire/v2/hero@3x.jpg").status, 200);
    EXPECT_EQ(client.Get("/content/starting-level-test/StartingLevel.jpg").status, 200);
    // The number that opens a gettext .mo file, 0x950412de, with its lowest byte first.
    EXPECT_EQ(client.Get("/content/localizations/v1.0/es.mo").text.substr(0, 4), "\xde\x12\x04\x95");
    // A file outside the served folders, a folder itself, and ways up with "..", plain and
    // percent-encoded.
    for (const char* path : {"/content/learners.json", "/content/sounds/../learners.json", "/content/images/",
                             "/content/sounds/%2e%2e%2flearners.json", "/content/localizations/v1/../../x"})
        EXPECT_EQ(client.Get(path).status, 404) << path;
}

} // namespace

} // namespace Tavro
