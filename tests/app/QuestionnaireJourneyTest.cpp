#include "NewLearner.h"

#include "core/localisation/LocalizationContext.h"
#include "model/service/BackendEvents.h"
#include "model/service/Questionnaire.h"
#include "model/service/User.h"
#include "session/state/LoginState.h"
#include "ui/widgets/Progress.h"

namespace Tavro {
namespace {

using namespace Model;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

struct QuestionnaireJourney : NewLearner {
    QuestionnaireJourney() { phone.Tap("Empezar"); }

    void ChoosePlan(std::string_view plan) {
        Choose("Elige tu plan", plan);
        Touch("Continuar");
    }
    void ChooseDays(const std::vector<int>& days) {
        for (int day : days)
            TapDay(day);
        phone.Advance(0.5f);
    }
    void GoBackTo(const char* page) {
        phone.Tap("Back");
        Arrive(page);
    }
    float ProofBar() {
        return phone.Root().GetInChildren<UI::ProgressBarWithPercentages>().at(0)->Progress();
    }
    /// As they are kept on the phone.
    std::vector<int> DaysNow() {
        auto days = FromJson<QuestionnaireState>(phone.Preferences().questionnaireHistory.Get())->days;
        return {days.begin(), days.end()};
    }

    // ---- What the backend heard

