/*
 * Plays whole account stories on a simulated phone against a sandbox backend: logging in,
 * resetting a password by link, changing to another learner, starting offline and leaving or
 * skipping the questionnaire. A test waits for a Spanish text, lets time pass and touches what the
 * screen shows, and then checks the scene, the stored preferences or the requests that reached the
 * sandbox. Phones made from the same sandbox share its record of requests and its clock. Answers
 * prepared with `Next` have to be in place before the touch or link that makes the app ask for
 * them.
 */
#include "AppOnPhone.h"

#include "engine/device/Links.h"
#include "ui/screens/TavroEventSystem.h"

namespace Tavro {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

// GoogleTest makes a new fixture for each test, so the sandbox starts without requests and a count
// of one really means one.
struct AccountJourney : testing::Test {
    Sandbox sandbox;
};

TEST_F(AccountJourney, ALearnerLogsInOnce) {
    AppOnPhone phone(sandbox);
    phone.LogIn("lucia");
    ASSERT_TRUE(phone.WaitFor("Inglés para viajar")) << phone.Describe();
    EXPECT_EQ(phone.ActiveScene(), Scene::DashboardScene);

    // Takes over the store and the language files but not the running app, so the dashboard has to
    // come from the stored login.
    AppOnPhone later(phone);
    later.Open();
    ASSERT_TRUE(later.WaitFor("Inglés para viajar")) << later.Describe();
    EXPECT_EQ(later.ActiveScene(), Scene::DashboardScene);
    // Both phones talk to the same sandbox, so a second login by `later` would make this two.
    EXPECT_EQ(sandbox.Requests("/login").size(), 1u);
}

TEST_F(AccountJourney, AForgottenPasswordIsMendedByMail) {
    auto learner = sandbox.LearnerNamed("lucia");
    AppOnPhone phone(sandbox);
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Ya tengo una cuenta"));
    phone.Advance(1);
    phone.Tap("Ya tengo una cuenta");
    phone.Advance(1);
    phone.Fill("Correo electrónico", learner.email);
    phone.Tap("¿Olvidaste tu contraseña?");
    phone.Advance(0.5f);
    phone.Tap("Enviarme el enlace");
    ASSERT_TRUE(phone.WaitFor("Revisa tu correo")) << phone.Describe();

    std::string link = sandbox.ResetLink(learner.email);
    // The link reaches a running app here, through the event; a link that starts the app is set as
    // `launch` before `Open`.
    phone.device.links.opened.Fire(link);
    phone.device.links.opened.Fire(link); // systems may deliver it twice
    ASSERT_TRUE(phone.WaitFor("Inglés para viajar")) << phone.Describe();
    EXPECT_EQ(phone.ActiveScene(), Scene::DashboardScene);
    EXPECT_FALSE(phone.Sees("Revisa tu correo"));
    // Counts for both deliveries together: the second may not cost another refresh.
    EXPECT_EQ(sandbox.Requests("/refresh").size(), 1u);
}

TEST_F(AccountJourney, ALinkOpensTheApp) {
    AppOnPhone phone(sandbox);
    // Has to be set before `Open`, since the app is to find it while it starts.
    phone.device.links.launch = phone.ResetLinkOf("ana");
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("¡Hola, Ana!")) << phone.Describe();
    phone.Advance(3);
    EXPECT_EQ(phone.ActiveScene(), Scene::PersonalizedDashboardScene);
}

// Lucia is logged in and her dashboard is on the screen when a link for Sofia is ready. The tests
// decide when it arrives.
struct SomebodyElsesLink : AccountJourney {
    SomebodyElsesLink() {
        phone.LogIn("lucia");
        // A constructor can't use ASSERT_TRUE, which returns from the function it stands in, so a
        // failed start throws instead.
        if (!phone.WaitFor("3 de 7 completadas")) throw std::runtime_error(phone.Describe());
        phone.Advance(3);
        link = phone.ResetLinkOf("sofia");
        // Goes to the sandbox directly, so the phone's clock doesn't step back with it.
        sandbox.PassTime(std::chrono::minutes(-1)); // it doesn't matter whose tokens expire later
    }
    AppOnPhone phone{sandbox};
    std::string link;
};

TEST_F(SomebodyElsesLink, BringsTheirOwnDashboard) {
    phone.device.links.opened.Fire(link);
    EXPECT_TRUE(phone.WaitFor("7 lecciones")) << phone.Describe();
}

TEST_F(SomebodyElsesLink, NeverLeavesThePageBeforeToThem) {
    // Together these fail all three attempts of `everyAttempt`: one here and 3 - 1 = 2 below. The
    // delay of a second keeps the first one open, so the touch half a second after the link still
    // meets the wait.
    sandbox.Next("/dashboard", {.status = 500, .delay = std::chrono::seconds(1)});
    sandbox.Next("/dashboard", {.status = 500, .times = everyAttempt - 1});
    phone.device.links.opened.Fire(link);
    phone.Advance(0.5f);
    EXPECT_ANY_THROW(phone.Tap("Menu"));                         // the spinner lies above it
    // The retry notice has to take touches although input was switched off while the dashboard was
    // loading.
    phone.container.Get<UI::TavroEventSystem>()->DisableInput(); // as a lesson on its way back does

    ASSERT_TRUE(phone.WaitFor("Reintentar")) << phone.Describe();
    phone.Advance(0.5f);
    // Three more failures use up the first retry as well, so the notice has to come a second time.
    // The second retry finds no prepared failure left and gets the dashboard.
    sandbox.Next("/dashboard", {.status = 500, .times = everyAttempt});
    phone.Tap("Reintentar");
    // Without this second the wait below could be satisfied by the notice that was just touched.
    phone.Advance(1);
    ASSERT_TRUE(phone.WaitFor("Reintentar")) << phone.Describe();
    phone.Advance(0.5f);
    phone.Tap("Reintentar");
    EXPECT_TRUE(phone.WaitFor("7 lecciones")) << phone.Describe();
    phone.Advance(4);
    // The same touch that threw before has to get through now, which shows that nothing was left
    // lying above the page.
    phone.Tap("Menu");
    EXPECT_TRUE(phone.WaitFor("Ajustes")) << phone.Describe();
}

