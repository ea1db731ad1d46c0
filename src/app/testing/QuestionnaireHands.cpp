/*
 * Walks through the questionnaire by waiting for a text on each page and then touching something
 * there. Arrive is the gate for the other steps: it waits, lets the page settle and calls
 * onArrival, where a caller can take a picture. Page titles are fixed Spanish texts, so the app
 * has to run in Spanish.
 */
#include "app/testing/QuestionnaireHands.h"

#include "ui/controls/IconBadges.h"

#include <stdexcept>

namespace Tavro {

void QuestionnaireHands::Arrive(std::string_view at) {
    if (!phone.WaitFor(at, 30))
        throw std::runtime_error("No page says \"" + std::string(at) + "\":\n" + phone.Describe());
    phone.Advance(0.6f);
    onArrival();
}

bool QuestionnaireHands::Finds(std::string_view what) {
    // At most six drags, each followed by half a second for the scrolling to settle. Nothing is
    // dragged if the text is in sight already.
    for (int drags = 0; drags < 6 && !phone.Sees(what); ++drags) {
        phone.DragFrom({0, -100}, {0, 300}, 0.3f);
        phone.Advance(0.5f);
    }
    return phone.Sees(what);
}

void QuestionnaireHands::Touch(std::string_view what) {
    Finds(what);
    phone.Tap(what);
}

void QuestionnaireHands::TapDay(int day) {
    // The count goes down only at day toggles, because the left side of the condition is tested
    // first. Day 2 thus passes two toggles and taps the third.
    for (auto& thing : phone.Things())
        if (thing.node->Get<UI::IconBadgeToggle>() && day-- == 0) return phone.TapAt(thing.box.Centre());
    throw std::runtime_error("No such day:\n" + phone.Describe());
}

void QuestionnaireHands::Choose(std::string_view at, std::string_view what) {
    Arrive(at);
    Touch(what);
}

void QuestionnaireHands::Take(const Road& road, std::string_view end) {
    for (auto& [at, what] : road) {
        // The end page is waited for below but not touched. With beginnersRoad and "Elige tu
        // plan", seven pages are answered and the eighth is left open.
        if (at == end) break;
        Choose(at, what);
    }
    if (!end.empty()) Arrive(end);
}

void QuestionnaireHands::Enter(std::string_view at, std::string_view field, std::string_view text,
                               std::string_view button) {
    Arrive(at);
    phone.Fill(field, text);
    phone.Advance(0.5f);
    phone.Tap(button);
}

void QuestionnaireHands::SignUp(std::string_view name, std::string_view email) {
    Enter("¿Cómo te llamas?", phone.Says("First name"), name, "Continuar");
    Enter("¿Cuál es tu correo?", phone.Says("Email"), email, "Continuar");
    Enter("Crea tu contraseña", phone.Says("Password"), newPassword, "Crear mi cuenta");
}

void QuestionnaireHands::SeeTheProof() {
    Arrive("Tu programa funciona");
    // Arrive has already called onArrival by now, so a picture taken there shows the page before
    // its button works.
    if (!phone.AdvanceUntil([this] { return phone.Works("Continuar"); }, 20))
        throw std::runtime_error("The proof doesn't come to its end");
    phone.Tap("Continuar");
}

void QuestionnaireHands::AnswerAll(const std::string& name, std::string_view email) {
    Take(workersRoad);
    Choose("Elige tu plan", "5 días por semana");
    Touch("Continuar");
    Arrive("¿Qué días vas a practicar?");
    // Five days, Monday to Friday, to match the plan of five days a week chosen above.
    for (int day = 0; day < 5; ++day)
        TapDay(day);
    phone.Advance(0.5f);
    Touch("Continuar");
    Choose("Este es tu plan", "Me gusta");
    SignUp(name, email);
    Arrive("Tu calendario");
    SeeTheProof();
    Arrive("Casi listo");
    Choose(name + ", tu camino al inglés empieza hoy", "Empezar mi programa");
}

} // namespace Tavro
