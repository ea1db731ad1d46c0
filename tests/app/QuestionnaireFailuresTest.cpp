#include "NewLearner.h"

#include "core/log/LogCapture.h"
#include "engine/device/Links.h"
#include "session/state/LoginState.h"
#include "ui/widgets/Progress.h"

namespace Tavro {
namespace {

using testing::Each;
using testing::HasSubstr;
using testing::Not;

/// Answers the questionnaire in spite of all.
struct PatientHands : QuestionnaireHands {
    explicit PatientHands(AppStage& phone) : QuestionnaireHands(phone) {
        onArrival = [this] { this->phone.Shot("questionnaire-trouble-" + std::to_string(++page) + ".png"); };
    }

    void Begin() {
        phone.Open();
        Choose("Empezar", "Empezar");
    }
    /// Opens the app at the last of these pages, where it was closed.
    void Resume(const std::string& pages, const std::string& email = "lucia@example.com") {
        phone.device.store.Set("KeyQuestionnaireMemory", R"({"visitedQuestionIds":[)" + pages +
                                                             R"(],"user":"{\"email\":\")" + email +
                                                             R"(\",\"firstName\":\"Lucía\"}"})");
        phone.Open();
    }
    void SignUp() { QuestionnaireHands::SignUp("Lucía", "lucia@example.com"); }
    /// From the account on.
    void AnswerTheEnd() {
        SeeTheProof();
        Choose("Lucía, tu camino al inglés empieza hoy", "Empezar mi programa");
    }
    void ResumeAtPassword(const std::string& email = "lucia@example.com") {
        Resume("10,20,30,40,50,80,90,120,130,160,170,180,190", email);
        Arrive("Crea tu contraseña");
    }
    void EnterPassword(const std::string& password = newPassword) {
        phone.Fill("Contraseña", password);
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

    int page = 0;
};

struct QuestionnaireTrouble : testing::Test, PatientHands {
    QuestionnaireTrouble() : PatientHands(device) {}