    std::vector<SendEventRequest> Events() {
        std::vector<SendEventRequest> events;
        for (auto& request : sandbox.Requests("/send-event"))
            events.push_back(*FromJson<SendEventRequest>(request.body));
        return events;
    }
    std::vector<int> PagesShown() {
        std::vector<int> pages;
        for (auto& event : Events())
            if (event.questionnaireQuestionShown)
                pages.push_back(event.questionnaireQuestionShown->questionId);
        return pages;
    }
    /// "70/3" for the third option of page 70, "4M, 5 x 30" for a plan.
    std::vector<std::string> AnswersTold() {
        std::vector<std::string> answers;
        for (auto& event : Events()) {
            if (auto& answer = event.questionnaireAnswer)
                answers.push_back(PageAndOption(answer->question->id, answer->option->id));
            if (auto& plan = event.studyScheduleSelected)
                answers.push_back(*plan->programLength + ", " + std::to_string(plan->practiseDaysPerWeek) +
                                  " x " + std::to_string(plan->sessionLength));
        }
        return answers;
    }
    Ref<QuestionnaireStateRequest> Saved() {
        return FromJson<QuestionnaireStateRequest>(sandbox.Requests("/questionnaire-state").back().body);
    }
    static std::vector<std::string> Answers(const QuestionnaireState& state) {
        std::vector<std::string> answers;
        for (auto& answer : state.selectedOptions)
            answers.push_back(PageAndOption(answer->questionId, answer->questionnaireOption->id));
        return answers;
    }
    static std::string PageAndOption(int page, int option) {
        return std::to_string(page) + "/" + std::to_string(option);
    }
};

// ---- The whole way

TEST_F(QuestionnaireJourney, LeadsToTheLevelTest) {
    AnswerAll("Lucía", "lucia@example.com");
    Arrive("Hola, Lucía");

    EXPECT_THAT(PagesShown(), ElementsAre(10, 20, 30, 40, 50, 60, 70, 90, 110, 120, 130, 150, 160, 170, 180,
                                          190, 200, 210, 220, 230));
    EXPECT_THAT(AnswersTold(), ElementsAre("10/1", "20/1", "30/1", "40/1", "50/1", "60/1", "70/2", "90/3",
                                           "110/1", "120/1", "4M, 5 x 30", "150/1", "160/1", "170/1", "180/1",
                                           "190/1", "200/1", "210/1", "220/1"));
    auto saved = Saved();
    EXPECT_TRUE(saved->state->finished);
    EXPECT_EQ(saved->state->studySchedule->months, 4);
    EXPECT_THAT(saved->state->days, ElementsAre(0, 1, 2, 3, 4));
    EXPECT_EQ(saved->userLevel, UserLevel::Advanced);
    EXPECT_THAT(Answers(*saved->state),
                ElementsAre("10/1", "20/1", "30/1", "40/1", "50/1", "60/1", "70/2", "90/3", "110/1", "120/1",
                            "130/2", "150/1", "160/1", "170/1", "180/1", "190/1", "200/1", "210/1", "220/1"));
    // Reminders speak of the plan from the first day on.
    auto user = phone.container.Get<LoginState>()->User().Get();
    EXPECT_EQ(user->exerciseSchedule->practiceDaysPerWeek, 5);
    ASSERT_TRUE(user->reminders);
    EXPECT_THAT(user->reminders->days, ElementsAre(0, 1, 2, 3, 4));
    EXPECT_THAT(phone.Errors(), IsEmpty());

    AppOnPhone tomorrow(device);
    tomorrow.Open();
    EXPECT_TRUE(tomorrow.WaitFor("Hola, Lucía")) << tomorrow.Describe();
}

TEST_F(QuestionnaireJourney, LeadsBeginnersThroughTheirOwnPages) {
    Take(beginnersRoad);
    SignUp("Tomás", "tomas@example.com");
    Arrive("Tu calendario");
    SeeTheProof();
    Arrive("Tomás, tu camino al inglés empieza hoy");
    EXPECT_TRUE(phone.Sees("Principiante"));
    Touch("Empezar mi programa");
    Arrive("Hola, Tomás");

    EXPECT_THAT(PagesShown(),
                ElementsAre(10, 20, 30, 40, 50, 80, 90, 120, 130, 160, 170, 180, 190, 200, 210, 220, 230));
    auto saved = Saved();
    EXPECT_EQ(saved->state->studySchedule->months, 9);
    EXPECT_THAT(saved->state->days, IsEmpty());
    EXPECT_EQ(saved->userLevel, UserLevel::Intermediate);
    EXPECT_THAT(phone.Errors(), IsEmpty());
}

// ---- Second thoughts

TEST_F(QuestionnaireJourney, LetsTheLevelBeChanged) {
    Take(workersRoad, "¿Hasta dónde quieres llegar?");
    EXPECT_TRUE(phone.Sees("Tu nivel de hoy: Básico."));
    Touch("Cambiar mi nivel");
    Choose("¿Cuánto inglés sabes?", "Me defiendo casi siempre");
    Arrive("¿Hasta dónde quieres llegar?");
    EXPECT_TRUE(phone.Sees("Tu nivel de hoy: Intermedio."));
    EXPECT_FALSE(phone.Sees("A conversar sin miedo")); // that is where they are
    Touch("A sentirme como en casa");
    Choose("Lo que cambia", "Continuar");
    Choose("Tu destino: Avanzado", "Continuar");
    ChoosePlan("Sin días fijos");
    Choose("Este es tu plan", "Me gusta");
    SignUp("Lucía", "lucia@example.com");
    SeeTheProof();
    Arrive("Lucía, tu camino al inglés empieza hoy");
    EXPECT_THAT(Answers(*Saved()->state), AllOf(Contains("70/3"), Not(Contains("70/2"))));
    EXPECT_FALSE(phone.Sees("Básico"));
    EXPECT_TRUE(phone.Sees("Intermedio"));
}

TEST_F(QuestionnaireJourney, DaysGoWithTheirPlan) {
    Take(workersRoad);
    ChoosePlan("5 días por semana");
    Arrive("¿Qué días vas a practicar?");
    ChooseDays({0, 1, 2, 3});
    EXPECT_FALSE(phone.Works("Continuar"));
    ChooseDays({4});
    EXPECT_TRUE(phone.Works("Continuar"));
    ChooseDays({6}); // goes off again
    EXPECT_TRUE(phone.Works("Continuar"));
    Touch("Continuar");
    Arrive("Este es tu plan");
    EXPECT_THAT(DaysNow(), ElementsAre(0, 1, 2, 3, 4));
    GoBackTo("¿Qué días vas a practicar?");
    EXPECT_TRUE(phone.Works("Continuar"));
    GoBackTo("Elige tu plan");
    ChoosePlan("3 días por semana");
    Arrive("Elige tres días");
    EXPECT_THAT(DaysNow(), IsEmpty());
    EXPECT_FALSE(phone.Works("Continuar"));
}

TEST_F(QuestionnaireJourney, EachPlanIsTold) {
    Take(workersRoad);
    struct Case {
        const char* plan;
        std::vector<int> days;
        std::vector<const char*> told;
    };
    for (auto& [plan, days, told] : std::vector<Case>{
             {"3 días por semana",
              {0, 2, 5},
              {"Reserva 40 minutos en cada uno de esos 3 días.", "En total: 2 horas a la semana."}},
             {"5 días por semana",
              {0, 1, 2, 3, 4},
              {"2 h 30 min por semana, de mayo a septiembre.",
               "En total: 2 horas y 30 minutos a la semana."}},
             {"Sin días fijos",
              {},
              {"Tú eliges los días: practica 2 veces por semana, cuando te quede mejor.",
               "En total: 1 hora y 30 minutos a la semana."}}}) {
        ChoosePlan(plan);
        if (days.size() > 0) {
            Arrive("¿Qué días vas a practicar?");
            ChooseDays(days);
            Touch("Continuar");
        }
        Arrive("Este es tu plan");
        for (auto* text : told)
            EXPECT_TRUE(Finds(text)) << text << "\n" << phone.Describe();
        if (days.size() > 0) GoBackTo("¿Qué días vas a practicar?");
        GoBackTo("Elige tu plan");
    }
}

// ---- Behind the account

TEST_F(QuestionnaireJourney, PassesOverTheSignupOnceThereIsAnAccount) {
    Take(beginnersRoad);
    SignUp("Tomás", "tomas@example.com");
    Arrive("Tu calendario");
    GoBackTo("Este es tu plan");
    Touch("Me gusta");
    Arrive("Tu calendario");
    EXPECT_EQ(sandbox.Requests("/signup").size(), 1u);

    // The proof is still, fills its bar and lets go on, unless the learner leaves it.
    Arrive("Tu programa funciona");
    phone.Advance(2);
    EXPECT_EQ(ProofBar(), 0);
    phone.Advance(2.5f);
    EXPECT_NEAR(ProofBar(), 0.2f, 0.1f);
    GoBackTo("Tu calendario");
    phone.Advance(6);
    EXPECT_TRUE(phone.Sees("Tu calendario"));
    Arrive("Tu programa funciona");
    phone.Advance(11);
    EXPECT_FALSE(phone.Works("Continuar"));
    phone.Advance(3);
    EXPECT_TRUE(phone.Works("Continuar"));
}

TEST_F(QuestionnaireJourney, StandsAnEnglishInterface) {
    auto speakEnglish = [this] { phone.container.Get<LocalizationContext>()->uiLanguage.Set("en"); };
    speakEnglish();
    Take(workersRoad);
    ChoosePlan("Sin días fijos");
    Choose("Este es tu plan", "Me gusta");
    Enter("¿Cómo te llamas?", "First name", "Lucía", "Continuar");
    Enter("¿Cuál es tu correo?", "Email", "lucia@example.com", "Continuar");
    Enter("Crea tu contraseña", "Password", "una-clave-larga", "Crear mi cuenta");
    Arrive("Tu calendario");
    speakEnglish(); // the account speaks Spanish
    SeeTheProof();
    Arrive("Lucía, tu camino al inglés empieza hoy");
    EXPECT_TRUE(phone.Sees("Beginner"));
    Touch("Empezar mi programa");
    Arrive("Hola, Lucía");
    EXPECT_EQ(Saved()->userLevel, UserLevel::Beginner);
    EXPECT_THAT(phone.Errors(), IsEmpty());
}

} // namespace
} // namespace Tavro
