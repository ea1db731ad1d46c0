#include "AutomaticPlayer.h"
#include "LevelTestTaker.h"
#include "NewLearner.h"

#include "engine/device/Links.h"
#include "ui/widgets/DayPicker.h"

namespace Tavro {
namespace {

using namespace Model;
using testing::_;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::SizeIs;

constexpr auto email = "marisol@example.com";

/// Marisol has just installed the app, and stays.
struct Newcomer : LevelTestTaker {
    explicit Newcomer(Sandbox& sandbox) : LevelTestTaker(sandbox) {}

    void Open() {
        LevelTestTaker::Open();
        FollowLessons();
    }
    void TapAll(std::initializer_list<std::string_view> things) {
        for (auto thing : things)
            Tap(thing);
    }
    bool IsInRoleplay() {
        auto* exercise = ExerciseShown();
        return exercise && exercise->ExerciseModeType() == ExerciseModeType::RoleplayBot;
    }

    QuestionnaireHands questionnaire{*this};
};

/// Her whole way through Tavro, by touch. At each seam the app is closed and opened again.
struct LongJourney : testing::Test {
    LongJourney() { marisol->Open(); }

    void Reopen(const char* build = "") {
        EXPECT_THAT(marisol->Errors(), IsEmpty());
        auto later = std::make_unique<Newcomer>(sandbox);
        later->TakeOver(*marisol);
        later->device.clock.SetUtc(marisol->device.clock.Utc());
        marisol = std::move(later);
        if (*build) marisol->Build(build);
        marisol->Open();
    }
    void Sees(std::string_view text) {
        EXPECT_TRUE(marisol->WaitFor(text)) << text << "\n" << marisol->Describe();
    }

    // ---- The stages

    void MakeAnAccount() {
        marisol->questionnaire.Choose("Empezar", "Empezar");
        marisol->questionnaire.Take(beginnersRoad);
        marisol->questionnaire.SignUp("Marisol", email);
        marisol->questionnaire.Arrive("Tu calendario");
        Reopen();
        marisol->questionnaire.SeeTheProof();
        marisol->questionnaire.Choose("Marisol, tu camino al inglés empieza hoy", "Empezar mi programa");
        Sees("Hola, Marisol");
    }

    void TakeTheLevelTest(std::string_view wantsReminders) {
        marisol->TakeUntilPage(31); // before the first lesson
        Reopen();
        marisol->TakeUntil([this] { return marisol->ExerciseShown(); });
        Reopen();
        marisol->TakeUntilPage(96);
        marisol->Tap(wantsReminders);
        marisol->Arrive();
        Sees("Tu primera semana");
        EXPECT_THAT(ResultsOfEachItem(), Each(Pair(_, 1)));
        sandbox.ForgetRequests();
    }

    void TakeLessons(int count) {
        for (int i = 0; i < count; ++i) {
            marisol->Advance(5); // the one before is told
            marisol->TakeNextLesson(++lessons % 2 ? Manner::Mistaken : Manner::Right);
        }
    }

    void PractiseForAWeek() {
        TakeLessons(2);
        Sees("¡Día de práctica completado!");
        marisol->Tap(nextDay);
        TakeLessons(3);
        Reopen(); // before she hears that the day is done
        marisol->Arrive();
        Sees("Día 3");
        TakeLessons(4);
        Sees("¡Terminaste tu primera semana!");

        marisol->Tap("Ver todo mi programa");
        Sees("¡Primera semana lista!");
        Reopen();
        marisol->TapAll({"Ver todo mi programa", "Continuar"});
        Sees("Día de práctica 8");
    }

    void SpeakEnglishForALesson() {
        marisol->TapAll({"Menu", "Ajustes", "Idioma de la app", "Inglés", "Back", "Exit"});
        Sees("Practice day 8");
        marisol->beforeTouch = [this] {
            for (auto spanish : {"¡Vamos!", "Continuar", "Entendido"})
                EXPECT_FALSE(marisol->Sees(spanish)) << marisol->Describe();
        };
        marisol->TakeNextLesson(Manner::Right, [this] { return marisol->IsInRoleplay(); });
        marisol->TapAll({"See useful words", "Start the conversation", "Back"});
        Sees("Are you sure?");
        marisol->Tap("Close conversation");
        marisol->Arrive();
        marisol->TakeNextLesson(Manner::Right);
        Sees("Good morning, Marisol!");
        marisol->beforeTouch = [] {};
        marisol->TapAll({"Menu", "Settings", "App language", "Spanish", "Back", "Exit"});
        Sees("¡Buenos días, Marisol!");
    }

