/*
 * Signs learners up against a sandbox backend and checks what the app reports, sends and keeps.
 * The fixture opens the app on an Android phone and fills in a name. Its callbacks write what they
 * hear into one list, so a test can compare outcomes and their order. SignUp supplies the email
 * and password, starts the handler and moves the clock on before the test looks. The last two
 * groups check the end date of a finished questionnaire's plan and the way out of an unfinished
 * one.
 */
#include "AppOnPhone.h"

#include "core/services/ServiceRecorder.h"
#include "core/util/Errors.h"
#include "model/service/Questionnaire.h"
#include "onboarding/account/FinishedQuestionnaire.h"
#include "onboarding/account/SignupHandler.h"
#include "onboarding/account/SignupState.h"
#include "session/AuthenticateUser.h"
#include "session/state/LoginState.h"
#include "ui/screens/PopupCanvas.h"

namespace Tavro {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

struct Signup : testing::Test {
    Signup() {
        // Has to be set before Open, so that the app starts as one on a phone.
        phone.device.platform.kind = Engine::PlatformKind::Android; // only phones tell the outside services
        phone.Open();
        services().Answer("VerifyGooglePlayServicesAvailability", 0);
        EXPECT_TRUE(phone.WaitFor("Empezar")) << phone.Describe();
        // Each outcome leaves its own word in heard: "logged in" for an account that was entered,
        // "completed" for a new one, and "exists" with the email through the flow below.
        handler().SetData({.onLoggedIn = {owner, [this] { heard.push_back("logged in"); }},
                           .signupCompleted = {owner, [this] { heard.push_back("completed"); }}});
        handler().accountExistsFlow.Set(owner,
                                        [this](std::string email) { heard.push_back("exists " + email); });
        typed().SetSignupName("Mariana");
        typed().questionnaireVersion = "1";
    }
    ServiceRecorder& services() { return *phone.container.Get<ServiceRecorder>(); }
    UI::SignupHandler& handler() { return *phone.container.Get<UI::SignupHandler>(); }
    SignupState& typed() { return *phone.container.Get<SignupState>(); }

    // Uses the name from the constructor. The six seconds on the clock let the requests and their
    // retries finish, so heard can be read right after the call.
    void SignUp(const std::string& email, const std::string& password) {
        typed().SetSignupEmail(email);
        typed().password = password;
        handler().TryToSignup({owner, [this] { heard.push_back("continued"); }});
        phone.Advance(6);
    }

