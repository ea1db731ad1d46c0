/*
 * Plays logging in on a phone against a sandbox backend and checks what is on screen, which
 * requests came in and what LoginState holds. Each test gets a fresh fixture whose phone is not
 * yet open and shares the sandbox with the learner. Builds and stored values are set before Open,
 * failures before the touch that meets them, and time has to be advanced before a result can show.
 * ResetSheet extends the fixture and starts with the popup for a forgotten password open.
 */
#include "AppOnPhone.h"

#include "core/log/LogCapture.h"
#include "engine/device/Links.h"
#include "session/state/LoginState.h"

#include <fstream>

namespace Tavro {
namespace {

using testing::Each;
using testing::HasSubstr;
using testing::Not;

constexpr auto logIn = "Iniciar sesión";

struct Login : testing::Test {
    // Comes first because the learner and the phone are made from it; it is also destroyed after
    // them.
    Sandbox sandbox;
    Sandbox::Learner lucia = sandbox.LearnerNamed("lucia");
    AppOnPhone phone{sandbox};
};

TEST_F(Login, TheButtonWaitsForTwoValidFields) {
    struct Case {
        const char* email;
        const char* password;
        bool works;
    };
    // An address needs the dot after the @, a password eight characters. They are counted as
    // characters, not bytes: "ññññ" has eight bytes in UTF-8 but only four characters, so it must
    // not pass.
    for (auto& [email, password, works] :
         {Case{"a@b", "12345678", false}, Case{"a@b.c", "1234567", false}, Case{"a@b.c", "12345678", true},
          Case{"a@b.c", "ññññ", false}, Case{"a@b.c", "ññññññññ", true}}) {
        // A new phone for each case, so that nothing typed in one is left over in the next.
        AppOnPhone fresh(sandbox);
        fresh.Open();
        fresh.FillLogin(email, password);
        EXPECT_EQ(fresh.Works(logIn), works) << email << " " << password;
    }
}

/// The phone's keyboard covers the button.
TEST_F(Login, EnterLogsInOnceThePasswordIsComplete) {
    phone.Open();
    phone.FillLogin(lucia.email, "sol-de");
    phone.Press(Engine::Key::Enter);
    // Gives a request the time to arrive; without it the check for none would prove nothing.
    // "sol-de" has six characters, two too few.
    phone.Advance(1);
    EXPECT_TRUE(sandbox.Requests("/login").empty());
    phone.Fill("Contraseña", lucia.password);
    phone.Press(Engine::Key::Enter);
    EXPECT_TRUE(phone.WaitFor("Inglés para viajar")) << phone.Describe();
}

TEST_F(Login, TheKnownAddressIsFilledInAlsoForDevelopers) {
    phone.Build(R"({"version": "v1.0.0", "bundleIdentifier": "app.tavro.dev", "isDebugMode": true,
                    "testAccountDomain": "test.tavro.example", "testAccountPassword": "only-for-tests"})");
    // Has to be stored before Open, to be there when the app starts. The build also has settings
    // for test accounts, and the known address must win over them.
    phone.device.store.Set("LastKnownEmail", lucia.email);
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Ya tengo una cuenta"));
    phone.Advance(1);
    phone.Tap("Ya tengo una cuenta");
    phone.Advance(1);
    EXPECT_TRUE(phone.Sees(lucia.email)) << phone.Describe();
}

TEST_F(Login, ADebugBuildFillsInAnAccountOfTheSandbox) {
    // These are the settings from the source tree, so the test also breaks when they and the
    // accounts of the sandbox no longer match. Nothing is typed here: the button can only work if
    // the app has filled in both fields.
    std::ifstream settings(TAVRO_SOURCE_DIR "/sandbox/builds/debug/settings/BuildSettings.json");
    phone.Build({std::istreambuf_iterator(settings), {}});
    phone.Open();
    ASSERT_TRUE(phone.WaitFor("Ya tengo una cuenta"));
    phone.Advance(1);
    phone.Tap("Ya tengo una cuenta");
    phone.Advance(1);
    phone.Tap(logIn);
    EXPECT_TRUE(phone.WaitFor("Inglés para viajar")) << phone.Describe();
}

TEST_F(Login, WrongPasswordsAndFailuresAreToldApart) {
    phone.Open();
    // Starts before the password is typed, so that the whole attempt is captured.
    LogCapture log;
    phone.FillLogin(lucia.email, "not-her-password");
    // Keeps the first request on its way while the second tap lands.
    phone.Preferences().debugNetworkDelay.Set(500);
    phone.Tap(logIn);
    phone.TapAt({0, -132}); // the same button
    ASSERT_TRUE(phone.WaitFor("No pudimos iniciar tu sesión")) << phone.Describe();
    EXPECT_FALSE(phone.Sees("Algo falló"));
    EXPECT_LE(sandbox.Requests("/login").size(), size_t(everyAttempt)); // the second tap sent nothing
    phone.Preferences().debugNetworkDelay.Clear();
    phone.Advance(1);
    phone.Tap("Aceptar");
    phone.Advance(1);

    // Has to cover the retries too. The wrong password is still in the field, so a retry that got
    // the usual answer would bring up the other message.
    sandbox.Next("/login", {.status = 500, .times = everyAttempt});
    phone.Tap(logIn);
    ASSERT_TRUE(phone.WaitFor("Algo falló"));
    EXPECT_FALSE(phone.Sees("No pudimos iniciar tu sesión"));
    EXPECT_TRUE(phone.Sees(lucia.email));
    // Each also holds for an empty list, so the check below means something only if there are
    // messages.
    EXPECT_FALSE(log.Messages().empty());
    EXPECT_THAT(log.Messages(), Each(Not(HasSubstr("not-her-password"))));
}

TEST_F(Login, ADashboardThatFailsLeavesAButtonThatWorks) {
    phone.Open();
    phone.FillLogin(lucia.email + " ", lucia.password); // keyboards add a blank to what they suggest
    // Logging in itself succeeds, only what follows fails. The failures are used up by the first
    // tap, so the second one gets through.
    sandbox.Next("/dashboard", {.status = 500, .times = everyAttempt});
    phone.Tap(logIn);
    ASSERT_TRUE(phone.WaitFor("Algo falló")) << phone.Describe();
    phone.Advance(1);
    phone.Tap("Aceptar");
    phone.Advance(1);
    phone.Tap(logIn);
    EXPECT_TRUE(phone.WaitFor("Inglés para viajar")) << phone.Describe();
}

TEST_F(Login, NobodyGoesBackWhileTheDashboardIsOnItsWay) {
    phone.Open();
    phone.FillLogin(lucia.email, lucia.password);
    phone.Tap(logIn);
    auto& login = *phone.container.Get<LoginState>();
    // Stops as soon as she is logged in, while the dashboard is still being fetched.
    ASSERT_TRUE(phone.AdvanceUntil([&] { return login.IsLoggedIn(); }));
    // Five taps with 0.4 after each cover 2.0 in all, so they are spread over the wait and not
    // just its first moment.
    for (int tap = 0; tap < 5; ++tap) {
        phone.TapAt({-161, 334}); // the arrow
        phone.Advance(0.4f);
    }
    ASSERT_TRUE(phone.WaitFor("Inglés para viajar"));
    EXPECT_TRUE(login.IsLoggedIn());
}

TEST_F(Login, ALinkThatFailsLeavesAButtonThatWorks) {
    phone.Open();
    phone.FillLogin(lucia.email, "not-her-password");
    phone.Tap(logIn);
    ASSERT_TRUE(phone.WaitFor("No pudimos iniciar tu sesión"));
    phone.Advance(1);
    phone.Tap("Aceptar");
    phone.Advance(1);
    phone.Tap("¿Olvidaste tu contraseña?");
    phone.Advance(0.5f);
    phone.Tap("Enviarme el enlace");
    ASSERT_TRUE(phone.WaitFor("Revisa tu correo"));
    phone.Advance(1);
    phone.Tap("Aceptar");
    phone.Advance(1);
    sandbox.Next("/dashboard", {.status = 500, .times = everyAttempt});
    // Stands for opening the link from the mail. It logs her in, but the dashboard fails, which
    // leaves her with the offer to log out.
    phone.device.links.opened.Fire(sandbox.ResetLink(lucia.email));
    ASSERT_TRUE(phone.WaitFor("Cerrar sesión")) << phone.Describe();
    phone.Advance(0.5f);
    phone.Tap("Cerrar sesión");
    phone.Advance(1);
    phone.Tap("Ya tengo una cuenta");
    phone.Advance(1);
    phone.Fill("Contraseña", "nor-this-one");
    // The first attempt has sent a login request too; if it were still listed, the last check
    // would pass without the second tap.
    sandbox.ForgetRequests();
    phone.Tap(logIn);
    phone.Advance(1);
    EXPECT_FALSE(sandbox.Requests("/login").empty());
}

TEST_F(Login, WhoeverComesNextStartsAfresh) {
    phone.Build(R"({"version": "v1.0.0", "bundleIdentifier": "app.tavro"})");
    phone.Open();
    phone.FillLogin(lucia.email, lucia.password);
    phone.Tap(logIn);
    ASSERT_TRUE(phone.WaitFor("Inglés para viajar"));
    phone.Advance(2);
    for (auto* way : {"Menu", "Ajustes", "Cerrar sesión"}) {
        phone.Tap(way);
        phone.Advance(0.5f);
    }
    ASSERT_TRUE(phone.WaitFor("Empezar")) << phone.Describe();
    // The start page alone would not show that the state behind it has been cleared.
    EXPECT_FALSE(phone.container.Get<LoginState>()->IsLoggedIn());
    phone.Advance(2);
    EXPECT_EQ(sandbox.Requests("/feature/").size(), 0u); // a production build asks for none
}

// ---- The sheet for a forgotten password

struct ResetSheet : Login {
    void SetUp() override {
        phone.Open();
        // Leads to the login page with both fields blank.
        phone.FillLogin("", "");
        phone.Tap("¿Olvidaste tu contraseña?");
        phone.Advance(0.5f);
        // Measured after the sheet has had time to come up, since Lifted counts from here.
        rest = Height();
    }
    /// Of the send button above its place at rest, as a share of the screen.
    float Lifted() { return (Height() - rest) / phone.stage.CanvasSize().y; }
    // Greater is higher. On a canvas 1000 high, a button that rises from 300 to 700 is lifted by
    // (700 - 300) / 1000 = 0.4, the same measure as the keyboard's height.
    float Height() {
        return phone.Root()
            .FindChild("PopoverForgotPassword")
            ->FindChild("ButtonText")
            ->rect.CanvasCentre()
            .y;
    }
    float rest = 0;
};

TEST_F(ResetSheet, KeepsAboveTheKeyboard) {
    auto& keyboard = phone.device.keyboard.height;
    keyboard.Set(0.4f);
    phone.Advance(0.1f);
    EXPECT_GT(Lifted(), 0.1f);
    phone.Advance(0.2f);
    EXPECT_NEAR(Lifted(), 0.4f, 0.001f);
    keyboard.Set(0);
    phone.Advance(0.3f);
    EXPECT_NEAR(Lifted(), 0, 0.001f);

    keyboard.Set(0.4f);
    phone.Advance(0.1f);
    float before = Lifted();
    // The keyboard changes while the sheet is still moving. The sheet has to turn from where it
    // is, not from where it was heading.
    keyboard.Set(0.3f);
    phone.Advance();
    EXPECT_NEAR(Lifted(), before, 0.05f); // no jump
    phone.Advance(0.2f);
    EXPECT_NEAR(Lifted(), 0.3f, 0.001f);
}

TEST_F(ResetSheet, LosesTheFieldWithTheKeyboard) {
    EXPECT_FALSE(phone.Works("Enviarme el enlace"));
    phone.Fill("Correo electrónico", lucia.email);
    EXPECT_TRUE(phone.Works("Enviarme el enlace"));
    phone.device.keyboard.height.Set(0.4f);
    phone.Advance(0.3f);
    phone.Press(Engine::Key::Enter);
    phone.Advance(1);
    // The address is valid and the button works, yet Enter sends nothing here, unlike on the login
    // page.
    EXPECT_TRUE(sandbox.Requests("/forgot-password").empty());
    phone.device.keyboard.height.Set(0);
    phone.Advance(0.3f);
    EXPECT_FALSE(phone.stage.input.focus.Get());
}

TEST_F(ResetSheet, ClosedItStaysDown) {
    phone.TapAt({0, 380});
    phone.Advance(0.5f);
    float hidden = Height();
    phone.device.keyboard.height.Set(0.4f);
    phone.Advance(0.3f);
    // Exactly equal, because a closed sheet must not follow the keyboard at all.
    EXPECT_EQ(Height(), hidden);
}

TEST_F(ResetSheet, WithoutAConnectionNoAddressIsCalledUnknown) {
    phone.Fill("Correo electrónico", lucia.email);
    // Stopped only now, so that sending the address is what fails.
    sandbox.Stop();
    phone.Tap("Enviarme el enlace");
    EXPECT_TRUE(phone.WaitFor("No hay conexión")) << phone.Describe();
}

TEST_F(ResetSheet, AnUnknownAddressIsNamedAsTyped) {
    // The tag has to appear as typed; read as markup, it would vanish from the sentence.
    phone.Fill("Correo electrónico", "nadie<b>@correo.com");
    phone.Tap("Enviarme el enlace");
    ASSERT_TRUE(phone.WaitFor("No lo encontramos")) << phone.Describe();
    EXPECT_TRUE(
        phone.Sees("No hay ninguna cuenta con el correo nadie<b>@correo.com. Revisa que esté bien escrito."))
        << phone.Describe();
}

} // namespace
} // namespace Tavro
