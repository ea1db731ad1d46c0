#include "AutomaticPlayer.h"
#include "LevelTestTaker.h"
#include "NewLearner.h"

#include "engine/device/Links.h"
#include "ui/widgets/DayPicker.h"

namespace Tavro {
namespace {

using namespace Model;
using testing::_;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::Pair;
using testing::SizeIs;

constexpr auto email = "marisol@example.com";

/// Marisol has just installed the app, and stays.
struct Newcomer : LevelTestTaker {
    explicit Newcomer(Sandbox& sandbox) : LevelTestTaker(sandbox) {}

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

/// Her whole way through Tavro, by touch. At each seam the app is closed and opened again. With trouble, the
/// backend stops and comes back in each stage.
struct LongJourney : testing::TestWithParam<bool> {
    LongJourney() { marisol->Open(); }

    void Reopen(const char* build = "") {
        AwaitBackend();
        ExpectNoErrors();
        auto later = std::make_unique<Newcomer>(sandbox);
        later->TakeOver(*marisol);
        marisol = std::move(later);
        if (*build) marisol->Build(build);
        marisol->Open();
    }
    void ExpectNoErrors() {
        if (hasTrouble) return;
        EXPECT_THAT(marisol->Errors(), IsEmpty());
    }
    void Sees(std::string_view text) {
        EXPECT_TRUE(marisol->WaitFor(text)) << text << "\n" << marisol->Describe();
    }

    // ---- Trouble

    /// The backend is gone after it has done what the next request there asks for, or that after so many
    /// others, and before it answers.
    void LoseBackendAt(const std::string& path, int others = 0, bool served = true) {
        if (!hasTrouble) return;
        constexpr int seconds = 10;
        loss = marisol->LoseBackendAt(path, others, served);
        marisol->scheduler.Every(outage.emplace(), 1, [this, left = seconds]() mutable {
            bool isGone = loss.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
            if (!isGone || --left > 0) return;
            sandbox.Start();
            outage.reset();
        });
    }
    void AwaitBackend() {
        if (!outage) return;
        EXPECT_TRUE(marisol->AdvanceUntil([this] { return !outage; }, 30));
        marisol->Advance(15); // what had to wait gets through
        marisol->TapAny({"Reintentar", "Aceptar"});
    }
    /// She does it again, by what the app offers, when she is told that it has failed.
    void GetTo(std::string_view goal, std::initializer_list<std::string_view> offers) {
        auto isThere = [&] { return marisol->Sees(goal) || (marisol->TapAny(offers), false); };
        EXPECT_TRUE(marisol->Await(isThere, 60)) << goal << "\n" << marisol->Describe();
    }

    // ---- The stages

    void MakeAnAccount() {
        marisol->questionnaire.Choose("Empezar", "Empezar");
        marisol->questionnaire.Take(beginnersRoad);
        LoseBackendAt("/signup");
        marisol->questionnaire.SignUp("Marisol", email);
        GetTo("Tu calendario", {"Aceptar", "Crear mi cuenta"});
        Reopen();
        marisol->questionnaire.SeeTheProof();
        marisol->questionnaire.Choose("Marisol, tu camino al inglés empieza hoy", "Empezar mi programa");
        Sees("Hola, Marisol");
    }

    void TakeTheLevelTest(std::string_view wantsReminders) {
        sandbox.ForgetRequests();
        marisol->TakeUntilPage(31); // before the first lesson
        Reopen();
        marisol->TakeUntil([this] { return marisol->ExerciseShown(); });
        Reopen();
        LoseBackendAt("/exercise", 1); // the first answer
        marisol->TakeUntilPage(96);
        marisol->Tap(wantsReminders);
        marisol->Arrive();
        Sees("Tu primera semana");
        EXPECT_THAT(ResultsOfEachItem(), Each(Pair(_, SizeIs(1))));
    }

    void TakeLessons(int count) {
        for (int i = 0; i < count; ++i) {
            marisol->Advance(5); // the one before is told
            marisol->TakeNextLesson(++lessons % 2 ? Manner::Mistaken : Manner::Right);
        }
    }

    void PractiseForAWeek() {
        sandbox.ForgetRequests();
        TakeLessons(1);
        LoseBackendAt("/exercise", 4); // the day's last answer
        TakeLessons(1);
        Sees("¡Día de práctica completado!");
        marisol->Tap(nextDay);
        TakeLessons(3);
        Reopen(); // before she hears that the day is done
        marisol->Arrive();
        Sees("Día 3");
        for (int lessons : {1, 1, 2, 1}) {
            TakeLessons(lessons);
            marisol->Tap(nextDay);
        }
        TakeLessons(1);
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
        LoseBackendAt("/weekone-personalized-dashboard");
        marisol->TakeNextLesson(Manner::Right);
        Sees("Hello, Marisol!");
        marisol->beforeTouch = [] {};
        marisol->TapAll({"Menu", "Settings", "App language", "Spanish", "Back", "Exit"});
        Sees("¡Hola, Marisol!");
    }