    // Declared before the phone, which is built from it and is destroyed first.
    Sandbox sandbox;
    AppOnPhone phone{sandbox};
    struct Owner : Engine::Trackable {
    } owner;
    std::vector<std::string> heard;
};

TEST_F(Signup, MakesAnAccountAndGoesOn) {
    phone.Preferences().pdRaffleOn.Set(2);
    // Opening the app has already made calls to the services, so the count taken here lets the
    // loop below look at those of the sign-up alone.
    size_t known = services().Calls().size();
    SignUp("mariana@correo.com", "mango-y-sal");
    // ElementsAre also checks the order: the account is reported as completed before the caller's
    // own continuation runs.
    EXPECT_THAT(heard, ElementsAre("completed", "continued"));
    std::vector<std::string> told;
    for (size_t i = known; i < services().Calls().size(); i++) {
        auto& call = services().Calls()[i];
        if (call.operation == "LogCustomEvent" || call.operation == "SendEvent") told.push_back(call.service);
    }
    EXPECT_THAT(told, ElementsAre("Braze", "AppsFlyer"));
    EXPECT_TRUE(phone.container.Get<LoginState>()->IsLoggedIn());
    // The typed name is cleared once the account exists, while the version of the questionnaire
    // stays.
    EXPECT_EQ(typed().SignupName().Get(), Model::Text());
    EXPECT_EQ(typed().questionnaireVersion, "1");

    auto sent = sandbox.Requests("/signup").at(0);
    EXPECT_THAT(sent.body, HasSubstr(R"("firstname":"Mariana")"));
    // The value 2 set in pdRaffleOn at the start of the test reaches the backend as this header.
    EXPECT_EQ(sent.Header("X-Tavro-RafflePD"), "v1v2");

    // Who has an account needs no other.
    SignUp("mariana@correo.com", "mango-y-sal");
    EXPECT_EQ(sandbox.Requests("/signup").size(), 1u);
    EXPECT_EQ(heard.back(), "continued");

    handler().UpdateName("Ana María", {owner, [this] { heard.push_back("renamed"); }});
    phone.Advance(1);
    EXPECT_EQ(heard.back(), "renamed");
    EXPECT_EQ(phone.container.Get<LoginState>()->GetUserName(), "Ana María");
}

TEST_F(Signup, WithoutAPasswordNothingBegins) {
    handler().SetData({.overlay = phone.container.Get<UI::PopupCanvas>()->Parent()});
    typed().SetSignupEmail("mariana@correo.com");
    // No password was typed, so the call throws to its caller. The handler must not stay busy
    // after that, or the learner could not try again.
    EXPECT_ANY_THROW(handler().TryToSignup({}));
    EXPECT_FALSE(handler().IsBusy());
    phone.Advance(1);
    phone.Tap("Empezar"); // no spinner lies above it
}

TEST_F(Signup, AnAccountWithThisPasswordIsEntered) {
    auto lucia = sandbox.LearnerNamed("lucia");
    SignUp(lucia.email, lucia.password);
    // Signing up with the right password of an existing account becomes a login: neither
    // "completed" nor "continued" is heard.
    EXPECT_THAT(heard, ElementsAre("logged in"));
    ASSERT_TRUE(phone.WaitFor("Inglés para viajar")) << phone.Describe();
}

TEST_F(Signup, AnAccountWithAnotherPasswordIsOfferedAMail) {
    auto lucia = sandbox.LearnerNamed("lucia");
    SignUp(lucia.email, "not-her-password");
    // With another password the handler only reports the email through accountExistsFlow and lets
    // nobody in.
    EXPECT_THAT(heard, ElementsAre("exists " + lucia.email));
}

TEST_F(Signup, AGatewayWithoutABackendIsNoWrongPassword) {
    auto lucia = sandbox.LearnerNamed("lucia");
    for (int status : {502, 503, 504}) {
        SCOPED_TRACE(status);
        sandbox.Next("/login", {.status = status, .times = 3});
        SignUp(lucia.email, lucia.password);
        EXPECT_TRUE(phone.Sees("No hay conexión")) << phone.Describe();
        // The list is not emptied between rounds, so a word heard after any of the three statuses
        // would fail the test. In particular "exists" must not come, since it would blame the
        // password.
        EXPECT_TRUE(heard.empty());
        phone.Tap("Aceptar");
        phone.Advance(1);
    }
}

TEST_F(Signup, AFailureAfterTheLoginIsNoWrongPassword) {
    auto lucia = sandbox.LearnerNamed("lucia");
    // The login itself is answered as usual and only the dashboard fails, so the error has to be a
    // general one and not the offer made for a wrong password.
    sandbox.Next("/dashboard", {.status = 500, .times = 3});
    SignUp(lucia.email, lucia.password);
    EXPECT_TRUE(phone.WaitFor("Algo falló")) << phone.Describe();
    EXPECT_TRUE(heard.empty());
}

TEST_F(Signup, AProductionBuildMakesNoTestAccounts) {
    std::string reason;
    // Called directly and not through TryToSignup. The refusal comes through the second callback
    // as an exception, and no request may have left the phone.
    handler().HandleEmailSignup({owner, [this] { heard.push_back("completed"); }},
                                {owner, [&](std::exception_ptr error) { reason = MessageOf(error); }});
    phone.Advance(1);
    EXPECT_EQ(reason, "This build has no test accounts");
    EXPECT_TRUE(sandbox.Requests("/signup").empty());
}

TEST(FinishedQuestionnaire, ThePlanEndsOnTheLastDayBeforeTheMonthsAreOver) {
    Engine::TestClock clock;
    struct Case {
        Engine::DateTime now;
        int schedule;
        Model::Date end;
    };
    for (auto& [now, schedule, end] :
         {Case{{2024, 5, 6, 12}, 1, {2024, 11, 5}}, Case{{2024, 5, 31, 12}, 0, {2025, 2, 27}},
          Case{{2024, 5, 6, 12}, 7, {2024, 5, 5}}}) {
        clock.SetUtc(now.AsUtc());
        auto state = FinishQuestionnaire(R"({"state":{"finished":true},"userLevel":"basic"})", "a@b.c", "Ana",
                                         schedule, clock)
                         ->state;
        EXPECT_EQ(state->programEndDate, end);
        EXPECT_EQ(state->finishedTimestamp,
                  Model::DateTime({now.year, now.month, now.day}, 0).date.ToString() + "T12:00:00Z");
    }
}

// ---- A questionnaire that was left

TEST(LeavingTheQuestionnaire, AsksWhoIsSignedIn) {
    Sandbox sandbox;
    AppOnPhone phone(sandbox);
    phone.Build(debugBuild);
    phone.LogIn("elena");
    ASSERT_TRUE(phone.WaitFor("¿Para qué quieres aprender inglés?")) << phone.Describe();
    phone.Advance(1);
    // Back only asks. Staying returns to the same question, so a second Back is needed before the
    // learner can leave.
    phone.Tap("Back");
    phone.Advance(1);
    EXPECT_TRUE(phone.Sees(
        "Entraste como elena.paz@correo.com. Si sales, cerraremos tu sesión y empezarás de nuevo."))
        << phone.Describe();
    phone.Tap("Seguir respondiendo");
    phone.Advance(1);
    EXPECT_TRUE(phone.Sees("¿Para qué quieres aprender inglés?"));
    phone.Tap("Back");
    phone.Advance(1);
    phone.Tap("Salir");
    phone.Advance(1);
    EXPECT_FALSE(phone.container.Get<LoginState>()->IsLoggedIn());
    // Leaving must also drop the stored token, or the next start could sign the learner in again.
    EXPECT_EQ(phone.Preferences().refreshToken.Get(), "");
}

} // namespace
} // namespace Tavro
