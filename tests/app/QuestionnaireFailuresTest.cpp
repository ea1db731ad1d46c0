#include "NewLearner.h"

#include "core/log/LogCapture.h"
#include "engine/device/Links.h"
#include "model/service/User.h"
#include "session/state/LoginState.h"
#include "ui/widgets/Progress.h"

namespace Tavro {
namespace {

using testing::Each;
using testing::HasSubstr;
using testing::Not;

constexpr int everyAttempt = 3;
constexpr auto debugBuild =
    R"({"version": "v1.0.0", "bundleIdentifier": "app.tavro.dev", "isDebugMode": true})";
constexpr auto password = "una-clave-larga";

/// Goes on with a questionnaire that was begun on another day.
struct ResumingHands : QuestionnaireHands {
    explicit ResumingHands(AppOnPhone& phone) : QuestionnaireHands(phone) { pictures = "resumed-"; }

    /// Opens the app at the last of these pages.
    void Resume(const std::string& pages, const std::string& email = "lucia@example.com") {
        phone.device.store.Set("KeyQuestionnaireMemory", R"({"visitedQuestionIds":[)" + pages +
                                                             R"(],"user":"{\"email\":\")" + email +
                                                             R"(\",\"firstName\":\"Lucía\"}"})");
        phone.Open();
    }
    /// The shortest road.
    void AnswerUpToSignup() {
        Choose("¿Para qué quieres aprender inglés?", "Para viajar");
        Choose("Vas a hablar desde el primer día", "Continuar");
        Choose("¿Entiendes esta frase?", "No");
        Choose("¿Y esta?", "No");
        Choose("Empezamos por el principio", "Es mi primera vez");
        Choose("¿Hasta dónde quieres llegar?", "A conversar sin miedo");
        Touch("Continuar");
        Choose("Elige tu plan", "2 días por semana");
        Touch("Continuar");
        Choose("Este es tu plan", "Me gusta");
    }
    void TypeIdentity() {
        Enter("¿Cómo te llamas?", "Nombre", "Lucía", "Continuar");
        Enter("¿Cuál es tu correo?", "Correo electrónico", "lucia@example.com", "Continuar");
        Enter("Crea tu contraseña", "Contraseña", password, "Crear mi cuenta");
    }
    /// From the account on.
    void AnswerTheEnd() {
        Arrive("Tu programa funciona");
        ASSERT_TRUE(phone.AdvanceUntil([&] { return phone.Works("Continuar"); }, 20));
        phone.Tap("Continuar");
        Choose("Lucía, tu camino al inglés empieza hoy", "Empezar mi programa");
    }
    void ResumeAtPassword(const std::string& email = "lucia@example.com") {
        Resume("1,2,3,4,5,8,9,12,13,16,17,18,19", email);
        Arrive("Crea tu contraseña");
    }
    void SignUp(const std::string& with = password) {
        phone.Fill("Contraseña", with);
        phone.Advance(0.5f);
        phone.Tap("Crear mi cuenta");
    }
    /// Closes what has this title.
    void Close(const char* title, const char* button = "Aceptar") {
        ASSERT_TRUE(phone.WaitFor(title, 30)) << phone.Describe();
        phone.Advance(1);
        phone.Tap(button);
        phone.Advance(1);
    }
    float Bar() {
        return phone.Root().FindChild("ProgressPrimaryHorizontal")->Get<UI::ProgressBase>()->Progress();
    }
    bool SignedIn() { return phone.container.Get<LoginState>()->IsLoggedIn(); }
};

struct ResumedQuestionnaire : testing::Test, ResumingHands {
    ResumedQuestionnaire() : ResumingHands(device) {}