    void ChooseReminders() {
        LoseBackendAt("/update-reminders", 0, false); // what she chooses has to wait
        marisol->TapAll({"Menu", "Ajustes", "Recordatorios de práctica", "J", "Back", "Back", "Exit"});
    }
    std::vector<int> DaysOfReminders() {
        marisol->TapAll({"Menu", "Ajustes", "Recordatorios de práctica"});
        auto days = marisol->Root().GetInChildren<UI::DayPicker>(true).back()->Days();
        marisol->TapAll({"Back", "Back", "Exit"});
        return days;
    }

    void LookOnForAWeek() {
        Reopen(debugBuild);
        marisol->Arrive();
        LoseBackendAt("/exercise", 20);
        auto isOver = [this] { return marisol->Sees("Día de práctica 15"); };
        while (!isOver()) {
            AutomaticPlayer player(*marisol, 1);
            auto needsHelp = [&] { return player.stops > 0; }; // after an error
            ASSERT_TRUE(marisol->AdvanceUntil([&] { return isOver() || needsHelp(); }, 2000))
                << marisol->Describe();
            if (needsHelp()) AwaitBackend();
        }
    }

    void ForgetThePassword() {
        Reopen();
        marisol->Arrive();
        marisol->TapAll({"Menu", "Ajustes", "Cerrar sesión", "Ya tengo una cuenta"});
        LoseBackendAt("/forgot-password");
        GetTo("Revisa tu correo", {"Aceptar", "Enviarme el enlace", "¿Olvidaste tu contraseña?"});
        marisol->device.links.opened.Fire(sandbox.ResetLink(email));
        marisol->Arrive();
        Sees("Día de práctica 15");
    }

    void DeleteTheAccount() {
        marisol->TapAll({"Menu", "Ajustes"});
        LoseBackendAt("/delete-user");
        GetTo("Empezar", {"Aceptar", "Eliminar mi cuenta"}); // the popup lets her think for a while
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
    /// One that was sent again, because its answer was lost, is still the same.
    std::map<std::string, std::set<std::string>> ResultsOfEachItem() const {
        std::map<std::string, std::set<std::string>> results;
        for (auto& result : Results())
            results[*result->sessionItemId].insert(ToJson(result));
        return results;
    }

    const bool hasTrouble = GetParam();
    Sandbox sandbox;
    std::unique_ptr<Newcomer> marisol = std::make_unique<Newcomer>(sandbox);
    int lessons = 0; ///< taken by touch
    std::future<void> loss;
    std::optional<Engine::Lifetime> outage; ///< from the announcement of a loss until the backend is back
};

TEST_P(LongJourney, LeadsFromTheFirstTapToAFinishedWeekAndOn) {
    MakeAnAccount();
    TakeTheLevelTest("Activar recordatorios");
    EXPECT_THAT(marisol->Results(), Contains(HasSubstr("Tooltip")));
    PractiseForAWeek();
    EXPECT_THAT(ModesAnswered(), testing::ElementsAreArray(AnsweredModes()));
    SpeakEnglishForALesson();
    ChooseReminders();
    LookOnForAWeek();
    ForgetThePassword();
    EXPECT_THAT(DaysOfReminders(), ElementsAre(3));
    EXPECT_THAT(ResultsOfEachItem(), Each(Pair(_, SizeIs(1))));
    DeleteTheAccount();

    // With the same address, but nothing else of the old account. Only the phone remembers which hints were
    // seen.
    MakeAnAccount();
    TakeTheLevelTest("Ahora no");
    EXPECT_THAT(marisol->Results(), Each(Not(HasSubstr("Tooltip"))));
    Sees("Día 1");
    EXPECT_THAT(marisol->NextLessonSays(),
                testing::IsSupersetOf<std::string>({"Tu primer pedido", "¡Vamos!"}));
    EXPECT_THAT(DaysOfReminders(), IsEmpty());
    ExpectNoErrors();
}

INSTANTIATE_TEST_SUITE_P(, LongJourney, testing::Values(false, true),
                         [](auto& info) { return info.param ? "WithTrouble" : "Plain"; });

} // namespace
} // namespace Tavro