TEST_F(AccountJourney, ALinkOnTheLevelTestBringsItsLearnersOwn) {
    // Taken whole, because its last sentence also stands in Julia's text and wouldn't tell the two
    // pages apart.
    std::string ofTheirs = "Cinco lecciones cortas en dos días. Tu avance se guarda.";
    AppOnPhone phone(sandbox);
    phone.LogIn("bruno");
    ASSERT_TRUE(phone.WaitFor(ofTheirs)) << phone.Describe();
    phone.device.links.opened.Fire(phone.ResetLinkOf("julia"));
    EXPECT_TRUE(phone.WaitFor("Seis partes cortas. Tu avance se guarda.")) << phone.Describe();
    EXPECT_TRUE(phone.WaitFor("Hola, Julia")) << phone.Describe();
    phone.Advance(1);
    // Finding Julia's texts doesn't prove that Bruno's page is gone, so it is looked for
    // separately.
    EXPECT_FALSE(phone.Sees(ofTheirs));
    phone.Tap("Empezar");
    EXPECT_TRUE(phone.Errors().empty());
}

TEST_F(AccountJourney, TheNetworkComesBack) {
    sandbox.Stop();
    AppOnPhone phone(sandbox);
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Reintentar", 30)) << phone.Describe();
    EXPECT_TRUE(phone.Sees("No hay conexión"));
    // Must exist even though no request got through yet. It is kept to show that the retry begins
    // a new session.
    std::string session = *phone.Preferences().sessionId.Get();
    // Set to the opposite of what is expected below, so that the check can tell a reset from a
    // value that was never touched.
    phone.Preferences().useProxy.Set(true);

    sandbox.Start();
    phone.Tap("Reintentar");
    ASSERT_TRUE(phone.WaitFor("Empezar")) << phone.Describe();
    EXPECT_FALSE(phone.Sees("Reintentar"));
    EXPECT_FALSE(phone.Preferences().useProxy.Get());
    EXPECT_NE(*phone.Preferences().sessionId.Get(), session);
    std::vector<std::string> paths;
    for (auto& request : sandbox.Requests())
        paths.push_back(request.path);
    // ElementsAre wants exactly these in this order. What the phone sent while the sandbox was
    // stopped isn't among them, so the list shows the retry alone: the configuration first, then
    // both languages.
    EXPECT_THAT(paths, ElementsAre("/config", "/content/localizations/v1.0/en.mo",
                                   "/content/localizations/v1.0/es.mo"));
}

TEST_F(AccountJourney, TheFirstQuestionLeadsBack) {
    AppOnPhone phone(sandbox);
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Empezar"));
    phone.Advance(1);
    phone.Tap("Empezar");
    ASSERT_TRUE(phone.WaitFor("¿Para qué quieres aprender inglés?"));
    phone.Advance(1);
    phone.Tap("Back");
    phone.Advance(1);
    EXPECT_TRUE(phone.Sees("Ya tengo una cuenta")) << phone.Describe();
    // Looking at the first question and going back may not count as having filled in the
    // questionnaire.
    EXPECT_FALSE(phone.Preferences().questionnaireCompleted.Get());
    EXPECT_EQ(phone.Preferences().questionnaireHistory.Get(), "");

    // The question is nowhere to go back to.
    phone.Tap("Ya tengo una cuenta");
    phone.Advance(1);
    phone.Tap("IconButtonBasicSmallBack");
    phone.Advance(1);
    EXPECT_TRUE(phone.Sees("Empezar")) << phone.Describe();
}

TEST_F(AccountJourney, ATesterSkipsTheQuestionnaire) {
    sandbox.SetFlag("disable-questionnaire", true);
    AppOnPhone phone(sandbox);
    // The build has to be described before `Open`. Its domain for test accounts returns in the
    // address checked below.
    phone.Build(R"({"version": "v1.0.0", "bundleIdentifier": "app.tavro.dev",
                    "testAccountDomain": "test.tavro.example", "testAccountPassword": "only-for-tests"})");
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Empezar"));
    phone.Advance(2);
    phone.Preferences().studySchedule.Set(1);
    phone.Tap("Empezar");
    ASSERT_TRUE(phone.WaitFor("Tu prueba de nivel")) << phone.Describe();
    EXPECT_NE(phone.ActiveScene(), Scene::SignupScene);
    // A missing address becomes a text that can't match, so the check fails with a message instead
    // of reading an empty optional.
    EXPECT_THAT(phone.Preferences().lastKnownEmail.Get().value_or(""),
                testing::MatchesRegex("abtester_[A-Z0-9]{8}@test.tavro.example"));

    // `at` throws if nothing was saved, which fails the test at the cause. The answers checked
    // here were never given on the screen, so the app had to fill them in.
    auto saved = sandbox.Requests("/questionnaire-state").at(0).body;
    EXPECT_THAT(saved, AllOf(HasSubstr(R"("practiseDaysPerWeek":5)"), HasSubstr(R"("months":6)"),
                             HasSubstr(R"("programEndDate":"2024-11-05")")));
}

} // namespace
} // namespace Tavro
