#include "AppOnPhone.h"

#include "model/service/Questionnaire.h"
#include "ui/controls/IconBadges.h"

namespace Tavro {
namespace {

struct NewLearner : testing::Test {
    NewLearner() {
        phone.Open();
        EXPECT_TRUE(phone.WaitFor("Empezar")) << phone.Describe();
    }
    /// Waits for the page with this text.
    void Arrive(const char* at) {
        ASSERT_TRUE(phone.WaitFor(at, 30)) << at << "\n" << phone.Describe();
        phone.Advance(0.6f);
        phone.Shot("question-" + std::to_string(++page) + ".png");
    }
    /// Scrolls there first.
    void Touch(std::string_view what) {
        for (int drags = 0; drags < 6 && !phone.Sees(what); ++drags) {
            phone.DragFrom({0, -100}, {0, 300}, 0.3f);
            phone.Advance(0.5f);
        }
        phone.Tap(what);
    }
    /// From Monday on. Two of the days have the same letter.
    void TapDay(int day) {
        for (auto& thing : phone.Things())
            if (thing.node->Get<UI::IconBadgeToggle>() && day-- == 0) return phone.TapAt(thing.box.Centre());
        FAIL() << "No such day:\n" << phone.Describe();
    }
    void Choose(const char* at, std::string_view what) {
        Arrive(at);
        Touch(what);
    }
    void Enter(const char* at, std::string_view field, std::string_view text, std::string_view button) {
        Arrive(at);
        phone.Fill(field, text);
        phone.Advance(0.5f);
        phone.Shot("question-" + std::to_string(page) + "-typed.png");
        phone.Tap(button);
    }

    Sandbox sandbox;
    AppOnPhone phone{sandbox};
    int page = 0;
};

TEST_F(NewLearner, AnswersSignsUpAndLandsOnTheDashboard) {
    phone.Tap("Empezar");
    Choose("¿Para qué quieres aprender inglés?", "Para mi trabajo");
    Choose("Vas a hablar desde el primer día", "Continuar");
    Choose("¿Entiendes esta frase?", "Sí");
    Choose("¿Y esta?", "Sí");
    Choose("Una más", "Sí");
    Choose("¿Cuánto inglés sabes?", "Converso despacio");
    Choose("¿Hasta dónde quieres llegar?", "A sentirme como en casa");
    Choose("Lo que cambia", "Continuar");
    Choose("Así llegas a Avanzado", "Continuar");
    Choose("Elige tu plan", "5 días por semana");
    Touch("Continuar");
    Arrive("¿Qué días vas a practicar?");
    for (int day : {0, 1, 2, 3})
        TapDay(day);
    phone.Advance(0.3f);
    EXPECT_FALSE(phone.Works("Continuar"));
    TapDay(4);
    phone.Advance(0.5f);
    Touch("Continuar");
    Choose("Este es tu plan", "Me gusta");
    Enter("¿Cómo te llamas?", "Nombre", "Lucía", "Continuar");
    Enter("¿Cuál es tu correo?", "Correo electrónico", "lucia@example.com", "Continuar");
    Enter("Crea tu contraseña", "Contraseña", "una-clave-larga", "Crear mi cuenta");
    Arrive("Tu calendario");
    Arrive("Tu programa funciona");
    ASSERT_TRUE(phone.AdvanceUntil([&] { return phone.Works("Continuar"); }, 20));
    phone.Tap("Continuar");
    Arrive("Casi listo");
    Choose("Lucía, tu camino al inglés empieza hoy", "Empezar mi programa");
    EXPECT_TRUE(phone.AdvanceUntil([&] { return phone.ActiveScene() != Scene::SignupScene; }, 10));
}

} // namespace
} // namespace Tavro