    void ChooseReminders() {
        marisol->TapAll({"Menu", "Ajustes", "Recordatorios de práctica", "Switch", "Abrir ajustes", "J",
                         "Back", "Back", "Exit"});
    }
    std::vector<int> DaysOfReminders() {
        marisol->TapAll({"Menu", "Ajustes", "Recordatorios de práctica"});
        auto days = marisol->Root().GetInChildren<UI::DayPicker>(true).back()->Days();
        marisol->TapAll({"Back", "Back", "Exit"});
        return days;
    }

    void LookOnForAWeek() {
        Reopen(debugBuild);
        AutomaticPlayer player(*marisol, 1);
        EXPECT_TRUE(marisol->AdvanceUntil([this] { return marisol->Sees("Día de práctica 15"); }, 2000))
            << marisol->Describe();
        EXPECT_EQ(player.stops, 0);
    }

    void ForgetThePassword() {
        Reopen();
        marisol->Arrive();
        marisol->TapAll({"Menu", "Ajustes", "Cerrar sesión", "Ya tengo una cuenta"});
        marisol->Fill("Correo electrónico", email);
        marisol->TapAll({"¿Olvidaste tu contraseña?", "Enviarme el enlace"});
        Sees("Revisa tu correo");
        marisol->device.links.opened.Fire(sandbox.ResetLink(email));
        marisol->Arrive();
        Sees("Día de práctica 15");
    }

    void DeleteTheAccount() {
        marisol->TapAll({"Menu", "Ajustes", "Eliminar mi cuenta"});
        marisol->Tap("Eliminar mi cuenta"); // the popup's, after some time to think
        Sees("Empezar");
    }

    // ---- What the backend heard

    std::vector<Ref<SessionItemResult>> Results() const {
        std::vector<Ref<SessionItemResult>> results;
        for (auto& request : sandbox.Requests("/exercise"))
            if (auto result = FromJson<ExerciseRequest>(request.body)->results) results.push_back(result);
        return results;
    }
    std::set<ExerciseModeType> ModesAnswered() const {
        KnownCourse course(sandbox);
        std::set<ExerciseModeType> modes;
        for (auto& result : Results())
            modes.insert(course.Exercise(result->exerciseItemId).ModeType());
        return modes;
    }
    std::map<std::string, int> ResultsOfEachItem() const {
        std::map<std::string, int> results;
        for (auto& result : Results())
            ++results[*result->sessionItemId];
        return results;
    }

    Sandbox sandbox;
    std::unique_ptr<Newcomer> marisol = std::make_unique<Newcomer>(sandbox);
    int lessons = 0; ///< taken by touch
};

TEST_F(LongJourney, LeadsFromTheFirstTapToAFinishedWeekAndOn) {
    MakeAnAccount();
    TakeTheLevelTest("Activar recordatorios");
    PractiseForAWeek();
    EXPECT_THAT(ModesAnswered(), testing::ElementsAreArray(AnsweredModes()));
    SpeakEnglishForALesson();
    ChooseReminders();
    LookOnForAWeek();
    ForgetThePassword();
    EXPECT_THAT(DaysOfReminders(), ElementsAre(3));
    EXPECT_THAT(ResultsOfEachItem(), Each(Pair(_, 1)));
    DeleteTheAccount();

    // With the same address, but nothing else of the old account.
    MakeAnAccount();
    TakeTheLevelTest("Ahora no");
    Sees("Día 1");
    EXPECT_THAT(marisol->NextLessonSays(),
                testing::IsSupersetOf<std::string>({"Tu primer pedido", "¡Vamos!"}));
    EXPECT_THAT(DaysOfReminders(), IsEmpty());
    EXPECT_THAT(marisol->Errors(), IsEmpty());
}

} // namespace
} // namespace Tavro
