#include "NewLearner.h"

namespace Tavro {
namespace {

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