    Sandbox sandbox;
    AppOnPhone device{sandbox};
};

// ---- The start

TEST_F(QuestionnaireTrouble, CanBeStartedAgain) {
    sandbox.Next("/get-questionnaire", {.status = 500, .times = everyAttempt});
    Begin();
    Close("Algo falló");
    sandbox.Stop();
    phone.Tap("Empezar");
    Close("No hay conexión");
    sandbox.Start();
    phone.Tap("Empezar");
    Arrive("¿Para qué quieres aprender inglés?");
}

TEST_F(QuestionnaireTrouble, TriesToGoOnUntilItCan) {
    sandbox.Next("/get-questionnaire", {.status = 500, .times = everyAttempt});
    Resume("10,20,30,40,50,80");
    Close("Algo falló", "Reintentar");
    Arrive("Empezamos por el principio");
}

TEST_F(QuestionnaireTrouble, SaysWhenThereIsNoFirstPage) {
    phone.Open();
    Arrive("Empezar");
    for (std::string pages : {"null", "[]", "[null]", R"([{"id":2}])"}) {
        sandbox.Next(
            "/get-questionnaire",
            {.status = 200,
             .body = R"({"state":{},"questionnaire":{"initialQuestion":1,"questions":)" + pages + "}}"});
        phone.Tap("Empezar");
        Close("Algo falló");
    }
    phone.Tap("Empezar");
    Arrive("¿Para qué quieres aprender inglés?");
}

TEST_F(QuestionnaireTrouble, DoesNotWaitForeverForALogin) {
    phone.Open();
    Arrive("Empezar");
    phone.Preferences().refreshToken.Set("of a session that isn't renewed");
    phone.Tap("Empezar");
    EXPECT_FALSE(phone.WaitFor("¿Para qué quieres aprender inglés?", 25));
    EXPECT_TRUE(phone.WaitFor("¿Para qué quieres aprender inglés?", 10));
}

TEST_F(QuestionnaireTrouble, AsksAgainWhenAnAnswerLeadsNowhere) {
    sandbox.Next("/get-questionnaire", {.status = 200, .body = R"({"questionnaire":{"id":"1",
        "initialQuestion":1,"questions":[
            {"id":1,"contents":[{"type":"title","text":"Elige"}],
             "options":[{"id":1,"description":"Nada","followUpQuestion":7},
                        {"id":2,"description":"Algo","followUpQuestion":2}]},
            {"id":2,"contents":[{"type":"title","text":"Bien"}]}]},"state":{}})"});
    Begin();
    Choose("Elige", "Nada");
    Close("Algo falló");
    EXPECT_THAT(phone.Preferences().questionnaireHistory.Get(), Not(HasSubstr("Nada")));
    Choose("Elige", "Algo");
    Arrive("Bien");
}

TEST_F(QuestionnaireTrouble, GoesOnWithoutANetworkUntilTheAccount) {
    Begin();
    Arrive("¿Para qué quieres aprender inglés?");
    sandbox.Stop();
    Take(beginnersRoad);
    SignUp();
    Close("No hay conexión");
    sandbox.Start();
    phone.Tap("Crear mi cuenta");
    Arrive("Tu calendario");
}

// ---- The account

TEST_F(QuestionnaireTrouble, SignsUpAfterAFailure) {
    ResumeAtPassword();
    sandbox.Next("/signup", {.status = 500, .times = everyAttempt});
    EnterPassword();
    Close("Algo falló");
    EXPECT_FALSE(SignedIn());
    phone.Tap("Crear mi cuenta");
    Arrive("Tu calendario");
    EXPECT_THAT(sandbox.Requests("/signup").back().body,
                AllOf(HasSubstr("lucia@example.com"), HasSubstr("Lucía")));
}

// The questionnaire goes on where the account's isn't finished.
TEST_F(QuestionnaireTrouble, EntersAnAccountWithThisPassword) {
    for (auto [learner, next] : {std::pair("lucia", "Inglés para viajar"), {"elena", "Tu calendario"}}) {
        auto known = sandbox.LearnerNamed(learner);
        AppOnPhone other(sandbox);
        PatientHands hands(other);
        hands.ResumeAtPassword(known.email);
        hands.EnterPassword(known.password);
        hands.Arrive(next);
        EXPECT_TRUE(hands.SignedIn());
    }
}

TEST_F(QuestionnaireTrouble, EntersAnAccountOnceItsDashboardIsThere) {
    auto lucia = sandbox.LearnerNamed("lucia");
    ResumeAtPassword(lucia.email);
    sandbox.Next("/dashboard", {.status = 500, .times = everyAttempt});
    EnterPassword(lucia.password);
    Close("Algo falló");
    phone.Tap("Crear mi cuenta");
    Arrive("Inglés para viajar");
}

TEST_F(QuestionnaireTrouble, OffersAMailForAnotherPassword) {
    auto lucia = sandbox.LearnerNamed("lucia");
    ResumeAtPassword(lucia.email);
    EnterPassword();
    Arrive("Enviarme el enlace");
    EXPECT_TRUE(phone.Sees(lucia.email));
    phone.Tap("Enviarme el enlace");
    Close("Revisa tu correo");
    phone.device.links.opened.Fire(sandbox.ResetLink(lucia.email));
    Arrive("Inglés para viajar");
}

TEST_F(QuestionnaireTrouble, KeepsPasswordAndTokensToItself) {
    ResumeAtPassword();
    LogCapture log;
    sandbox.Next("/signup", {.status = 500, .times = everyAttempt});
    EnterPassword();
    Close("Algo falló");
    phone.Tap("Crear mi cuenta");
    Arrive("Tu programa funciona");

    std::vector<std::string> told = log.Messages();
    told.push_back(phone.Preferences().questionnaireHistory.Get());
    for (auto* path : {"/questionnaire-state", "/send-event"})
        for (auto& request : sandbox.Requests(path))
            told.push_back(request.body);
    EXPECT_GT(sandbox.Requests("/send-event").size(), 3u);
    for (std::string secret : {std::string(newPassword), phone.Preferences().jwtToken.Get(),
                               phone.Preferences().refreshToken.Get()}) {
        ASSERT_FALSE(secret.empty());
        EXPECT_THAT(told, Each(Not(HasSubstr(secret))));
    }
}

// Who has an account without a name is asked for that alone.
TEST_F(QuestionnaireTrouble, AsksForAMissingName) {
    phone.Build(debugBuild);
    device.LogIn("ines");
    Take(beginnersRoad);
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

TEST_F(QuestionnaireTrouble, EndsWithTheSession) {
    ResumeAtPassword();
    EnterPassword();
    Arrive("Tu calendario");
    phone.container.Get<LoginState>()->ClearLoginState(); // the backend refused new tokens
    Arrive("Empezar");
    phone.Advance(10);
    EXPECT_TRUE(phone.Sees("Empezar"));
}

// ---- Back

TEST_F(QuestionnaireTrouble, LeavesFromTheFirstPageAlsoAfterADetour) {
    Begin();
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

// Also when an answer leads there.
TEST_F(QuestionnaireTrouble, EarlierPagesComeFromTheLeft) {
    auto side = [&](std::string_view text) {
        EXPECT_TRUE(phone.WaitFor(text, 1));
        for (auto& thing : phone.Things())
            if (thing.text == text) return thing.box.Centre().x < 0 ? "left" : "right";
        return "nowhere";
    };
    Resume("10,20,30,40,50,80,90");
    Choose("¿Hasta dónde quieres llegar?", "Cambiar mi nivel");
    EXPECT_STREQ(side("Empezamos por el principio"), "left");
    Choose("Empezamos por el principio", "Es mi primera vez");
    EXPECT_STREQ(side("¿Hasta dónde quieres llegar?"), "right");
    phone.Advance(1);
    phone.Tap("Back");
    EXPECT_STREQ(side("Empezamos por el principio"), "left");
}

TEST_F(QuestionnaireTrouble, CanBeLeftWhenItDoesNotCome) {
    sandbox.Next("/get-questionnaire", {.status = 500, .times = everyAttempt});
    Resume("10,20,30,40,50,80");
    ASSERT_TRUE(phone.WaitFor("Algo falló"));
    phone.Advance(1);
    phone.TapAt({0, 380}); // beside the popup
    phone.Advance(1);
    phone.Tap("Back");
    Arrive("Empezar");
}

// ---- Closed and opened again

TEST_F(QuestionnaireTrouble, GoesOnWhereTheAppWasClosed) {
    Begin();
    Take(beginnersRoad, "¿Hasta dónde quieres llegar?");

    AppOnPhone later(device);
    PatientHands hands(later);
    later.Open();
    hands.Arrive("¿Hasta dónde quieres llegar?");
    later.Advance(1);
    EXPECT_NEAR(hands.Bar(), 9 / 23.f, 0.001f);
    later.Tap("Back");
    hands.Arrive("Empezamos por el principio");
    EXPECT_NEAR(hands.Bar(), 8 / 23.f, 0.05f);
}

TEST_F(QuestionnaireTrouble, StaysSignedInBehindTheAccount) {
    ResumeAtPassword();
    EnterPassword();
    Arrive("Tu programa funciona");

    AppOnPhone later(device);
    PatientHands hands(later);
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

TEST_F(QuestionnaireTrouble, EndsAfterTheLastSaveAndTheDashboardFailed) {
    ResumeAtPassword();
    EnterPassword();
    Arrive("Tu programa funciona");
    sandbox.Next("/questionnaire-state",
                 {.status = 500, .times = 3 * everyAttempt}); // one is while it goes on
    LogCapture log;
    AnswerTheEnd();
    Close("Algo falló");
    Touch("Empezar mi programa");
    Close("Algo falló");
    EXPECT_EQ(phone.ActiveScene(), Scene::SignupScene);
    sandbox.Next("/slt-dashboard", {.status = 500, .times = everyAttempt});
    Touch("Empezar mi programa");
    Close("Algo falló");
    Touch("Empezar mi programa");
    EXPECT_TRUE(phone.AdvanceUntil([&] { return phone.ActiveScene() != Scene::SignupScene; }, 10));
    EXPECT_THAT(sandbox.Requests("/questionnaire-state").back().body, HasSubstr(R"("finished":true)"));
    auto told = log.Messages();
    EXPECT_EQ(std::ranges::count(told, "tavro_questionnaire_done"), 1);
}

// For developers.
TEST_F(QuestionnaireTrouble, WithoutASignupNothingIsSaved) {
    phone.Open();
    Arrive("Empezar");
    phone.Preferences().ignoreQuestionnaireSignup.Set(true);
    sandbox.Stop();
    phone.Tap("Empezar");
    Take(beginnersRoad);
    SignUp();
    AnswerTheEnd();
    Close("No se creó la cuenta", "Entendido");
    Arrive("Empezar");
}

} // namespace
} // namespace Tavro