    Sandbox sandbox;
    AppOnPhone device{sandbox};
};

// ---- The start

TEST_F(NewLearner, CanStartAgainAfterAFailure) {
    ResumingHands hands(phone);
    sandbox.Next("/get-questionnaire", {.status = 500, .times = everyAttempt});
    phone.Tap("Empezar");
    hands.Close("Algo falló");
    sandbox.Stop();
    phone.Tap("Empezar");
    hands.Close("No hay conexión");
    sandbox.Start();
    phone.Tap("Empezar");
    Arrive("¿Para qué quieres aprender inglés?");
}

TEST_F(ResumedQuestionnaire, TriesToGoOnUntilItCan) {
    sandbox.Next("/get-questionnaire", {.status = 500, .times = everyAttempt});
    Resume("1,2,3,4,5,8");
    Close("Algo falló", "Reintentar");
    Arrive("Empezamos por el principio");
}

TEST_F(NewLearner, WhoseAnswerLeadsNowhereCanGiveAnother) {
    sandbox.Next("/get-questionnaire", {.status = 200, .body = R"({"questionnaire":{"id":"1",
        "initialQuestion":1,"questions":[
            {"id":1,"contents":[{"type":"title","text":"Elige"}],
             "options":[{"id":1,"description":"Nada","followUpQuestion":7},
                        {"id":2,"description":"Algo","followUpQuestion":2}]},
            {"id":2,"contents":[{"type":"title","text":"Bien"}]}]},"state":{}})"});
    phone.Tap("Empezar");
    Choose("Elige", "Nada");
    ResumingHands(phone).Close("Algo falló");
    EXPECT_THAT(phone.Preferences().questionnaireHistory.Get(), Not(HasSubstr("Nada")));
    Choose("Elige", "Algo");
    Arrive("Bien");
}

TEST_F(NewLearner, GoesOnWithoutANetworkUntilTheAccount) {
    ResumingHands hands(phone);
    phone.Tap("Empezar");
    Arrive("¿Para qué quieres aprender inglés?");
    sandbox.Stop();
    hands.AnswerUpToSignup();
    hands.TypeIdentity();
    hands.Close("No hay conexión");
    sandbox.Start();
    phone.Tap("Crear mi cuenta");
    Arrive("Tu calendario");
}

// ---- The account

TEST_F(ResumedQuestionnaire, SignsUpAfterAFailure) {
    ResumeAtPassword();
    sandbox.Next("/signup", {.status = 500, .times = everyAttempt});
    SignUp();
    Close("Algo falló");
    EXPECT_FALSE(SignedIn());
    phone.Tap("Crear mi cuenta");
    Arrive("Tu calendario");
    EXPECT_THAT(sandbox.Requests("/signup").back().body,
                AllOf(HasSubstr("lucia@example.com"), HasSubstr("Lucía")));
}

// The questionnaire goes on where the account's isn't finished.
TEST_F(ResumedQuestionnaire, EntersAnAccountWithThisPassword) {
    for (auto [learner, next] : {std::pair("lucia", "Inglés para viajar"), {"elena", "Tu calendario"}}) {
        auto known = sandbox.LearnerNamed(learner);
        AppOnPhone other(sandbox);
        ResumingHands hands(other);
        hands.ResumeAtPassword(known.email);
        hands.SignUp(known.password);
        hands.Arrive(next);
        EXPECT_TRUE(hands.SignedIn());
    }
}

TEST_F(ResumedQuestionnaire, OffersAMailForAnotherPassword) {
    auto lucia = sandbox.LearnerNamed("lucia");
    ResumeAtPassword(lucia.email);
    SignUp();
    Arrive("Enviarme el enlace");
    EXPECT_TRUE(phone.Sees(lucia.email));
    phone.Tap("Enviarme el enlace");
    Close("Revisa tu correo");
    phone.device.links.opened.Fire(sandbox.ResetLink(lucia.email));
    Arrive("Inglés para viajar");
}

TEST_F(ResumedQuestionnaire, KeepsPasswordAndTokensToItself) {
    ResumeAtPassword();
    LogCapture log;
    sandbox.Next("/signup", {.status = 500, .times = everyAttempt});
    SignUp();
    Close("Algo falló");
    phone.Tap("Crear mi cuenta");
    Arrive("Tu programa funciona");

    std::vector<std::string> told = log.Messages();
    told.push_back(phone.Preferences().questionnaireHistory.Get());
    for (auto* path : {"/questionnaire-state", "/send-event"})
        for (auto& request : sandbox.Requests(path))
            told.push_back(request.body);
    EXPECT_GT(sandbox.Requests("/send-event").size(), 3u);
    for (std::string secret : {std::string(password), phone.Preferences().jwtToken.Get(),
                               phone.Preferences().refreshToken.Get()}) {
        ASSERT_FALSE(secret.empty());
        EXPECT_THAT(told, Each(Not(HasSubstr(secret))));
    }
}

// Who has an account without a name is asked for that alone.
TEST_F(ResumedQuestionnaire, AsksForAMissingName) {
    phone.Build(debugBuild);
    phone.LogIn("ines");
    AnswerUpToSignup();
    Arrive("¿Cómo te llamas?");
    sandbox.Next("/update-name", {.status = 500, .times = everyAttempt});
    phone.Fill("Nombre", "Inés");
    phone.Tap("Continuar");
    Close("Algo falló");
    phone.Tap("Continuar");
    Arrive("Tu calendario");
    EXPECT_EQ(phone.container.Get<LoginState>()->GetUserName(), "Inés");
    EXPECT_THAT(sandbox.Requests("/update-name").back().body, HasSubstr("Inés"));
}

// ---- Leaving

TEST_F(NewLearner, LeavesFromTheFirstPageAlsoAfterADetour) {
    phone.Tap("Empezar");
    Choose("¿Para qué quieres aprender inglés?", "Para viajar");
    Arrive("Vas a hablar desde el primer día");
    phone.Tap("Back");
    Arrive("¿Para qué quieres aprender inglés?");
    phone.Tap("Back");
    Arrive("Empezar");
    EXPECT_EQ(phone.Preferences().questionnaireHistory.Get(), "");
    phone.Tap("Empezar");
    Choose("¿Para qué quieres aprender inglés?", "Para viajar");
    Choose("Vas a hablar desde el primer día", "Ya tengo una cuenta");
    Arrive("Empezar");
}

TEST_F(ResumedQuestionnaire, CanBeLeftWhenItDoesNotCome) {
    sandbox.Next("/get-questionnaire", {.status = 500, .times = everyAttempt});
    Resume("1,2,3,4,5,8");
    ASSERT_TRUE(phone.WaitFor("Algo falló"));
    phone.Advance(1);
    phone.TapAt({0, 380}); // beside the popup
    phone.Advance(1);
    phone.Tap("Back");
    Arrive("Empezar");
}

// ---- Closed and opened again

TEST_F(NewLearner, GoesOnWhereTheAppWasClosed) {
    phone.Tap("Empezar");
    Choose("¿Para qué quieres aprender inglés?", "Para viajar");
    Choose("Vas a hablar desde el primer día", "Continuar");
    Choose("¿Entiendes esta frase?", "No");
    Choose("¿Y esta?", "No");
    Choose("Empezamos por el principio", "Es mi primera vez");
    Arrive("¿Hasta dónde quieres llegar?");

    AppOnPhone later(phone);
    ResumingHands hands(later);
    later.Open();
    hands.Arrive("¿Hasta dónde quieres llegar?");
    later.Advance(1);
    EXPECT_NEAR(hands.Bar(), 9 / 23.f, 0.001f);
    later.Tap("Back");
    hands.Arrive("Empezamos por el principio");
    EXPECT_NEAR(hands.Bar(), 8 / 23.f, 0.05f);
}

TEST_F(ResumedQuestionnaire, StaysSignedInBehindTheAccount) {
    ResumeAtPassword();
    SignUp();
    Arrive("Tu programa funciona");

    AppOnPhone later(phone);
    ResumingHands hands(later);
    later.Open();
    hands.Arrive("Tu programa funciona");
    later.Advance(1);
    EXPECT_NEAR(hands.Bar(), 21 / 23.f, 0.001f);
    EXPECT_TRUE(hands.SignedIn());
    EXPECT_TRUE(later.AdvanceUntil([&] { return later.Works("Continuar"); }, 20));
    later.Tap("Back");
    hands.Arrive("Tu calendario");
    later.Tap("Back");
    hands.Arrive("Este es tu plan");
}

// ---- The end

TEST_F(ResumedQuestionnaire, EndsAfterTheLastSaveAndTheDashboardFailed) {
    ResumeAtPassword();
    SignUp();
    Arrive("Tu programa funciona");
    sandbox.Next("/questionnaire-state",
                 {.status = 500, .times = 3 * everyAttempt}); // one is while it goes on
    AnswerTheEnd();
    Close("Algo falló");
    Touch("Empezar mi programa");
    Close("Algo falló");
    EXPECT_EQ(phone.ActiveScene(), Scene::SignupScene);
    sandbox.Next("/dashboard", {.status = 500, .times = everyAttempt});
    Touch("Empezar mi programa");
    Close("Algo falló");
    Touch("Empezar mi programa");
    EXPECT_TRUE(phone.AdvanceUntil([&] { return phone.ActiveScene() != Scene::SignupScene; }, 10));
    EXPECT_THAT(sandbox.Requests("/questionnaire-state").back().body, HasSubstr(R"("finished":true)"));
}

// For developers.
TEST_F(NewLearner, WithoutASignupNothingIsSaved) {
    phone.Preferences().ignoreQuestionnaireSignup.Set(true);
    sandbox.Stop();
    ResumingHands hands(phone);
    phone.Tap("Empezar");
    hands.AnswerUpToSignup();
    hands.TypeIdentity();
    hands.AnswerTheEnd();
    hands.Close("No se creó la cuenta", "Entendido");
    Arrive("Empezar");
}

} // namespace
} // namespace Tavro
